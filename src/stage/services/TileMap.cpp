#include "TileMap.h"

#include "Find.h"
#include "Log.h"
#include "Pixels.h"
#include "Resources.h"

#include <pugixml.hpp>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <set>
#include <sstream>
#include <stdexcept>

namespace stage
{

namespace
{

// The highest bits of a tile's number say how it is turned.
constexpr unsigned withoutFlips = 0x0fffffff, flippedSideways = 0x80000000;

class XmlFile
{
public:
    explicit XmlFile(std::string path_) : path(std::move(path_))
    {
        if (Resources::Find(path).empty())
            throw std::runtime_error("map is missing: " + path);
        const std::string text = Resources::Text(path);
        for (auto at = text.find('\n'); at != std::string::npos; at = text.find('\n', at + 1))
            lineEnds.push_back(static_cast<std::ptrdiff_t>(at));
        if (const auto result = document.load_buffer(text.data(), text.size()); !result)
            throw std::runtime_error(Where(result.offset) + ": " + result.description());
    }

    pugi::xml_node Root() const { return document.document_element(); }
    std::string Where(std::ptrdiff_t offset) const
    {
        return path + ", line " +
               std::to_string(std::ranges::lower_bound(lineEnds, offset) - lineEnds.begin() + 1);
    }
    [[noreturn]] void Refuse(pugi::xml_node node, const std::string& what) const
    {
        throw std::runtime_error(Where(node.offset_debug()) + ": " + what);
    }
    std::string Beside(const char* other) const
    {
        return (std::filesystem::path(path).parent_path() / other).lexically_normal().generic_string();
    }

private:
    std::string path;
    std::vector<std::ptrdiff_t> lineEnds;
    pugi::xml_document document;
};

// One version of the editor writes "class", the others "type".
std::string ClassOf(pugi::xml_node node)
{
    return node.attribute("type").as_string(node.attribute("class").value());
}

} // namespace

class TileMap::Reader
{
public:
    Reader(std::string_view path, Names layers_, Names properties_)
        : file("maps/" + std::string(path) + ".tmx"), root(file.Root()), layers(std::move(layers_)),
          properties(std::move(properties_))
    {
        properties.insert({"firstX", "firstY"});
    }

    TileMap Read()
    {
        ReadGrid();
        for (const pugi::xml_node set : root.children("tileset"))
            ReadTileSet(set);
        for (const pugi::xml_node layer : root.children("layer"))
            if (IsKnown(layer, layers, "layer", file))
                map.layers[layer.attribute("name").value()] = ReadLayer(layer);
        for (const pugi::xml_node layer : root.children("objectgroup"))
            if (IsKnown(layer, layers, "layer", file))
                for (const pugi::xml_node object : layer.children("object"))
                    map.things[layer.attribute("name").value()].push_back(ReadThing(object));
        return std::move(map);
    }

private:
    static bool IsKnown(pugi::xml_node node, const Names& names, const char* kind, const XmlFile& of)
    {
        const char* name = node.attribute("name").value();
        const bool known = names.contains(name);
        if (!known)
            Log::Error(of.Where(node.offset_debug()), ": there is no ", kind, " \"", name, "\"");
        return known;
    }

    static bool IsOfItsType(pugi::xml_node property, const XmlFile& of)
    {
        const std::string_view type = property.attribute("type").value(),
                               value = property.attribute("value").value();
        const bool good = type == "bool" ? value == "true" || value == "false"
                                         : type != "color" || value.empty() || ReadColor(value.substr(1));
        if (!good)
            Log::Error(of.Where(property.offset_debug()), ": this is no ", type, ": ", value);
        return good;
    }

    Properties PropertiesOf(pugi::xml_node node, const XmlFile& of) const
    {
        Properties found;
        for (const pugi::xml_node one : node.child("properties").children("property"))
            if (IsKnown(one, properties, "property", of) && IsOfItsType(one, of))
                found.all[one.attribute("name").value()] =
                    one.attribute("value").as_string(one.child_value());
        return found;
    }

