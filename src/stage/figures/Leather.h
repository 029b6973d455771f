#pragma once

#include "Pixels.h"

namespace stage
{

// Makes a drawing look like dyed leather before a lamp: lighter in open areas, darker towards cuts and
// edges, and unevenly dyed. `scale` is the pixels for a unit of the drawing.
void ShineThrough(Pixels& pixels, float scale);

// Adds a soft halo of this light around a drawing, `haloReach` units wide. `pixels` must have room for it.
constexpr float haloReach = 5;
void ShineAround(Pixels& pixels, const Color& light, float scale);

// For flames and spray: softens the edges, and lets some of what is behind shine through.
void Thin(Pixels& pixels, float scale);

} // namespace stage
