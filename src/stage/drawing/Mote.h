#pragma once

#include "Sprite.h"

namespace stage
{

// A sprite that stirs on the spot, over and over: a flame, a bubble, a star.
class Mote : public Sprite
{
public:
    using Sprite::Sprite;

    // The length of one loop, and the share of it by which this sprite is ahead of others.
    float seconds = 1, phase = 0;
    // In one loop: how far the sprite moves while it fades in and out, the radii of its circle, and by what
    // shares of its size it grows and shrinks.
    Vec2 drift, orbit, swell;
    // In degrees: how far it swings to either side, and how far it turns in one loop.
    float sway = 0, spin = 0;
    // The share of the time that it is seen.
    float blink = 1;
    // The share of its light that comes and goes, as a lamp's does.
    float flicker = 0;

    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
