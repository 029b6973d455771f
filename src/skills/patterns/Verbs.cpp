#include "Random.h"
#include "battle/BattleField.h"
#include "battle/BattlerAnimator.h"
#include "foundation/Numbers.h"
#include "foundation/effects/RVAnimation.h"
#include "model/GameBattler.h"
#include "skills/Cast.h"

using stage::Routine;
using stage::Vec3;

float Cast::Value(int number) const
{
    return skill->skillData->valueLists[number - 1].At(skill->level);
}

GameDamage Cast::Part(int number, DamageType type) const
{
    return {Value(number) * attack, type};
}

// Cells and places

static GameBattler* WhoStandsOn(GridPos cell)
{
    const BattleField* field = BattleField::Current();
    return field ? field->GetBattler(cell) : nullptr;
}

GameBattler* Cast::Aimed() const
{
    return WhoStandsOn(aim);
}

Battlers Cast::FoesOn(GridPos cell) const
{
    GameBattler* battler = WhoStandsOn(cell);
    return battler && battler->IsActor() != Caster().IsActor() ? Battlers{battler} : Battlers{};
}

Vec3 Cast::Place(GridPos cell)
{
    return BattleField::GetPosWithTilemapLocation(cell);
}

Vec3 Cast::Centre(GameBattler& battler)
{
    return BattlerAnimator::Of(battler).GetPosition() + battler.templateData->centerOffset;
}

Vec3 Cast::TargetCentre() const
{
    const Battlers all = Targets();
    return all.empty() ? AimPlace() + BattlerCenterOffset : Centre(*all.front());
}

GridPos Cast::Step() const
{
    const GridPos way = aim - from;
    const int length = Truncate(std::sqrt(static_cast<float>(way.x * way.x + way.y * way.y)));
    return length == 0 ? GridPos{} : GridPos{way.x / length, way.y / length};
}

GridPos Cast::Along(int steps, int aside) const
{
    const GridPos step = Step();
    return from + step * steps + (step.x == 0 ? GridPos{aside, 0} : GridPos{0, aside});
}

int Cast::Reach() const
{
    return skill->skillData->castingScope.maxDistance;
}

std::vector<GridPos> Cast::Covered() const
{
    return skill->skillData->GetTargetScope(&Caster(), from, aim, false);
}

bool Cast::FacesLeft() const
{
    return Caster().direction == Direction::Left;
}

// Time

Moment Cast::Wait(float seconds) const
{
    return Moment([this, due = clock + seconds] { return clock >= due; });
}

static Routine After(Moment moment, Action<> action)
{
    co_await moment;
    action();
}

Moment Cast::When(Moment moment, Action<> action)
{
    return Meanwhile(After(std::move(moment), std::move(action)));
}

// Turns that are shorter than a frame share one.
static Routine InTurns(const float* clock, int count, float interval, Action<int> action, float delay)
{
    float due = *clock + delay;
    for (int turn = 1; turn <= count; turn++, due += interval)
    {
        while (*clock < due)
            co_await stage::NextFrame();
        action(turn);
    }
}

Moment Cast::Repeat(int count, float interval, Action<int> action, float delay)
{
    return Meanwhile(InTurns(&clock, count, interval, std::move(action), delay));
}

// The body

BattlerAnimator& Cast::Body() const
{
    return BattlerAnimator::Of(Caster());
}

Moment Cast::Play(std::string_view track, float speed)
{
    Body().Play(track, speed);
    return Reached({});
}

Moment Cast::Cue(int event) const
{
    return Reached(event);
}

Moment Cast::Reached(std::optional<int> event) const
{
    return Moment([body = stage::Handle(Body()), time = Body().TimeOf(event)]
                  { return !body || !body->Showing() || !body->Playing() || body->Played() >= time; });
}

Moment Cast::Finish() const
{
    return Moment([body = stage::Handle(Body())] { return !body || !body->Showing() || !body->Playing(); });
}

void Cast::HoldPose(bool on)
{
    Body().PauseAnimation(on);
    Body().ShowShadow(!on);
}

Moment Cast::Dash(Vec3 to, Flight flight)
{
    return Move(Body().Owner(), to, flight);
}

Moment Cast::Hop(float height, float seconds)
{
    return Move(Body().SkeletonTransfrom(), {},
                {.seconds = seconds, .arc = std::min(height, Body().Headroom())});
}

static Moment Lift(stage::Object& skeleton, float by, float seconds, ParabolaType curve)
{
    Moment lifted = Move(skeleton, skeleton.position, {.seconds = seconds});
    skeleton.Get<RVAnimation>().SetParabolaVector({0, by}, curve);
    return lifted;
}

Moment Cast::Rise(float height, float seconds)
{
    return Lift(Body().SkeletonTransfrom(), std::min(height, Body().Headroom()), seconds, ParabolaType::Rise);
}

Moment Cast::Fall(float seconds)
{
    stage::Object& skeleton = Body().SkeletonTransfrom();
    return Lift(skeleton, -skeleton.position.y, seconds, ParabolaType::Fall);
}

bool Cast::Land()
{
    BattleField* field = BattleField::Current();
    if (!field || !field->PosCanMoveOn(aim))
        return false;
    field->SetBattlerTilemapPos(Caster(), aim);
    return true;
}

// Effects

Effect Cast::Show(const std::string& effect, Vec3 place) const
{
    return Effect(effect, *Body().Owner().Parent(), place);
}

Effect Cast::ShowOn(const std::string& effect, GameBattler& battler) const
{
    return Effect(effect, BattlerAnimator::Of(battler).Owner(), battler.templateData->centerOffset);
}

Effect Cast::ShowOnSelf(const std::string& effect, Vec3 offset) const
{
    return Effect(effect, Body().SkeletonTransfrom(), offset);
}

void Cast::ShowOnTargets(const std::string& effect) const
{
    for (GameBattler* target : Targets())
        ShowOn(effect, *target);
}

Moment Cast::Shoot(const std::string& effect, Vec3 to, Flight flight) const
{
    return Show(effect, Centre(Caster()) + Body().SkeletonTransfrom().position).Fly(to, flight);
}

// Blows

void Cast::Deal(const Damages& parts, BatchRules rules) const
{
    DealTo(Targets(), parts, rules);
}

void Cast::DealTo(const Battlers& struck, const Damages& parts, BatchRules rules) const
{
    if (BattleLasts())
        MakeBatchDamage(Caster(), *skill, struck, parts, rules);
}

void Cast::Afflict(StateIndex state, int count) const
{
    if (count > 0)
        for (GameBattler* target : Targets())
            target->AddState(state, count);
}

void Cast::AfflictByChance(StateIndex state, float chance) const
{
    for (GameBattler* target : Targets())
        if (stage::Random::Float() < chance)
            target->AddState(state);
}
