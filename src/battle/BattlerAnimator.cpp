#include "battle/BattlerAnimator.h"

#include "Figure.h"
#include "Log.h"
#include "Show.h"
#include "Time.h"
#include "battle/BattleField.h"
#include "config/SystemConfig.h"
#include "config/names/StateIndex.h"
#include "foundation/effects/RVTimer.h"
#include "model/GameBattler.h"

using namespace stage;

// Seconds that a track lasts where no puppet says otherwise.
static constexpr float usualLength = 0.7f;

static float BattleSpeed()
{
    return static_cast<float>(SystemConfig::BattleAccelerate());
}

BattlerAnimator::BattlerAnimator(GameBattler& battler_) : battler(battler_) {}

BattlerAnimator& BattlerAnimator::Of(GameBattler& battler)
{
    if (!battler.animator)
        RVCommonObject::CommonObject().AddChild(battler.Name()).Add<BattlerAnimator>(battler);
    return *battler.animator;
}

void BattlerAnimator::OnMade()
{
    battler->animator = this;
    skeleton = Owner().AddChild("Skeleton");
    SetPosition(BattleField::GetPosWithTilemapLocation(battler->currentPos));
    SetDirection(battler->direction);
}

Figure& BattlerAnimator::Dress()
{
    // Read now, so that the first blow needn't wait for it.
    stage::Show::All();
    figure = skeleton->Get<Figure>();
    figure->Dress(battler->Look());
    SetIdle();
    return *figure;
}

void BattlerAnimator::OnFrame()
{
    if (!battler)
        return Owner().Destroy();
    if (length > 0 && !isPause)
    {
        played += Time::FrameSeconds() * pace * BattleSpeed();
        if (played >= length)
            SetIdle();
    }
    UpdateFigure();
}

void BattlerAnimator::UpdateFigure()
{
    if (!figure)
        return;
    figure->speed = pace * BattleSpeed();
    figure->paused = isPause;
    figure->tint = color * Color{1, 1, 1, opacity};
}

// Its place

Vec3 BattlerAnimator::GetPosition() const
{
    return Owner().position;
}

void BattlerAnimator::SetPosition(Vec3 position)
{
    Owner().position = position;
}

Object& BattlerAnimator::SkeletonTransfrom() const
{
    return *skeleton;
}

void BattlerAnimator::SetDirection(Direction direction)
{
    if (battler)
        battler->direction = direction;
    if (direction == Direction::Left || direction == Direction::Right)
        skeleton->scale.x = std::copysign(skeleton->scale.x, direction == Direction::Left ? -1.f : 1.f);
}

void BattlerAnimator::MakeFacePosition(Vec2 place)
{
    if (place.x != GetPosition().x)
        SetDirection(place.x > GetPosition().x ? Direction::Right : Direction::Left);
}

void BattlerAnimator::Walk(std::vector<GridPos> path, float speed, Action<> arrived)
{
    walk.Stop();
    walk = Owner().Run(Walking(std::move(path), speed, std::move(arrived)));
}

Routine BattlerAnimator::Walking(std::vector<GridPos> path, float speed, Action<> arrived)
{
    SetIsMoving(true);
    pace = Figure::StepsFor(speed);
    // The distance left over at one cell is walked on towards the next in the same frame.
    float reach = 0;
    for (std::size_t step = 0; step < path.size(); step++)
    {
        const Vec3 goal = BattleField::GetPosWithTilemapLocation(path[step]);
        // Steps to the right and to the left by turns lead straight ahead, so the next one counts, too.
        const GridPos ahead = path[std::min(step + 1, path.size() - 1)];
        MakeFacePosition(BattleField::GetPosWithTilemapLocation(ahead));
        for (float distance; (distance = Vec2(goal - GetPosition()).Length()) > reach;)
        {
            SetPosition(GetPosition() + (goal - GetPosition()) * (reach / distance));
            co_await NextFrame();
            reach = Time::FrameSeconds() * speed * BattleSpeed();
        }
        reach -= Vec2(goal - GetPosition()).Length();
        SetPosition(goal);
    }
    SetIsMoving(false);
    Run(arrived);
}

// Its tracks

void BattlerAnimator::Begin(std::string_view track, float speed)
{
    const Look::Track* own = figure ? figure->FindTrack(track) : nullptr;
    length = own ? std::max(own->motion->seconds, 0.01f) : usualLength;
    played = 0;
    pace = speed;
    moving = false;
    if (figure)
        figure->Play(track);
    UpdateFigure();
}

void BattlerAnimator::Play(std::string_view track, float speed)
{
    Begin(track, speed);
    performing = true;
}

float BattlerAnimator::TimeOf(std::optional<int> event) const
{
    if (const Look::Track* track = figure && performing ? figure->FindTrack(figure->Track()) : nullptr)
    {
        for (const Look::Event& own : track->events)
            if (!event || own.value == *event)
                return own.time;
        Log::Warning("\"", figure->Name(), "\" lacks the event ", event.value_or(0), " in ", track->name);
    }
    return played + (length - played) * 0.4f;
}

void BattlerAnimator::PauseAnimation(bool pause)
{
    isPause = pause;
    UpdateFigure();
}

void BattlerAnimator::SetIsMoving(bool isMoving)
{
    if (isMoving == moving)
        return;
    SetIdle();
    moving = isMoving;
    if (moving && figure)
        figure->Play(figure->HasTrack("run") ? "run" : "walk", true);
}

void BattlerAnimator::SetIdle()
{
    performing = moving = false;
    length = 0;
    pace = 1;
    if (!figure)
        return;
    const bool frozen = battler && battler->GetState(StateIndex::冰冻) && figure->HasTrack("swim");
    if (const std::string_view track = frozen ? "swim" : "idle"; figure->Track() != track)
        figure->Play(track, !frozen);
}

void BattlerAnimator::UpdateIdle()
{
    if (length == 0 && !moving)
        SetIdle();
}

void BattlerAnimator::ShowHurt(Vec2 from)
{
    // Under a hail of hits a flinch that began anew each time would never be seen.
    const bool flinching = played < length / 2;
    const bool fromBehind = (from.x - GetPosition().x) * skeleton->scale.x < 0;
    if (figure && !performing && !moving && !flinching && figure->Track() != "swim")
        Begin(fromBehind ? "stagger" : "hurt", 1);
}

void BattlerAnimator::SetDead(Action<> done)
{
    constexpr int steps = 10;
    SetIdle();
    RVTimer::StartBattleTimer(0.03f, steps,
                              [self = Handle(this), done = std::move(done)](RVTimerData& timer)
                              {
                                  if (self)
                                      self->SetOpacity(1 - static_cast<float>(timer.currentCount) / steps);
                                  if (timer.currentCount == steps)
                                      Run(done);
                              });
}

void BattlerAnimator::SetColor(const Color& color_)
{
    color = color_;
    UpdateFigure();
}

void BattlerAnimator::SetOpacity(float opacity_)
{
    opacity = opacity_;
    UpdateFigure();
}
