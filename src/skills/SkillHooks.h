#pragma once

#include "Routine.h"
#include "config/Names.h"
#include "foundation/Action.h"
#include "model/DamageInfo.h"

#include <functional>
#include <string>
#include <vector>

class Cast;
class GameBattler;
class GameSkill;

// A blow on its way.
struct Blow
{
    GameSkill& currentSkill; // the skill that deals it
    GameBattler& attacker;
    GameBattler& target;
    DamageInfo& damageInfo;

    // The cast that it belongs to; nullptr for what a passive skill deals under its own name.
    Cast* GetCast() const;
};

// What a skill does, to its owner and in battle. Each hook that is set is called, and all but SkillStart take
// the owner's skill first. Most skills have one or two. Formulas.h and PassiveDeeds.h have the usual ones
// ready.
struct SkillHooks
{
    template <class... Values>
    using Hook = std::function<void(GameSkill&, Values...)>;

    // The performance of a cast: a coroutine in the verbs of skills/Cast.h.
    std::function<stage::Routine(Cast&)> SkillStart;
    // What one use of it would do to a target without defence, for the computer player.
    std::function<std::vector<GameDamage>(const GameSkill&, const GameBattler& caster,
                                          const GameBattler& target)>
        GetDamageRate;
    // For what can be taken on the road. False if it had no effect.
    std::function<bool(GameSkill&, GameBattler& target)> UseOutsideBattle;

    // A bonus on one attribute of its owner, worked out whenever the attribute is read.
    struct Bonus
    {
        AttributeType type;
        std::function<float(const GameSkill&, const GameBattler& owner)> value;
    };
    std::vector<Bonus> GetExtraAttr;
    // What "[DES]" in its description stands for.
    std::function<std::string(const GameSkill&)> GetExtraDesString;

    // The battle begins or is about to end; a turn of its owner's side begins or ends.
    Hook<GameBattler&> BattlerStartNotify, BattlerWillEndNotify, RoundStartNotify, RoundEndNotify;
    // Its owner has paid for a cast, of this skill or another, and begins it.
    Hook<GameSkill&, GameBattler&> SkillWillStartNotify;
    // False if its owner, who has just acted, may go on: only to walk, unless the hook clears `acted`.
    std::function<bool(GameSkill&, GameBattler&)> ActionFinishAfterAct;

    // Its owner strikes. These are called in this order. What CriModify gives is added to the chance of a
    // critical hit. Step 1 is for adding damage, step 2 for multiplying all of it.
    std::function<float(const GameSkill&, const Blow&)> CriModify;
    Hook<Blow&> MakeDamageNotifyStep1, MakeDamageNotifyStep2, AfterMakeDamageNotify, KillNotify;
    // One stroke has been dealt to all its targets. Takes the skill that dealt it, its owner and the
    // targets.
    Hook<GameSkill&, GameBattler&, const std::vector<GameBattler*>&> MakeBatchDamageNotify;
    // Its owner is struck.
    Hook<Blow&> WillInjuredNotify, AfterInjuredNotify, BeKilledNotify;
    // GameBattler::ReduceHp has taken HP from its owner, perhaps the last.
    Hook<GameBattler&> HpReduce;
    // A blow is about to hurt somebody, or has killed them. What states such as 中毒 do doesn't count. Both
    // hooks take the owner first, who may have just fallen too.
    Hook<GameBattler&, Blow&> BattlerWillInjuredNotify;
    Hook<GameBattler&, GameBattler&> BattlerDeathNotify;

    // Takes over what is set in `more`. False if it has one of these hooks already; that one stays.
    bool Merge(const SkillHooks& more);
};
