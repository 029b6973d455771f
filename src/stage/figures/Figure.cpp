#include "Figure.h"

#include "Box.h"
#include "Guarded.h"
#include "MistingPainter.h"
#include "Object.h"
#include "Time.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

// The way from one track's pose into the next takes so many seconds.
constexpr float passage = 0.08f;

void MixInto(Pose& pose, const Pose& before, float share)
{
    for (std::size_t i = 0; i < pose.size(); ++i)
        for (float Joint::* channel : {&Joint::turn, &Joint::x, &Joint::y})
            pose[i].*channel = before[i].*channel + (pose[i].*channel - before[i].*channel) * share;
}

} // namespace

Figure::Figure()
{
    static int figures = 0;
    phase = std::fmod(static_cast<float>(++figures % 1000) * 0.382f, 1.f);
}

void Figure::Dress(const std::string& name_)
{
    name = name_;
    skins.clear();
    Redress();
}

void Figure::DressInTurn(const std::string& name_)
{
    const bool known = name_.empty() || Look::IsKnown(name_);
    Dress(known ? name_ : "");
    name = name_;
    waitsForHisTurn = !known;
}

void Figure::Wear(const std::vector<std::string>& skins_)
{
    skins = skins_;
    Redress();
}

void Figure::Redress()
{
    waitsForHisTurn = false;
    const std::string playing(Track());
    before.clear();
    track = nullptr;
    look = name.empty() ? nullptr : Look::Of(name, skins);
    if (!look)
        return;
    track = look->Find(playing);
    if (!track)
    {
        started = false;
        return Play("idle", true);
    }
    const auto isPast = [&](const Look::Event& event)
    {
        return event.time < time;
    };
    nextEvent = static_cast<std::size_t>(std::count_if(track->events.begin(), track->events.end(), isPast));
}

void Figure::Play(std::string_view wanted, bool loop)
{
    const Look::Track* next = look ? look->Find(wanted) : nullptr;
    if (!next)
    {
        Log::Error("figure \"", name, "\" has no track \"", wanted, "\"");
        return;
    }
    const bool interrupts = started && !over;
    const std::string replaced(Track());
    track = next;
    loops = loop;
    time = sincePlay = 0;
    nextEvent = 0;
    started = over = false;
    ++plays;
    if (!pose.empty())
        std::swap(before, pose);
    pose.clear();
    if (interrupts && Tell({Moment::Interrupted, replaced, {}}))
        Tell({Moment::Ended, replaced, {}});
}

bool Figure::Tell(const Notice& notice)
{
    if (!listener)
        return true;
    const Handle<Figure> self(this);
    const std::shared_ptr<const Look> kept = look;
    const int playing = plays;
    const auto heard = listener;
    Guarded("a notice", name, [&] { heard(notice); });
    return self && plays == playing;
}

void Figure::OnFrame()
{
    if (waitsForHisTurn && Time::TakeTurn())
        Redress();
    Advance(Time::FrameSeconds());
}

void Figure::Advance(float seconds)
{
    sincePlay += seconds;
    if (!track || over || paused)
        return;
    if (!started)
    {
        started = true;
        if (!Tell({Moment::Started, track->name, {}}))
            return;
    }
    float left = seconds * speed;
    while (!over && !paused)
    {
        const bool eventNext = nextEvent < track->events.size();
        const float until = eventNext ? track->events[nextEvent].time : track->motion->seconds;
        if (time + left < until)
        {
            time += left;
            return;
        }
        left -= until - time;
        time = until;
        if (eventNext)
        {
            const Look::Event& event = track->events[nextEvent++];
            if (!Tell({Moment::Event, track->name, event.name, event.value}))
                return;
            continue;
        }
        over = !loops;
        if (loops)
            time = 0;
        nextEvent = 0;
        if (!Tell({Moment::Completed, track->name, {}}))
            return;
        if (over)
            Tell({Moment::Ended, track->name, {}});
    }
}

Rect Figure::Bounds() const
{
    return look ? look->Bounds() : Rect{};
}

Rect Figure::BoundsAfter(std::string_view wanted) const
{
    const Look::Track* last = FindTrack(wanted);
    return last ? look->BoundsAfter(*last) : Bounds();
}

// Stands in the middle of its object's box, on the lower edge, and a step aside where a wing would reach out.
Affine Figure::Fitted() const
{
    const Box* box = Owner().Find<Box>();
    const Rect bounds = Bounds();
    if (!box || bounds.Empty())
        return {};
    const Rect room = box->Local(), whole = look->BoundsWithOrnaments();
    const float scale = std::min(room.width / whole.width, room.height / whole.height);
    const float half = room.width / scale / 2;
    const float middle = std::max(std::min(bounds.Centre().x, whole.x + half), whole.x + whole.width - half);
    return Affine::Move({room.Centre().x, room.y}) * Affine::Scale(scale, scale) *
           Affine::Move({-middle, -bounds.y});
}

// The moment of the track that is shown. Idle figures sway slowly, each with its own `phase`. They change
// their poses only 15 times a second and all at once, so that most frames are like the one before.
float Figure::PoseTime() const
{
    constexpr double step = 1 / 15.;
    if (track->name != "idle")
        return time;
    const double since = std::fmod(Time::Now(), step) * static_cast<double>(speed);
    const float length = track->motion->seconds;
    return std::fmod(std::max(time - static_cast<float>(since), 0.f) + phase * length, length);
}

void Figure::DrawPart(Painter& painter, const Affine& place, std::string_view part)
{
    if (!look || tint.a <= 0)
        return;
    pose = atRest ? look->Rest() : look->Stand();
    if (track)
        track->motion->Apply(PoseTime(), pose);
    if (sincePlay < passage && before.size() == pose.size())
        MixInto(pose, before, sincePlay / passage);
    const Affine at = place * Fitted();
    if (tint.a < 1 && part.empty())
        return merged.Draw(painter, *look, at, pose, tint);
    if (mist.a <= 0)
        return look->Paint(painter, at, pose, tint, part);
    MistingPainter misting(painter, mist);
    look->Paint(misting, at, pose, tint, part);
}

} // namespace stage
