#pragma once

#include "Painter.h"

// A picture of UIResource/舆图/. It has 96 pixels for a tile, a mountain only 64. Its foot is in the middle,
// 3/8 of a tile above the lower edge. The build renders each picture once more a quarter as large, for the
// mini map.
class LandPicture
{
public:
    LandPicture() = default;
    // Reads the small picture if that is fine enough. May be called by any thread.
    LandPicture(std::string_view name, float pixelsPerTile);
    static bool Exists(std::string_view name);
    // What it covers, in tiles from its foot.
    const stage::Rect& Footprint() const { return footprint; }

    // `place` carries tiles, counted from its foot, to target pixels.
    void Draw(stage::Painter& painter, const stage::Affine& place, stage::Color tint = {}) const
    {
        painter.Draw(picture, place, footprint, tint);
    }

private:
    stage::PicturePtr picture;
    stage::Rect footprint;
};
