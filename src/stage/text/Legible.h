#pragma once

#include "Geometry.h"

namespace stage
{

// How bright a colour looks: 0 for black, 1 for white.
float Luminance(Color color);

// A colour as it can be read among letters of this ink. Dark ink is taken to stand on a light ground, where
// a pale colour is deepened; light ink on a dark one, where a deep colour is lightened. Hue and alpha stay,
// and so does a colour that can be read as it is.
Color LegibleBeside(Color ink, Color color);

} // namespace stage
