#pragma once

#include "Pixels.h"

namespace stage
{

// What lamplight makes of dyed leather: it glows where it is free, darkens towards cuts
// and edges, and the dye took unevenly. `scale` is the pixels for a unit of the drawing.
void ShineThrough(Pixels& pixels, float scale);

// What a flame does to the air: its light lies softly around it, `haloReach` units wide.
constexpr float haloReach = 5;
void ShineAround(Pixels& pixels, const Color& light, float scale);

// Flames and spray have no edge, and what is behind them shines through.
void Thin(Pixels& pixels, float scale);

} // namespace stage
