#include "MergedPuppet.h"

#include "Look.h"
#include "Painter.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

// Paints nothing, but measures the area that would be painted on.
class Measure final : public Painter
{
public:
    Vec2 least{1e6f, 1e6f}, most{-1e6f, -1e6f};

    Vec2 Size() const override { return {}; }
    void Quad(const PicturePtr&, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>&,
              Color) override
    {
        for (const Vec2 corner : corners)
        {
            least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
            most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
        }
    }
    void PushClip(const Rect&) override {}
    void PopClip() override {}
};

} // namespace

bool MergedPuppet::Shows(const Look& look, const Affine& place, const Pose& pose) const
{
    return of == &look && size == place && posed == pose;
}

void MergedPuppet::Draw(Painter& painter, const Look& look, const Affine& place, const Pose& pose, Color tint)
{
    const Vec2 foot{place.tx, place.ty};
    const Affine around{place.a, place.b, place.c, place.d, 0, 0};
    if (!Shows(look, around, pose))
    {
        Measure measure;
        look.Paint(measure, around, pose, {});
        corner = {std::floor(measure.least.x), std::floor(measure.least.y)};
        const Vec2 extent = measure.most - corner;
        const auto paint = [&](Painter& painter)
        {
            look.Paint(painter, Affine::Move(corner * -1) * around, pose, {});
        };
        picture = extent.x > 0 ? Pictures::Painted(static_cast<int>(std::ceil(extent.x)),
                                                   static_cast<int>(std::ceil(extent.y)), paint)
                               : nullptr;
        of = &look;
        size = around;
        posed = pose;
    }
    if (!picture)
        return;
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    const std::array<Vec2, 4> from{{{0, 0}, {width, 0}, {width, height}, {0, height}}};
    std::array<Vec2, 4> to = from;
    for (Vec2& point : to)
        point = point + foot + corner;
    painter.Quad(picture, to, from, tint);
}

} // namespace stage
