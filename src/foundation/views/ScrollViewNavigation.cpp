#include "foundation/views/ScrollViewNavigation.h"

#include "Box.h"
#include "Layout.h"
#include "ScrollView.h"

#include <algorithm>

using namespace stage;

void ScrollViewNavigation::Nevigate(const Box& item)
{
    if (!didInit)
        RebuildLayout(Owner());
    didInit = true;
    ScrollView& view = Owner().Get<ScrollView>();
    const Vec2 off =
        Owner().Place().Inverse().Direction(view.Viewport().Get<Box>().SceneCentre() - item.SceneCentre());
    const Vec2 overflow = view.Overflow();
    // Where all can be seen nothing moves.
    const auto moved = [](float position, float by, float room)
    {
        return room > 0 ? std::clamp(position - by / room, 0.f, 1.f) : position;
    };
    const Vec2 position = view.Position();
    view.SetPosition({moved(position.x, off.x, overflow.x), moved(position.y, off.y, overflow.y)});
}
