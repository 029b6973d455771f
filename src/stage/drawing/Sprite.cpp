#include "Sprite.h"

#include "Painter.h"

namespace stage
{

Rect Sprite::Local() const
{
    if (!picture)
        return {};
    const float width = static_cast<float>(picture->Width()) / pixelsPerUnit;
    const float height = static_cast<float>(picture->Height()) / pixelsPerUnit;
    return {-pivot.x * width, -pivot.y * height, width, height};
}

void Sprite::Draw(Painter& painter, const Affine& place)
{
    if (!picture)
        return;
    const Affine flip = Affine::Scale(flipX ? -1.f : 1.f, flipY ? -1.f : 1.f);
    painter.Draw(Pictures::HueShifted(picture, hueShift), place * flip, Local(), tint);
}

} // namespace stage
