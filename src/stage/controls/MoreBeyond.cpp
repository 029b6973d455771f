#include "MoreBeyond.h"

#include "Box.h"
#include "ControlFace.h"
#include "ScrollView.h"

namespace stage
{

void MoreBeyond::Draw(Painter& painter, const Affine& place)
{
    static const ControlFace arrow = ControlFace::Whole("UIResource/框架/箭头");
    constexpr float side = 70;
    const auto& view = *Owner().FindAbove<ScrollView>();
    const Vec2 overflow = view.Overflow(), position = view.Position();
    const Rect box = Owner().Get<Box>().Local();
    const Vec2 middle{box.x + box.width / 2, box.y + box.height / 2};
    // The picture points to the right.
    const auto point = [&](Vec2 at, float angle)
    {
        arrow.Draw(painter, place * Affine::Move(at) * Affine::Turn(angle),
                   {-side / 2, -side / 2, side, side});
    };
    constexpr float least = 1; // canvas units; less hidden content gets no arrow
    if (position.y * overflow.y > least)
        point({middle.x, box.y}, -90);
    if ((1 - position.y) * overflow.y > least)
        point({middle.x, box.y + box.height}, 90);
    if ((1 - position.x) * overflow.x > least)
        point({box.x + box.width, middle.y}, 0);
    if (position.x * overflow.x > least)
        point({box.x, middle.y}, 180);
}

} // namespace stage
