#include "HueShiftingPainter.h"

#include "Picture.h"

namespace stage
{

void HueShiftingPainter::Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners,
                              const std::array<Vec2, 4>& from, Color tint)
{
    // Letters and fills are white and take their colour from the tint.
    if (picture->White())
        target.Quad(picture, corners, from, shift(tint));
    else
        target.Quad(Pictures::HueShifted(picture, shift), corners, from, tint);
}

} // namespace stage
