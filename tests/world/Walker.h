#pragma once

#include "foundation/GridPos.h"
#include "world/PathFindUtil.h"

namespace stage
{
class Driver;
}
class StoryPlayer;

// Walks the real map with the player's own keys.
class Walker
{
public:
    // `player` deals with whatever is met on the way.
    Walker(stage::Driver& driver_, StoryPlayer& player_) : driver(driver_), player(player_) {}

    // Walks to this tile, or into what stands on it, round foes and chests. What begins there is left to the
    // test. False if the party doesn't get there.
    bool WalkTo(GridPos goal);
    // A tap on the key that leads to this neighbouring tile, and the step that follows.
    void StepTo(GridPos tile);
    // A click on a tile that is in view. The walk has only begun.
    void Click(GridPos tile);
    // Until the party stands still, or something has begun.
    void Halt();
    static bool IsFree();

private:
    // True if the last step was taken, or tried against an event.
    bool Follow(const PathFindUtil::Route& route);

    stage::Driver& driver;
    StoryPlayer& player;
};