    void ReadGrid()
    {
        const std::string_view orientation = root.attribute("orientation").value();
        if (orientation == "isometric")
            map.shape = Shape::Isometric;
        else if (orientation == "hexagonal")
            map.shape = Shape::Hexagonal;
        else if (orientation != "orthogonal")
            file.Refuse(root, "this is no square, isometric or hexagonal map");

        constexpr int longest = 4096;
        columns = root.attribute("width").as_int();
        rows = root.attribute("height").as_int();
        tile = {root.attribute("tilewidth").as_float(), root.attribute("tileheight").as_float()};
        if (std::min(columns, rows) < 1 || std::max(columns, rows) > longest || !(tile.x > 0 && tile.y > 0))
            file.Refuse(root, "the size of the map or of its tiles is wrong");

        map.properties = PropertiesOf(root, file);
        firstX = static_cast<int>(map.properties.Number("firstX"));
        firstY = static_cast<int>(map.properties.Number("firstY"));
        const bool turned = map.shape == Shape::Isometric;
        map.width = turned ? rows : columns;
        map.height = turned ? columns : rows;
        map.left = turned ? firstX - map.width + 1 : firstX;
        map.bottom = firstY - map.height + 1;

        const std::string stagger = firstY % 2 == 0 ? "odd" : "even";
        if (map.shape == Shape::Hexagonal && root.attribute("staggerindex").value() != stagger)
            file.Refuse(root, "with this firstY the stagger index must be " + stagger);
    }

    void ReadTileSet(pugi::xml_node set)
    {
        const unsigned first = set.attribute("firstgid").as_uint();
        std::optional<XmlFile> apart;
        if (const auto source = set.attribute("source"))
            set = apart.emplace(file.Beside(source.value())).Root();
        for (const pugi::xml_node kind : set.children("tile"))
        {
            kindOf[first + kind.attribute("id").as_uint()] = static_cast<std::uint16_t>(kinds.size());
            kinds.push_back({ClassOf(kind), PropertiesOf(kind, apart ? *apart : file)});
        }
    }

    Layer ReadLayer(pugi::xml_node node) const
    {
        const pugi::xml_node data = node.child("data");
        if (data.attribute("encoding").value() != std::string_view("csv"))
            file.Refuse(node, "a layer must be stored as CSV");
        const std::vector<std::uint16_t> inFileOrder = ReadCells(data);
        if (std::ssize(inFileOrder) != columns * rows)
            file.Refuse(node, "the layer isn't as large as the map");

        Layer layer;
        layer.kinds = kinds;
        layer.left = map.left;
        layer.bottom = map.bottom;
        layer.width = map.width;
        layer.height = map.height;
        layer.cells.reserve(inFileOrder.size());
        for (int y = 0; y < map.height; ++y)
            for (int x = 0; x < map.width; ++x)
            {
                const int down = map.height - 1 - y;
                const int at =
                    map.shape == Shape::Isometric ? (rows - 1 - x) * columns + down : down * columns + x;
                layer.cells.push_back(inFileOrder[static_cast<std::size_t>(at)]);
            }
        return layer;
    }

    std::vector<std::uint16_t> ReadCells(pugi::xml_node data) const
    {
        const std::string_view text = data.child_value();
        std::vector<std::uint16_t> cells;
        for (auto at = text.find_first_not_of(", \t\r\n"); at != text.npos;
             at = text.find_first_not_of(", \t\r\n", at))
        {
            unsigned number = 0;
            const auto [end, error] = std::from_chars(text.data() + at, text.data() + text.size(), number);
            const std::uint16_t* kind = Find(kindOf, number & withoutFlips);
            if (error != std::errc() || !kind)
                file.Refuse(data, "unknown tile in row " + std::to_string(std::ssize(cells) / columns + 1));
            cells.push_back(*kind);
            at = static_cast<std::size_t>(end - text.data());
        }
        return cells;
    }

    Thing ReadThing(pugi::xml_node node) const
    {
        Thing thing{.name = node.attribute("name").value(),
                    .kind = ClassOf(node),
                    .properties = PropertiesOf(node, file),
                    .where = file.Where(node.offset_debug())};
        const Vec2 at{node.attribute("x").as_float(), node.attribute("y").as_float()};
        const Vec2 size{node.attribute("width").as_float(), node.attribute("height").as_float()};
        const bool isTile = node.attribute("gid");
        if (isTile)
            ReadFreeTile(node, size, thing);
        const Vec2 one = InCells(at), other = isTile ? one : InCells(at + size);
        thing.area = {std::min(one.x, other.x), std::min(one.y, other.y), std::abs(one.x - other.x),
                      std::abs(one.y - other.y)};
        thing.x = static_cast<int>(std::floor(thing.area.Centre().x));
        thing.y = static_cast<int>(std::floor(thing.area.Centre().y));

        std::istringstream points(node.child("polygon").attribute("points").value());
        Vec2 point;
        for (char comma; points >> point.x >> comma >> point.y;)
            thing.outline.push_back(InCells(at + point));
        return thing;
    }

