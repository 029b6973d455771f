#include "skills/patterns/Effect.h"

#include "Show.h"
#include "Spectacle.h"
#include "foundation/effects/AnimationCallback.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/RVAnimation.h"

#include <algorithm>
#include <cmath>

using namespace stage;

Moment Move(Object& object, Vec3 to, Flight flight, Action<> arrived)
{
    const bool turned = flight.turned && object.Find<AnimationCallback>();
    const Vec3 arc{0, flight.arc};
    const Handle<RVAnimation> move =
        flight.seconds > 0
            ? RVAnimation::MovePositionWithTime(object, to, flight.seconds, turned, arc, std::move(arrived))
            : RVAnimation::MovePositionWithSpeed(object, to, flight.speed, turned, arc, std::move(arrived));
    return Moment([move] { return !move || !move->Showing(); });
}

static AnimationCallback& ShowSkillEffect(const std::string& name, Object& parent, Vec3 place)
{
    // On a battlefield this is between the squares and those who stand on them.
    constexpr float groundDepth = -1.5f;
    Object& object = parent.AddChild(name);
    object.position = place;
    const auto lot = static_cast<unsigned>(std::lround(place.x * 8 + place.y * 52));
    object.Add<Spectacle>(Show::Named(name).Varied(lot), std::max(groundDepth - object.Depth(), 0.001f));
    return object.Add<AnimationCallback>();
}

Effect::Effect(const std::string& name, Object& parent, Vec3 place)
{
    AnimationCallback& shown = ShowSkillEffect(name, parent, place);
    object = shown.Owner();
    shown.effectCallback = [seen = events](int event)
    {
        seen->push_back(event);
    };
}

Effect Effect::Scaled(float size) const
{
    if (object)
        object->scale = object->scale * size;
    return *this;
}

Effect Effect::Turned(float degrees) const
{
    if (object)
        object->euler.z += degrees;
    return *this;
}

Effect Effect::Mirrored(bool mirrored) const
{
    if (object && mirrored)
        object->scale.x = -object->scale.x;
    return *this;
}

Effect Effect::Sounding(std::string sound, float volume, float speed, float accelerateEffect) const
{
    if (object)
        object->Get<AnimationCallback>().effectCallback = [=, seen = events](int event)
        {
            seen->push_back(event);
            AudioPlayer::PlaySE(sound, volume, speed, accelerateEffect);
        };
    return *this;
}

Moment Effect::Cue(std::optional<int> event) const
{
    return Moment(
        [shown = object, seen = events, event]
        {
            return !shown || !shown->Showing() ||
                   (event ? std::ranges::count(*seen, *event) : !seen->empty());
        });
}

Moment Effect::End() const
{
    return Moment([shown = object] { return !shown || !shown->Showing(); });
}

Moment Effect::Fly(Vec3 to, Flight flight) const
{
    if (!object)
        return End();
    object->Find<Spectacle>()->repeats = true;
    object->Get<AnimationCallback>().endRemove = false;
    return Move(*object, to, flight,
                [shown = object, lingers = flight.lingers]
                {
                    if (!lingers)
                        return shown->Destroy();
                    shown->Find<Spectacle>()->repeats = false;
                    shown->Get<AnimationCallback>().endRemove = true;
                });
}
