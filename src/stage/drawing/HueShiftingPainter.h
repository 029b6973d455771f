#pragma once

#include "Painter.h"

namespace stage
{

// Paints on another painter in changed colours.
class HueShiftingPainter final : public Painter
{
public:
    HueShiftingPainter(Painter& target_, const HueShift& shift_) : target(target_), shift(shift_) {}

    Vec2 Size() const override { return target.Size(); }
    void Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>& from,
              Color tint) override;
    void PushClip(const Rect& pixels) override { target.PushClip(pixels); }
    void PopClip() override { target.PopClip(); }

private:
    Painter& target;
    HueShift shift;
};

} // namespace stage
