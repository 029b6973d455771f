#pragma once

#include "Painter.h"

namespace stage
{

// Paints on another painter as if through mist, whose alpha is how thick it is. What is solid stays so: a
// faded puppet would let its own limbs shine through.
class MistingPainter final : public Painter
{
public:
    MistingPainter(Painter& target_, Color mist_) : target(target_), mist(mist_) {}

    Vec2 Size() const override { return target.Size(); }
    void Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>& from,
              Color tint) override
    {
        constexpr HueShift white{.value = 0, .invert = true};
        target.Quad(picture, corners, from, tint);
        target.Quad(Pictures::HueShifted(picture, white), corners, from, mist * Color{1, 1, 1, tint.a});
    }
    void PushClip(const Rect& pixels) override { target.PushClip(pixels); }
    void PopClip() override { target.PopClip(); }

private:
    Painter& target;
    Color mist;
};

} // namespace stage
