#pragma once

#include "Picture.h"

#include <string>

namespace stage
{

// A shape of figures/shows/cutouts.svg, dyed and cut as fine as it is needed.
struct Cutout
{
    PicturePtr picture; // none for an unknown shape, which is logged
    Rect box;           // around the shape's origin, y up

    // The dyes are pigments. Cut on first use, and kept until there are very many. A frame that has
    // cut its share gives no picture: ask again in the next.
    static Cutout Of(const std::string& shape, const std::string& glow, const std::string& core,
                     float pixelsPerUnit);
};

} // namespace stage
