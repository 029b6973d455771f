#pragma once

#include "world/Land.h"

#include <array>

// An area of the world map that keeps some random events alive. From time to time it fills up to a number
// that it draws anew; it never takes one away.
class RandomEventMgr
{
public:
    // In the order of the map's file.
    static const std::vector<RandomEventMgr>& All();

    // `index_` is that of the area in the lists of GameEventManager.
    RandomEventMgr(Land::Area area_, int index_) : area(std::move(area_)), index(index_) {}

    // Fills up if it never has, or if its interval has passed. A special one waits for the calamity.
    void TimeUpdate() const;

    // Whether a new event may stand there: on free ground, more than four steps from the party, and not
    // beside a fixed event or the goal of a task. It can be asked in every scene.
    static bool CheckPosEmpty(GridPos pos, bool canOnRiver = false);
    // All such tiles of a rectangle, without its right and upper ends, column by column.
    static std::vector<GridPos> FindEmptyPos(stage::Rect rect, bool canOnRiver = false);
    // The tile and its four neighbours.
    static std::array<GridPos, 5> GetAdjacentPos(GridPos pos);

private:
    void RefreshGameEvent() const;
    // Nothing if no tile is free.
    std::optional<GridPos> DrawEmptyPos() const;

    Land::Area area;
    int index;
};
