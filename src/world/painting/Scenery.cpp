#include "world/painting/Scenery.h"

#include "config/names/SpecialEventIndex.h"
#include "world/painting/LandFace.h"
#include "world/painting/Mountains.h"
#include "world/painting/Wash.h"

#include <unordered_map>

using namespace wash;
using stage::Vec2;
using enum Land::Block;

static bool IsDry(Land::Tile tile)
{
    return tile.water == Land::Water::None;
}

class Scenery::Gardener
{
public:
    Gardener(const Land& land_, Scenery& scenery_) : land(land_), scenery(scenery_) {}

    void Lay(std::span<const Stretch> roads)
    {
        for (std::size_t i = 1; i < roads.size(); i += 3)
            Rut(roads[i]);
        for (const Peak& peak : RaiseMountains(land))
            Mountain(peak);
        for (int y = 0; y < land.height; ++y)
            for (int x = 0; x < land.width; ++x)
                Tend(land.least + GridPos{x, y});
    }

private:
    void Tend(GridPos pos)
    {
        const Land::Tile tile = land.At(pos);
        const LandFace& face = LandFace::Of(tile.ground);
        switch (tile.block)
        {
        case 树:
        case 竹:
            return Trees(pos, face);
        case 山:
            return Foothill(pos, face);
        case 农舍:
            Put("屋", face.house, FootOfHouse(pos), 1);
            return;
        case 残垣:
            Put("屋", TileRandom(pos, 1) < 0.7f ? "残墙" : "断柱", Corner(pos) + Vec2{0.5f, 0.2f}, 1);
            return;
        case 田:
            return Field(pos, tile.ground);
        case 桥:
            return Bridge(pos);
        case 荷叶:
            if (pos != land.PosOf(SpecialEventIndex::荷叶桥))
                LilyPads(pos);
            return;
        case None:
        case 无事件:
            return tile.water == Land::Water::None ? Strew(pos, face) : Float(pos, face);
        default:
            return;
        }
    }

    void Mountain(const Peak& peak)
    {
        const GridPos pos = TileAt(peak.foot);
        const LandFace& face = LandFace::Of(land.At(pos).ground);
        const std::string folder = "山/" + face.mountains;
        Put(folder, peak.shape, peak.foot, peak.scale);
        if (!peak.high || !All(pos + GridPos{0, 1}, {2, 1}, [](Land::Tile tile) { return tile.block == 山; }))
            return;
        if (TileRandom(pos, 1) < face.mist * 3)
            Put("点缀", "岚", peak.foot - Vec2{0, 0.02f}, 1.2f).scale.y = 2;
        if (TileRandom(pos, 2) < face.mist * 0.4f)
            Put("点缀", "卷云", peak.foot + Vec2{TileRandom(pos, 3) - 0.5f, 1},
                0.6f + TileRandom(pos, 4) * 0.35f)
                .level = Level::Air;
    }

    // Trees climb a little way up a mountain from the south.
    void Foothill(GridPos pos, const LandFace& face)
    {
        if (!land.At(pos - GridPos{0, 1}).Blocked() && land.Holds(pos - GridPos{0, 1}) &&
            Noise(Corner(pos) * 0.4f)[0] > 0.75f - face.mist - TileRandom(pos, 1) * 0.3f)
            Put("草木", Kind(face.trees, pos, 2), Corner(pos) + Vec2{0.2f + TileRandom(pos, 3) * 0.6f, 0.02f},
                0.7f + TileRandom(pos, 4) * 0.2f);
    }

    void Trees(GridPos pos, const LandFace& face)
    {
        const bool bamboo = land.At(pos).block == 竹;
        const bool byWater =
            !All(pos, {2, 1}, [](Land::Tile tile) { return tile.water != Land::Water::浅水; });
        const bool byHouses =
            !All(pos, {1, 1}, [](Land::Tile tile) { return tile.block != 墙 && tile.block != 农舍; });
        const std::string_view planted = bamboo     ? std::string_view("竹")
                                         : byWater  ? face.shore
                                         : byHouses ? face.yard
                                                    : std::string_view();
        const auto kind = [&](unsigned salt)
        {
            return planted.empty() ? Kind(face.trees, pos, salt) : planted;
        };
        const bool roomBehind = land.At(pos + GridPos{0, 1}).Blocked();
        const float side = (pos.y & 1) != 0 ? 0.2f : -0.2f;
        Put("草木", kind(1),
            Somewhere(pos, 2) + Vec2{side * 0.8f, roomBehind ? TileRandom(pos, 9) * 0.35f : 0},
            0.9f + TileRandom(pos, 4) * 0.35f);
        if (bamboo || TileRandom(pos, 5) < (roomBehind ? 0.08f : 0.4f))
            Put("草木", kind(6), Somewhere(pos, 7) + Vec2{-side * 1.6f, roomBehind ? 0.45f : 0.2f},
                roomBehind ? 0.95f : 0.7f);
    }

