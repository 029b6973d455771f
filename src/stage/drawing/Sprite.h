#pragma once

#include "Drawn.h"
#include "Picture.h"

namespace stage
{

// A picture in the world.
class Sprite : public Drawn
{
public:
    Sprite() = default;
    explicit Sprite(PicturePtr picture_) : picture(std::move(picture_)) {}
    explicit Sprite(std::string_view path) : picture(Pictures::Load(path)) {}

    PicturePtr picture;
    Color tint;
    HueShift hueShift;
    bool flipX = false, flipY = false;
    // Picture pixels for one unit of the world.
    float pixelsPerUnit = 100;
    // The picture's point that lies on the object, as shares from the lower left.
    Vec2 pivot{0.5f, 0.5f};

    // What it covers in the object's own coordinates.
    Rect Local() const;
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
