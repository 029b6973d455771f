#pragma once

#include "Painter.h"

namespace stage
{

// Paints on another painter, all of it tinted.
class TintingPainter final : public Painter
{
public:
    TintingPainter(Painter& target_, Color tint_) : target(target_), tint(tint_) {}

    Vec2 Size() const override { return target.Size(); }
    void Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>& from,
              Color own) override
    {
        target.Quad(picture, corners, from, own * tint);
    }
    void PushClip(const Rect& pixels) override { target.PushClip(pixels); }
    void PopClip() override { target.PopClip(); }

private:
    Painter& target;
    Color tint;
};

} // namespace stage
