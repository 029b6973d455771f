#pragma once

#include "world/Land.h"

#include <functional>
#include <ostream>

inline std::ostream& operator<<(std::ostream& out, GridPos pos)
{
    return out << "(" << pos.x << ", " << pos.y << ")";
}

// How the story opens the land, stage by stage; docs/map.md tells the stages.
namespace atlas
{

constexpr int border = 6, meeting = 9, boat = 10, tunnel = 12, last = 15, never = 99;
constexpr GridPos steps[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};

// Anything with a fixed tile that can be met.
struct Thing
{
    enum Kind
    {
        Place,
        Dungeon,
        Special,
        Chest,
        Enemy,
        Vortex,
        Crop
    } kind;
    std::string name;
    GridPos pos;
};

const std::vector<Thing>& Things();
// The test fails if there is none of this name.
GridPos At(std::string_view name);
// Whether one of Things() is there.
bool Holds(GridPos pos);
// A random event, a bounty or a treasure may be put there.
bool IsFree(GridPos pos, bool onWater = false);

// The tiles that the party can stand on or bump into.
class Flood
{
public:
    struct Rules
    {
        int stage = last;
        GridPos from = At("灵汐派");
        std::function<bool(GridPos from, GridPos to)> barred = {};
    };
    explicit Flood(const Rules& rules);
    bool Reaches(GridPos pos) const { return Land::Get().Holds(pos) && reached[Land::Get().Number(pos)]; }

private:
    std::vector<char> reached;
};

// The first stage in which the party reaches a tile, or `never`.
int StageOf(GridPos pos);

} // namespace atlas
