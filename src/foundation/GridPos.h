#pragma once

#include <compare>

// A cell of any grid: the world map, a battle's field, a dungeon. Also a step from one cell to another.
struct GridPos
{
    int x = 0, y = 0;

    friend auto operator<=>(const GridPos&, const GridPos&) = default;
    friend constexpr GridPos operator+(GridPos a, GridPos b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr GridPos operator-(GridPos a, GridPos b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr GridPos operator*(GridPos step, int times) { return {step.x * times, step.y * times}; }
};
