#include "world/Land.h"

#include "Log.h"
#include "TileMap.h"
#include "config/Table.h"
#include "world/painting/LandPicture.h"

#include <algorithm>
#include <span>

using stage::TileMap;

namespace
{

// In the order of their enumerations.
constexpr std::string_view groundNames[] = {"关外", "草原", "漠北", "关中",   "中原", "雪原", "江南",
                                            "海岛", "西蜀", "九黎", "广野原", "北荒", "北原"};
constexpr std::string_view waterNames[] = {"", "浅水", "深水", "沼泽"};
constexpr std::string_view blockNames[] = {"",   "无事件", "路", "田", "滩",   "桥",  "荷叶",
                                           "山", "树",     "竹", "墙", "农舍", "残垣"};

template <class Kind>
bool ReadName(std::span<const std::string_view> names, std::string_view name, Kind& kind)
{
    const auto found = std::ranges::find(names, name);
    if (found != names.end())
        kind = static_cast<Kind>(found - names.begin());
    return found != names.end();
}

template <class Record, class Index>
std::optional<GridPos> PosIn(const std::vector<Record>& records, Index index)
{
    const auto found = std::ranges::find(records, index, &Record::index);
    return found == records.end() ? std::nullopt : std::optional(found->pos);
}

// Leaves the value as it is where the thing doesn't have the property.
template <class Value>
bool ReadProperty(const TileMap::Thing& thing, std::string_view name, Value& value)
{
    const std::string text = thing.properties.Text(name);
    return text.empty() || ReadCell(text, value);
}

bool Refuse(const TileMap::Thing& thing, std::string_view why)
{
    stage::Log::Error(thing.where, ": \"", thing.name, "\" on (", thing.x, ", ", thing.y, ") ", why);
    return false;
}

const ReadAtStart atStart([] { Land::Get(); });

} // namespace

class Land::Reader
{
public:
    Reader(const TileMap& map_, std::string_view path_, Land& land_) : map(map_), path(path_), land(land_) {}

    void Read()
    {
        land.least = {map.left, map.bottom};
        land.width = map.width;
        land.height = map.height;
        land.tiles.resize(static_cast<std::size_t>(map.width * map.height));
        ReadLayer("ground", groundNames, &Tile::ground);
        ReadLayer("water", waterNames, &Tile::water);
        ReadLayer("blocks", blockNames, &Tile::block);

        ReadEvents("places", land.places);
        ReadEvents("entrances", land.entrances);
        ReadEvents("specialEvents", land.specialEvents);
        for (const char* layer : {"chests", "enemies", "crops", "vortexes"})
            ReadEvents(layer, land.fixedEvents);
        for (const TileMap::Thing& thing : map.Things("landmarks"))
            ReadLandmark(thing);
        for (const TileMap::Thing& thing : map.Things("areas"))
            land.areas.push_back(ReadArea(thing).value_or(Area{thing.name, {}, {}, 0, 0}));
    }

private:
    template <class Kind>
    void ReadLayer(std::string_view name, std::span<const std::string_view> names, Kind Tile::* field)
    {
        const TileMap::Layer& layer = map.Tiles(name);
        const TileMap::Tile* last = nullptr;
        Kind kind{};
        for (int y = map.bottom; y < map.bottom + map.height; ++y)
            for (int x = map.left; x < map.left + map.width; ++x)
            {
                if (const TileMap::Tile* tile = layer.At(x, y); tile != last)
                {
                    last = tile;
                    kind = {};
                    if (tile && !ReadName(names, tile->name, kind))
                        stage::Log::Error("maps/", path, ".tmx: \"", tile->name, "\" on (", x, ", ", y,
                                          ") is no tile of the layer ", name);
                }
                land.tiles[land.Number({x, y})].*field = kind;
            }
    }

    template <class Record>
    void ReadEvents(std::string_view layer, std::vector<Record>& records)
    {
        for (const TileMap::Thing& thing : map.Things(layer))
            if (Record record{.pos = {thing.x, thing.y}}; ReadEvent(thing, record))
                records.push_back(std::move(record));
    }

    template <class Record>
    bool ReadEvent(const TileMap::Thing& thing, Record& record) const
    {
        if (!ReadCell(thing.name, record.index))
            return Refuse(thing, "is nothing that this layer can hold");
        if (!land.Holds(record.pos) || !land.CanStand(record.pos, true))
            return Refuse(thing, "stands where nobody can go");
        return ReadProperties(thing, record) || Refuse(thing, "has a property that can't be read");
    }

