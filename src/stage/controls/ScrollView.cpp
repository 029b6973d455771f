#include "ScrollView.h"

#include "Box.h"
#include "Input.h"
#include "Layout.h"
#include "MoreBeyond.h"
#include "Pointer.h"
#include "Time.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

constexpr float slowing = 4; // a glide keeps exp(-4) of its speed in a second
constexpr float wheelSpeed = 800;

Object& ChildOf(Object& object, const char* name)
{
    Object* child = object.Child(name);
    return child ? *child : object.AddChild(name);
}

} // namespace

void ScrollView::OnMade()
{
    Owner().Get<Box>();
    Object& viewport = Viewport();
    if (viewport.Find<Box>())
        return;
    Box& opening = viewport.Add<Box>();
    opening.clips = true;
    opening.Tie({.least = {0, 0}, .most = {1, 1}});
    Box& content = Content().Get<Box>();
    content.SetPivot({0, 1});
    content.Tie({.least = {0, 1}, .most = {1, 1}});
    Object& beyond = Owner().AddChild("Beyond");
    beyond.Add<Box>().Tie({.least = {0, 0}, .most = {1, 1}});
    beyond.Add<MoreBeyond>();
}

Object& ScrollView::Viewport() const
{
    return ChildOf(Owner(), "Viewport");
}

Object& ScrollView::Content() const
{
    return ChildOf(Viewport(), "Content");
}

Vec2 ScrollView::Overflow() const
{
    const Vec2 whole = Content().Get<Box>().Size(), seen = Viewport().Get<Box>().Size();
    return {across ? std::max(0.f, whole.x - seen.x) : 0, across ? 0 : std::max(0.f, whole.y - seen.y)};
}

Vec2 ScrollView::Position() const
{
    const Vec2 overflow = Overflow();
    return {overflow.x > 0 ? from.x / overflow.x : 0, overflow.y > 0 ? 1 - from.y / overflow.y : 1};
}

void ScrollView::SetPosition(Vec2 to)
{
    Layout::Refresh(Owner());
    const Vec2 overflow = Overflow();
    speed = {};
    ScrollTo({to.x * overflow.x, (1 - to.y) * overflow.y});
}

void ScrollView::ScrollTo(Vec2 to)
{
    const Vec2 overflow = Overflow();
    from = {std::clamp(to.x, 0.f, overflow.x), std::clamp(to.y, 0.f, overflow.y)};
    const Rect opening = Viewport().Get<Box>().Local(), content = Content().Get<Box>().Local();
    Vec3& position = Content().position;
    if (across)
        position.x = opening.x - from.x - content.x;
    else
        position.y = opening.y + opening.height + from.y - (content.y + content.height);
    const Vec2 now = Position();
    if (now != std::exchange(told, now))
        scrolled.Tell(Owner().name, now);
}

bool ScrollView::RushesBy() const
{
    constexpr float readable = 100; // canvas units a second
    return speed.Length() > readable;
}

void ScrollView::OnFrame()
{
    const float seconds = Time::FrameSeconds();
    if (seconds <= 0)
        return;
    if (Pointer::Drags(*this))
        speed = speed + ((from - fromLastFrame) * (1 / seconds) - speed) * std::min(1.f, 10 * seconds);
    else if (Input::ButtonDown(0) && Pointer::IsOver(*this))
        speed = {};
    else if (speed != Vec2{})
    {
        const Vec2 before = from;
        ScrollTo(from + speed * seconds);
        // At an end, or almost still. Not in the frame in which it arrives there: the pointer hasn't seen yet
        // what has come under it.
        const bool rests = from == before || speed.Length() < 10;
        speed = rests ? Vec2{} : speed * std::exp(-slowing * seconds);
    }
    fromLastFrame = from;
}

// A drag along an axis on which nothing moves here may be meant for a view around it.
bool ScrollView::OnDragBegin()
{
    const Vec2 way = Pointer::SincePress(), overflow = Overflow();
    return (std::abs(way.x) > std::abs(way.y) ? overflow.x : overflow.y) > 0;
}

void ScrollView::OnDrag(Vec2 moved)
{
    ScrollTo({from.x - moved.x, from.y + moved.y});
}

bool ScrollView::OnWheel(float steps)
{
    const Vec2 overflow = Overflow();
    if (overflow == Vec2{})
        return false;
    float& glide = overflow.y > 0 ? speed.y : speed.x;
    if (glide * steps > 0)
        glide = 0; // the wheel turns back
    glide -= steps * wheelSpeed;
    return true;
}

} // namespace stage