    void Field(GridPos pos, Land::Ground ground)
    {
        const std::string_view grain = ground == Land::Ground::江南 ? "稻垄" : "麦垄";
        // Shores are blurred, so fields keep one tile away from the water.
        const auto isSown = [&](int x)
        {
            return land.At({x, pos.y}).block == 田 && All({x, pos.y}, {1, 1}, IsDry);
        };
        if (!isSown(pos.x) || isSown(pos.x - 1))
            return;
        int right = pos.x + 1;
        while (isSown(right))
            ++right;
        const int strips = (right - pos.x + 1) / 2;
        const float length = static_cast<float>(right - pos.x) / static_cast<float>(strips);
        for (int strip = 0; strip < strips; ++strip)
            for (const int row : {0, 1})
            {
                const GridPos plot{pos.x + strip, pos.y * 2 + row};
                const Vec2 within{length * (static_cast<float>(strip) + 0.35f) + TileRandom(plot, 1) * 0.5f,
                                  0.16f + static_cast<float>(row) * 0.5f};
                Stamp& stamp =
                    Put("点缀", TileRandom(plot, 2) < 0.55f ? grain : "菜垄", Corner(pos) + within, 1);
                stamp.scale = {length / 1.6f, 1.25f};
                stamp.level = Level::Ground;
            }
    }

    // One picture for all its tiles, set by the one in the south-west.
    void Bridge(GridPos pos)
    {
        const auto bridge = [&](GridPos step)
        {
            return land.At(pos + step).block == 桥;
        };
        if (bridge({-1, 0}) || bridge({0, -1}))
            return;
        const bool across =
            bridge({1, 0}) || (!bridge({0, 1}) && land.At(pos + GridPos{0, 1}).water != Land::Water::None);
        int tiles = 1;
        while (bridge((across ? GridPos{1, 0} : GridPos{0, 1}) * tiles))
            ++tiles;
        const float length = static_cast<float>(tiles);
        Stamp& stamp = Put("桥", across ? "拱桥" : "直桥",
                           Corner(pos) + (across ? Vec2{length / 2, 0.2f} : Vec2{0.5f, -0.25f}), 1);
        stamp.scale =
            across ? Vec2{(length + 1) / 3, 0.55f + length * 0.12f} : Vec2{1, (length + 0.8f) / 2.44f};
        stamp.level = Level::Ground;
    }

    // A great one to walk on, and most often small ones beside it.
    void LilyPads(GridPos pos)
    {
        static const std::vector<std::string> kinds{"荷叶", "荷叶乙", "荷叶丙"};
        const Vec2 bend{(TileRandom(pos, 2) - 0.5f) * 0.3f, Noise(Corner(pos) * 0.4f)[0] * 0.7f};
        Stamp& pad = Put("桥", Any(kinds, TileRandom(pos, 1)), Corner(pos) + Vec2{0.5f, 0.45f} + bend,
                         0.85f + TileRandom(pos, 3) * 0.35f);
        pad.turn = (TileRandom(pos, 4) - 0.5f) * 40;
        pad.level = Level::Ground;
        const float side = TileRandom(pos, 5);
        if (side < 0.7f)
            Put("点缀", "荷", Corner(pos) + Vec2{TileRandom(pos, 6), side < 0.35f ? 1.1f : -0.25f} + bend,
                0.7f + TileRandom(pos, 7) * 0.4f)
                .level = Level::Ground;
    }

    void Strew(GridPos pos, const LandFace& face)
    {
        const float random = TileRandom(pos, 1);
        if (random > 0.24f)
            return;
        const auto bare = [&](Land::Tile tile)
        {
            return IsDry(tile) && tile.block <= 无事件;
        };
        if (!All(pos, {1, 1}, IsDry))
        {
            if (Noise(Corner(pos) * 0.5f)[1] > -0.1f)
                Put("点缀", "苇", Somewhere(pos, 2) + Vec2{0, 0.2f}, 0.7f + TileRandom(pos, 4) * 0.4f);
            return;
        }
        if (All(pos, {1, 0}, bare))
            Put("点缀", Any(face.strewn, TileRandom(pos, 5)), Somewhere(pos, 2) + Vec2{0, 0.15f},
                0.8f + TileRandom(pos, 4) * 0.35f)
                .level = Level::Ground;
    }

