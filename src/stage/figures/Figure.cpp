#include "Figure.h"

#include "Box.h"
#include "Log.h"
#include "MistingPainter.h"
#include "Object.h"
#include "Time.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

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
    look = name.empty() ? nullptr : Look::Of(name, skins);
    track = FindTrack(playing);
    if (look && !track)
        Play("idle", true);
}

float Figure::StepsFor(float pace)
{
    constexpr float plain = 0.78f; // the pace of a person's "walk"
    constexpr float quickest = 2.6f;
    return std::min(pace / plain, quickest);
}

void Figure::Play(std::string_view wanted, bool loop, float passage_)
{
    const Look::Track* next = FindTrack(wanted);
    if (!next)
    {
        Log::Error("figure \"", name, "\" has no track \"", wanted, "\"");
        return;
    }
    track = next;
    loops = loop;
    // Whoever is struck while he gets up doesn't spring to his feet.
    passage = std::max(passage_, passage - sincePlay);
    time = sincePlay = 0;
    if (!pose.empty())
        std::swap(before, pose);
    pose.clear();
}

void Figure::OnFrame()
{
    if (waitsForHisTurn && Time::TakeTurn())
        Redress();
    sincePlay += Time::FrameSeconds();
    if (!track || paused)
        return;
    const float length = track->motion->seconds;
    time += Time::FrameSeconds() * speed;
    time = loops ? std::fmod(time, length) : std::min(time, length);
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
