#include "skills/Cast.h"

#include "Log.h"
#include "Time.h"
#include "battle/BattleField.h"
#include "battle/BattlerAnimator.h"
#include "config/SystemConfig.h"
#include "foundation/effects/RVAnimation.h"
#include "foundation/effects/RVTimer.h"
#include "model/GameBattler.h"

#include <algorithm>
#include <stdexcept>

// The life of a cast. Its verbs are in patterns/Verbs.cpp.

// In seconds. A performance that takes longer waits for something that never comes, and is ended.
static constexpr float patience = 60;

Cast::Cast(GameSkillPtr skill_, GameBattler& caster_, const Battlers& targets_, GridPos aim_, Action<> ended_)
    : skill(std::move(skill_)), from(caster_.currentPos), aim(aim_), caster(caster_),
      targets(targets_.begin(), targets_.end()), ended(std::move(ended_)),
      battle(BattleField::CurrentNumber())
{
}

void Cast::Begin(GameSkillPtr skill, GameBattler& caster, const Battlers& targets, GridPos aim,
                 Action<> ended)
{
    stage::Object& host = RVCommonObject::CommonObject().AddChild(skill->Name());
    Cast& cast = host.Add<Cast>(skill, caster, targets, aim, std::move(ended));
    skill->cast = cast;
    caster.NotifySkills(&SkillHooks::SkillWillStartNotify, *skill, caster);
    cast.attack = static_cast<float>(caster.GetAtk());
    cast.Body().MakeFacePosition(cast.AimPlace());
    if (const auto& perform = skill->skillData->hooks.SkillStart)
        cast.Meanwhile(perform(cast));
    cast.EndIfOver();
}

Cast* Blow::GetCast() const
{
    return currentSkill.cast.Get();
}

GameBattler& Cast::Caster() const
{
    if (!caster)
        throw std::runtime_error("the caster is gone");
    return *caster;
}

Battlers Cast::Targets() const
{
    Battlers present;
    for (const auto& target : targets)
        if (target)
            present.push_back(target.Get());
    return present;
}

Moment Cast::Meanwhile(stage::Routine routine)
{
    const stage::RoutineRun run = Owner().Run(std::move(routine));
    pending.push_back(run);
    return Moment([run] { return !run.Running(); });
}

bool Cast::BattleLasts() const
{
    return battle == BattleField::CurrentNumber() && BattleField::Current() == BattleField::Running();
}

void Cast::OnFrame()
{
    clock += stage::Time::FrameSeconds() * static_cast<float>(SystemConfig::BattleAccelerate());
    if (clock > patience)
        stage::Log::Error("the performance of ", skill->Name(), " doesn't end");
    if (clock > patience || !caster || !BattleLasts())
        End();
}

void Cast::OnLateFrame()
{
    EndIfOver();
}

void Cast::EndIfOver()
{
    if (std::ranges::none_of(pending, &stage::RoutineRun::Running))
        End();
}

void Cast::End()
{
    if (caster && caster->animator)
        PutBack();
    Owner().Destroy();
    if (BattleLasts())
        Run(ended);
}

void Cast::PutBack()
{
    BattlerAnimator& body = Body();
    for (stage::Object* object : {&body.Owner(), &body.SkeletonTransfrom()})
        if (auto* move = object->Find<RVAnimation>())
            move->Enable(false);
    body.SetPosition(Place(caster->currentPos));
    body.SkeletonTransfrom().position = {};
    HoldPose(false);
}