    void Float(GridPos pos, const LandFace& face)
    {
        const float random = TileRandom(pos, 1);
        const Land::Water water = land.At(pos).water;
        if (random > 0.7f)
            return;
        const auto same = [&](Land::Tile tile)
        {
            return tile.water == water && !tile.Bridge() && !tile.Blocked();
        };
        const Vec2 foot = Somewhere(pos, 2) + Vec2{0, 0.15f};
        if (water == Land::Water::沼泽)
            Put("点缀", random < 0.35f ? "苇" : "水泡", foot, 1);
        else if (random > 0.07f || !All(pos, {1, 1}, same))
            return;
        else if (water == Land::Water::深水)
            Put("点缀", "浪", foot, 1.2f);
        else if (!All(pos, {3, 3}, same))
            Put("点缀", Any(face.afloat, TileRandom(pos, 5)), foot, 0.9f);
        else if (random < 0.022f)
            Put("点缀", random < 0.002f ? "帆船" : random < 0.004f ? "鹤" : "浪", foot, 0.9f);
    }

    void Rut(const Stretch& stretch)
    {
        const GridPos pos = TileAt(stretch.from);
        if (land.At(pos).block != 路 || TileRandom(pos, 1) < 0.25f)
            return;
        const Vec2 along = stretch.to - stretch.from;
        Stamp& stamp = Put("点缀", "车辙",
                           stretch.from + Vec2{-along.y, along.x} * (TileRandom(pos, 2) * 0.4f - 0.2f), 1);
        stamp.turn = std::atan2(along.y, along.x) * 180 / stage::pi;
        stamp.level = Level::Ground;
    }

    // Whether `holds` is true for all tiles up to `reach` away.
    bool All(GridPos centre, GridPos reach, const auto& holds) const
    {
        for (int y = -reach.y; y <= reach.y; ++y)
            for (int x = -reach.x; x <= reach.x; ++x)
                if (!holds(land.At(land.Within(centre + GridPos{x, y}))))
                    return false;
        return true;
    }

    static std::string_view Any(const std::vector<std::string>& names, float random)
    {
        return names.empty() ? std::string_view()
                             : names[static_cast<std::size_t>(random * static_cast<float>(names.size()))];
    }

    // Trees of a kind keep together.
    static std::string_view Kind(const std::vector<std::string>& kinds, GridPos pos, unsigned salt)
    {
        const Vec2 stray{TileRandom(pos, salt + 20) * 3, TileRandom(pos, salt + 21) * 3};
        return Any(kinds, TileRandom(TileAt((Corner(pos) + stray) * 0.3f), 9));
    }

    // Adds a stamp, mirrored in half of all cases. Without a name it adds nothing.
    Stamp& Put(std::string_view folder, std::string_view name, Vec2 foot, float scale)
    {
        if (name.empty())
            return spare;
        path.assign(folder).append("/").append(name);
        const auto [known, isNew] =
            numbers.try_emplace(path, static_cast<std::uint16_t>(scenery.pictures.size()));
        if (isNew)
            scenery.pictures.push_back(path);
        const float across = TileRandom(TileAt(foot * 16), 0) < 0.5f ? scale : -scale;
        return scenery.stamps.emplace_back(
            Stamp{.foot = foot, .scale = {across, scale}, .picture = known->second});
    }

    const Land& land;
    Scenery& scenery;
    std::unordered_map<std::string, std::uint16_t> numbers;
    std::string path;
    Stamp spare;
};

Scenery::Scenery(const Land& land, std::span<const Stretch> roads)
{
    Gardener(land, *this).Lay(roads);
    std::ranges::stable_sort(stamps, std::greater(), [](const Stamp& stamp) { return stamp.foot.y; });
}

std::vector<Scenery::Stamp> Scenery::Near(const stage::Rect& part) const
{
    // No picture reaches further from its foot.
    constexpr float aside = 3.7f, above = 6, below = 0.8f;
    const auto northOf = [&](float y)
    {
        return std::ranges::partition_point(stamps, [&](const Stamp& stamp) { return stamp.foot.y > y; });
    };
    std::vector<Stamp> near;
    std::copy_if(northOf(part.y + part.height + below), northOf(part.y - above), std::back_inserter(near),
                 [&](const Stamp& stamp)
                 { return stamp.foot.x > part.x - aside && stamp.foot.x < part.x + part.width + aside; });
    std::ranges::stable_sort(near, {}, &Stamp::level);
    return near;
}
