#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "foundation/GridPos.h"
#include "story/Condition.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The kinds of ground that have battle maps of their own.
enum class Terrain
{
    None,
    Snow,
    Desert,
    Waste
};

// The world map as assets/maps/world.tmx has it: its tiles, and what has a fixed place on them. It never
// changes and can be asked from every scene. docs/map.md says how to edit it.
class Land
{
public:
    // What can be painted on each of the three layers, named as in the tile set.
    enum class Ground : std::uint8_t
    {
        关外,
        草原,
        漠北,
        关中,
        中原,
        雪原,
        江南,
        海岛,
        西蜀,
        九黎,
        广野原,
        北荒,
        北原
    };
    enum class Water : std::uint8_t
    {
        None,
        浅水,
        深水,
        沼泽
    };
    enum class Block : std::uint8_t
    {
        None,
        // These are walked on, but no random event appears there.
        无事件,
        路,
        田,
        滩,
        桥,
        荷叶,
        // These stop the party.
        山,
        树,
        竹,
        墙,
        农舍,
        残垣
    };
    struct Tile
    {
        Ground ground{};
        Water water{};
        Block block{};

        bool Blocked() const { return block >= Block::山; }
        bool Bridge() const { return block == Block::桥 || block == Block::荷叶; }
    };

    struct Place
    {
        CityIndex index{};
        GridPos pos;
    };
    struct Entrance
    {
        SecretPlaceIndex index{};
        GridPos pos;
        Condition plaque; // while its name is shown
    };
    struct Special
    {
        SpecialEventIndex index{};
        GridPos pos;
    };
    // A chest, an enemy, a crop or a vortex.
    struct Fixed
    {
        MapFixedEventType index{};
        GridPos pos;
        int subType = 0;           // an enemy's line-up; below 0 any
        int battleSceneIndex = -1; // and its battle map
    };
    // Only a picture.
    struct Landmark
    {
        std::string picture;
        GridPos pos;
        Condition when;
        bool flat = false; // lies flat on water or rock, and the night darkens it, too
    };
    // Where random events appear. Times are in steps.
    struct Area
    {
        std::string name;
        RandomEventMgrType type{};
        stage::Rect rect;
        int minEventCount = 1, maxEventCount = 1;
        int minRefreshTime = 20, maxRefreshTime = 40; // the areas of world.tmx all name their own
        bool canOnRiver = false;
        bool special = false; // has no events before the calamity
    };

    // The world map of the game, read at the first call.
    static const Land& Get();
    // Reads "maps/<path>.tmx". A wrong object is logged with file, line and tile, and left out.
    explicit Land(std::string_view path);

    bool Holds(GridPos pos) const
    {
        return pos.x >= least.x && pos.y >= least.y && pos.x < least.x + width && pos.y < least.y + height;
    }
    // Outside the map every tile is open ground.
    Tile At(GridPos pos) const { return Holds(pos) ? tiles[Number(pos)] : Tile{}; }
    // The index of a tile on the map, from 0, for lists that have an entry for each tile.
    std::size_t Number(GridPos pos) const
    {
        return static_cast<std::size_t>((pos.y - least.y) * width + pos.x - least.x);
    }
    std::size_t Count() const { return tiles.size(); }
    // The nearest tile of the map.
    GridPos Within(GridPos pos) const;
    stage::Rect Bounds() const;

    // By the tiles alone; events are not asked. True everywhere outside the map.
    bool CanStand(GridPos pos, bool hasBoat) const;
    Terrain TerrainAt(GridPos pos) const;
    // Nothing for one that isn't on the map.
    std::optional<GridPos> PosOf(SecretPlaceIndex dungeon) const;
    std::optional<GridPos> PosOf(SpecialEventIndex event) const;

    GridPos least; // the south-west corner
    int width = 0, height = 0;

    // Each in the order of the file.
    std::vector<Place> places;
    std::vector<Entrance> entrances;
    std::vector<Special> specialEvents;
    std::vector<Fixed> fixedEvents;
    std::vector<Landmark> landmarks;
    // Saves refer to an area by its index here. So an area that can't be read stays in the list, but empty.
    std::vector<Area> areas;

private:
    class Reader;
    std::vector<Tile> tiles;
};

// A ground by its name, and back.
bool ReadCell(std::string_view cell, Land::Ground& ground);
std::string_view NameOf(Land::Ground ground);