    void ReadFreeTile(pugi::xml_node node, Vec2 size, Thing& thing) const
    {
        const unsigned number = node.attribute("gid").as_uint();
        const std::uint16_t* kind = Find(kindOf, number & withoutFlips);
        if (!kind)
            file.Refuse(node, "unknown tile");
        if (thing.kind.empty())
            thing.kind = kinds[*kind].name;
        thing.tileSize = size;
        thing.mirrored = number & flippedSideways;
    }

    // From the editor's pixels.
    Vec2 InCells(Vec2 pixels) const
    {
        const auto x = static_cast<float>(firstX), top = static_cast<float>(firstY + 1);
        if (map.shape == Shape::Square)
            return {x + pixels.x / tile.x, top - pixels.y / tile.y};
        if (map.shape == Shape::Isometric)
            return {x + 1 - pixels.y / tile.y, top - pixels.x / tile.y};
        const float rowHeight = (tile.y + root.attribute("hexsidelength").as_float()) / 2;
        const float y = top - (pixels.y - (tile.y - rowHeight) / 2) / rowHeight;
        const bool shifted = static_cast<int>(std::floor(y)) % 2 != 0;
        return {x + pixels.x / tile.x - (shifted ? 0.5f : 0), y};
    }

    XmlFile file;
    pugi::xml_node root;
    Names layers, properties;
    TileMap map;
    int columns = 0, rows = 0, firstX = 0, firstY = 0;
    Vec2 tile;
    std::vector<Tile> kinds{Tile{}};
    std::map<unsigned, std::uint16_t> kindOf{{0, 0}};
};

std::string TileMap::Properties::Text(std::string_view name, std::string_view usual) const
{
    const std::string* text = Find(all, name);
    return text ? *text : std::string(usual);
}

float TileMap::Properties::Number(std::string_view name, float usual) const
{
    const std::string text = Text(name);
    std::from_chars(text.data(), text.data() + text.size(), usual);
    return usual;
}

Color TileMap::Properties::Tint(std::string_view name) const
{
    constexpr std::size_t digits = 6; // behind the alpha
    const std::string text = Text(name);
    return ReadColor(text.substr(text.size() - std::min(text.size(), digits))).value_or(Color{});
}

const TileMap::Tile* TileMap::Layer::At(int x, int y) const
{
    if (x < left || y < bottom || x >= left + width || y >= bottom + height)
        return nullptr;
    const std::uint16_t kind = cells[static_cast<std::size_t>((y - bottom) * width + x - left)];
    return kind == 0 ? nullptr : &kinds[kind];
}

std::optional<TileMap> TileMap::Read(std::string_view path, Names layers, Names properties)
{
    try
    {
        return Reader(path, std::move(layers), std::move(properties)).Read();
    }
    catch (const std::runtime_error& refusal)
    {
        Log::Error(refusal.what());
        return std::nullopt;
    }
}

const TileMap::Layer& TileMap::Tiles(std::string_view layer) const
{
    static const Layer none;
    const Layer* found = Find(layers, layer);
    return found ? *found : none;
}

const std::vector<TileMap::Thing>& TileMap::Things(std::string_view layer) const
{
    static const std::vector<Thing> none;
    const std::vector<Thing>* found = Find(things, layer);
    return found ? *found : none;
}

void TileMap::Exchange(const std::function<std::string(const Tile&)>& other)
{
    if (layers.empty())
        return;
    const std::vector<Tile> before = layers.begin()->second.kinds;
    std::vector<Tile> after = before;
    for (Tile& kind : after)
        if (const auto found = std::ranges::find(before, other(kind), &Tile::name); found != before.end())
            kind = *found;
        else
            Log::Error("the map has no tile \"", other(kind), "\"");

    for (auto& [name, layer] : layers)
        layer.kinds = after;
    for (auto& [name, list] : things)
        for (Thing& thing : list)
            if (const auto kind = std::ranges::find(before, thing.kind, &Tile::name);
                thing.tileSize.y > 0 && kind != before.end())
                thing.kind = after[static_cast<std::size_t>(kind - before.begin())].name;
}

} // namespace stage
