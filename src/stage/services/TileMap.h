#pragma once

#include "Geometry.h"

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// A map as the editor Tiled keeps it: layers of tiles, and things that stand on them. It is facts only; what
// they mean and how they look is the game's affair.
//
// Cells count as the world does: x to the right and y up; on an isometric map x to the upper right and y to
// the upper left. The map's properties `firstX` and `firstY` say which cell the file's first tile is.
class TileMap
{
public:
    // Of a map, a tile or a thing, as they are written. One that isn't there gives `usual`.
    struct Properties
    {
        std::string Text(std::string_view name, std::string_view usual = "") const;
        // Also `usual` for what is no number.
        float Number(std::string_view name, float usual = 0) const;
        bool Flag(std::string_view name) const { return Text(name) == "true"; }
        // Opaque, and white if there is none.
        Color Tint(std::string_view name) const;

        std::map<std::string, std::string, std::less<>> all;
    };

    // A kind of tile, named by its class in the tile set.
    struct Tile
    {
        std::string name;
        Properties properties;
    };

    // A point, rectangle, polygon or tile of an object layer. It is measured in cells: the cell (3, 4)
    // reaches from (3, 4) to (4, 5).
    struct Thing
    {
        std::string name, kind;    // its name and its class
        Rect area;                 // a point or polygon has no size
        std::vector<Vec2> outline; // only of a polygon
        // Only for a tile of an object layer: its size in the editor's pixels. The `area` of such a thing is
        // the point where it stands, and its `kind` is the tile's class unless it has one of its own.
        Vec2 tileSize;
        bool mirrored = false;
        Properties properties;
        // The cell that holds the middle of `area`.
        int x = 0, y = 0;
        // File and line, for messages about what is wrong with it.
        std::string where;
    };

    class Layer
    {
    public:
        // Null where nothing is painted, and outside the map.
        const Tile* At(int x, int y) const;

    private:
        friend class TileMap;
        std::vector<Tile> kinds; // the first stands for none
        std::vector<std::uint16_t> cells;
        int left = 0, bottom = 0, width = 0, height = 0;
    };

    using Names = std::set<std::string, std::less<>>;
    // Reads "maps/<path>.tmx", whose layers must be stored as CSV. Gives nothing, and logs file and line, if
    // the map is faulty. A layer, or a property other than `firstX` and `firstY`, is logged and left out if
    // its name isn't among these, as when it is misspelt. So is a malformed colour or bool.
    static std::optional<TileMap> Read(std::string_view path, Names layers, Names properties = {});

    // An empty one for a layer that the map doesn't have.
    const Layer& Tiles(std::string_view layer) const;
    // In the order of the file.
    const std::vector<Thing>& Things(std::string_view layer) const;
    // Replaces kinds of tiles, in tile layers and object layers. `other` gets each kind and returns the name
    // of the one to show instead, from the same tile sets; its own name leaves it as it is.
    void Exchange(const std::function<std::string(const Tile&)>& other);

    enum class Shape
    {
        Square,
        Isometric,
        Hexagonal // in rows, of which those with an odd y lie half a cell to the right
    };
    Shape shape = Shape::Square;
    // The least x and y, and how many cells there are from there.
    int left = 0, bottom = 0, width = 0, height = 0;
    Properties properties;

private:
    class Reader;
    std::map<std::string, Layer, std::less<>> layers;
    std::map<std::string, std::vector<Thing>, std::less<>> things;
};

} // namespace stage