    static bool ReadProperties(const TileMap::Thing&, const auto&) { return true; }
    static bool ReadProperties(const TileMap::Thing& thing, Entrance& entrance)
    {
        return ReadProperty(thing, "plaque", entrance.plaque);
    }
    static bool ReadProperties(const TileMap::Thing& thing, Fixed& fixed)
    {
        return ReadProperty(thing, "subType", fixed.subType) &&
               ReadProperty(thing, "battleSceneIndex", fixed.battleSceneIndex);
    }

    void ReadLandmark(const TileMap::Thing& thing)
    {
        Landmark landmark{.picture = "景物/" + thing.name,
                          .pos = {thing.x, thing.y},
                          .flat = thing.properties.Flag("flat")};
        if (!LandPicture::Exists(landmark.picture))
            Refuse(thing, "has no picture");
        else if (!ReadProperty(thing, "when", landmark.when))
            Refuse(thing, "has a property that can't be read");
        else
            land.landmarks.push_back(std::move(landmark));
    }

    static std::optional<Area> ReadArea(const TileMap::Thing& thing)
    {
        Area area{.name = thing.name,
                  .rect = thing.area,
                  .canOnRiver = thing.properties.Flag("river"),
                  .special = thing.properties.Flag("special")};
        if (!ReadCell(thing.kind, area.type))
            Refuse(thing, "has no type of area: \"" + thing.kind + "\"");
        else if (!ReadProperty(thing, "least", area.minEventCount) ||
                 !ReadProperty(thing, "most", area.maxEventCount) ||
                 !ReadProperty(thing, "soonest", area.minRefreshTime) ||
                 !ReadProperty(thing, "latest", area.maxRefreshTime))
            Refuse(thing, "has a property that can't be read");
        else if (area.rect.Empty() || area.minEventCount > area.maxEventCount ||
                 area.minRefreshTime > area.maxRefreshTime)
            Refuse(thing, "has no room, or bounds in the wrong order");
        else
            return area;
        return std::nullopt;
    }

    const TileMap& map;
    std::string_view path;
    Land& land;
};

const Land& Land::Get()
{
    static const Land land("world");
    return land;
}

Land::Land(std::string_view path)
{
    if (const std::optional<TileMap> map =
            TileMap::Read(path,
                          {"ground", "water", "blocks", "places", "entrances", "specialEvents", "chests",
                           "enemies", "crops", "vortexes", "landmarks", "areas"},
                          {"plaque", "subType", "battleSceneIndex", "when", "flat", "least", "most",
                           "soonest", "latest", "river", "special"}))
        Reader(*map, path, *this).Read();
}

GridPos Land::Within(GridPos pos) const
{
    return {std::max(least.x, std::min(pos.x, least.x + width - 1)),
            std::max(least.y, std::min(pos.y, least.y + height - 1))};
}

stage::Rect Land::Bounds() const
{
    return {static_cast<float>(least.x), static_cast<float>(least.y), static_cast<float>(width),
            static_cast<float>(height)};
}

bool Land::CanStand(GridPos pos, bool hasBoat) const
{
    const Tile tile = At(pos);
    if (tile.Blocked())
        return false;
    return tile.Bridge() || tile.water == Water::None || (tile.water == Water::浅水 && hasBoat);
}

Terrain Land::TerrainAt(GridPos pos) const
{
    switch (At(pos).ground)
    {
    case Ground::雪原:
        return Terrain::Snow;
    case Ground::漠北:
        return Terrain::Desert;
    case Ground::广野原:
    case Ground::北荒:
        return Terrain::Waste;
    default:
        return Terrain::None;
    }
}

std::optional<GridPos> Land::PosOf(SecretPlaceIndex dungeon) const
{
    return PosIn(entrances, dungeon);
}

std::optional<GridPos> Land::PosOf(SpecialEventIndex event) const
{
    return PosIn(specialEvents, event);
}

bool ReadCell(std::string_view cell, Land::Ground& ground)
{
    return ReadName(groundNames, cell, ground);
}

std::string_view NameOf(Land::Ground ground)
{
    return groundNames[static_cast<std::size_t>(ground)];
}
