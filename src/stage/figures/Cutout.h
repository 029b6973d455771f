#pragma once

#include "Picture.h"

#include <string>

namespace stage
{

// A shape of figures/shows/cutouts.svg, dyed and cut as fine as it is needed.
struct Cutout
{
    PicturePtr picture; // none for an unknown shape, which is logged, or if Of leaves it to the next frame
    Rect box;           // around the shape's origin, y up

    // `glow` and `core` are pigments; units are those of the shape's drawing. A cutout is made on first
    // use, and kept until all of them take much memory. Only so many are made in one frame: if the picture
    // is missing, ask again in the next.
    static Cutout Of(const std::string& shape, const std::string& glow, const std::string& core,
                     float pixelsPerUnit);
};

} // namespace stage
