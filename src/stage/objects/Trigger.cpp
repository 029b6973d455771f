#include "Trigger.h"

#include "Object.h"
#include "Time.h"

#include <algorithm>
#include <utility>

namespace stage
{

static std::vector<Handle<Trigger>> showing;

void Trigger::OnShown()
{
    earlier = latest = std::nullopt;
    touching.clear();
    showing.emplace_back(this);
}

void Trigger::OnHidden()
{
    std::erase_if(showing, [this](const Handle<Trigger>& one) { return !one || one.Get() == this; });
}

void Trigger::OnLateFrame()
{
    earlier = std::exchange(latest, Vec2(Owner().ScenePosition()));
    latestFrame = Time::Frames();
    if (!onContact)
        return;
    const auto touched = std::exchange(touching, {});
    for (const Handle<Trigger>& other : std::vector(showing))
    {
        if (!other || other.Get() == this || !other->Showing() || !Meets(*other))
            continue;
        touching.push_back(other);
        if (std::ranges::find(touched, other.Get(), &Handle<Trigger>::Get) == touched.end())
            onContact(*other);
        if (!Alive() || !Showing())
            return;
    }
}

Vec2 Trigger::Before() const
{
    return (latestFrame == Time::Frames() ? earlier : latest).value_or(Owner().ScenePosition());
}

bool Trigger::Meets(const Trigger& other) const
{
    // Seen from the other one, which then stands still.
    const Vec2 from = Before() - other.Before();
    const Vec2 way = Vec2(Owner().ScenePosition() - other.Owner().ScenePosition()) - from;
    const float squared = way.x * way.x + way.y * way.y;
    const float nearest =
        squared > 0 ? std::clamp(-(from.x * way.x + from.y * way.y) / squared, 0.f, 1.f) : 0;
    return (from + way * nearest).Length() <= radius + other.radius;
}

} // namespace stage
