#pragma once

#include "Sprite.h"

namespace stage
{

// A sprite that stirs on the spot, over and over: a flame, a bubble, a star.
class Mote : public Sprite
{
public:
    using Sprite::Sprite;

    // It starts again after so many seconds, and is this share of them ahead.
    float seconds = 1, phase = 0;
    // The way that it goes while it fades in and out, the radii of its circle, and the shares by which it
    // grows.
    Vec2 drift, orbit, swell;
    // The degrees by which it swings to both sides, and those that it turns in a loop.
    float sway = 0, spin = 0;
    // The share of the time that it is seen.
    float blink = 1;
    // The share of its light that comes and goes, as a lamp's does.
    float flicker = 0;

    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
