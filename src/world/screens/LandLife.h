#pragma once

#include "Mote.h"

// What stirs on the land by itself: ripples that catch the light, the smoke of houses and towns, and cranes.
// The tiles decide where. `place` carries the world to target pixels.
class LandLife
{
public:
    LandLife();

    // Below towns and people, so that a town's smoke rises from behind its roofs.
    void Draw(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen);
    void DrawCranes(stage::Painter& painter, const stage::Affine& place, const stage::Rect& seen);

private:
    static constexpr float wayOfCranes = 44;
    void Smoke(stage::Painter& painter, const stage::Affine& place, stage::Vec2 roof, float phase);

    stage::Mote glint{"UIResource/生息/波光"}, wisp{"UIResource/生息/炊烟"}, cranes{"UIResource/生息/双鹤"};
};
