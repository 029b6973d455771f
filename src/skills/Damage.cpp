#include "skills/Damage.h"

#include "Random.h"
#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "foundation/Numbers.h"
#include "model/GameBattler.h"

#include <algorithm>
#include <cmath>

// The formula

using Points = int (IGetAttribute::*)() const;
using Share = float (IGetAttribute::*)() const;

// A row for each role of the attacker, a column for each of the target, in the order of BattlerRole.
static constexpr float roleDamageCoefficient[5][5] = {
    {1, 1, 0.9f, 1.1f, 1},            // 侠客
    {0.9f, 1, 0.9f, 1.3f, 1.1f},      // 刺客
    {0.9f, 1, 0.9f, 1, 0.9f},         // 铁卫
    {1.15f, 1.1f, 0.9f, 1.15f, 1.1f}, // 游侠
    {1, 1, 1.1f, 1.1f, 1},            // 术士
};

float AgainstDefence(float damage, float attack, float defence)
{
    if (attack <= 0)
        return 0;
    return 600 / (defence + 600) * damage * std::max(1 + defence * -0.15f / attack, 0.f);
}

static float AgainstDefence(float damage, const GameBattler& attacker, const GameBattler& target)
{
    const float left = (1 - attacker.GetIgnoreDefPercent()) * static_cast<float>(target.GetDef()) -
                       static_cast<float>(attacker.GetIgnoreDefBase());
    return AgainstDefence(damage, static_cast<float>(attacker.GetAtk()), std::trunc(std::max(left, 0.f)));
}

static float ElementFactor(DamageType element, const GameBattler& attacker, const GameBattler& target)
{
    static constexpr std::pair<Points, Points> points[] = {
        {&IGetAttribute::GetWindStrengthen, &IGetAttribute::GetWindResist},
        {&IGetAttribute::GetFireStrengthen, &IGetAttribute::GetFireResist},
        {&IGetAttribute::GetThunderStrengthen, &IGetAttribute::GetThunderResist},
        {&IGetAttribute::GetIceStrengthen, &IGetAttribute::GetIceResist},
        {&IGetAttribute::GetWaterStrengthen, &IGetAttribute::GetWaterResist},
    };
    const auto [strengthen, resist] = points[static_cast<int>(element) - static_cast<int>(DamageType::Wind)];
    const std::int64_t difference = std::int64_t{(attacker.*strengthen)()} - (target.*resist)();
    return std::max(static_cast<float>(difference) / 100 + 1, 0.f);
}

static float ByRole(float damage, const GameBattler& attacker, const GameBattler& target)
{
    static constexpr std::pair<Share, Share> shares[] = {
        {&IGetAttribute::GetRoleDmgWarrior, &IGetAttribute::GetRoleDmgReduceWarrior},
        {&IGetAttribute::GetRoleDmgAssassin, &IGetAttribute::GetRoleDmgReduceAssassin},
        {&IGetAttribute::GetRoleDmgTank, &IGetAttribute::GetRoleDmgReduceTank},
        {&IGetAttribute::GetRoleDmgShooter, &IGetAttribute::GetRoleDmgReduceShooter},
        {&IGetAttribute::GetRoleDmgMagician, &IGetAttribute::GetRoleDmgReduceMagician},
    };
    const auto role = static_cast<std::size_t>(target.role());
    const auto [addition, reduce] = shares[role];
    float coefficient = roleDamageCoefficient[static_cast<std::size_t>(attacker.role())][role];
    if (coefficient < 1 && attacker.GetSkill(SkillIndex::百战金甲))
        coefficient = 1;
    if (coefficient > 1 && target.GetSkill(SkillIndex::青冥宝甲))
        coefficient = 1;
    return (1 + (attacker.*addition)()) * (1 - (target.*reduce)()) * damage * coefficient;
}

int CalculateFinalDamage(float damage, DamageType damageType, const GameBattler& attacker,
                         const GameBattler& target)
{
    if (damageType == DamageType::Poison)
        damage = (1 + attacker.GetPoisonDmgAddition()) * damage * (1 - target.GetPoisonDmgReduce());
    else if (damageType != DamageType::Real)
    {
        damage = AgainstDefence(damage, attacker, target);
        damage *= damageType == DamageType::Physics
                      ? (1 + attacker.GetPhyDmgAddition()) * (1 - target.GetPhyDmgReduce())
                      : (1 + attacker.GetMagDmgAddition()) * (1 - target.GetMagDmgReduce());
        if (damageType >= DamageType::Wind)
            damage *= ElementFactor(damageType, attacker, target);
    }
    damage *= (1 + attacker.GetDmgAddition()) * (1 - target.GetDmgReduce());
    return Truncate(std::max(ByRole(damage, attacker, target), 0.f));
}

int CalculateFinalDamage(float damage, DamageType damageType, bool isCritical, const GameBattler& attacker,
                         const GameBattler& target)
{
    return CalculateFinalDamage(isCritical ? damage * attacker.GetCriDmg() : damage, damageType, attacker,
                                target);
}

float CalculateFinalDamage(const std::vector<GameDamage>& damageList, const GameBattler& attacker,
                           const GameBattler& target)
{
    float sum = 0;
    for (const GameDamage& part : damageList)
        sum += static_cast<float>(CalculateFinalDamage(part.value, part.type, attacker, target));
    return sum;
}

// The way of a blow

// Skips states that an earlier state's notice has removed.
template <class Notice>
static void NotifyStates(const GameBattler& battler, Notice notice)
{
    const auto states = battler.stateList;
    for (const auto& state : states)
        if (std::ranges::find(battler.stateList, state) != battler.stateList.end())
            notice(*state);
}

// Calls a hook of every unit on the field, with that unit before the other values.
template <class Hook, class... Values>
static void NotifyEverybody(Hook SkillHooks::* hook, Values&... values)
{
    if (const BattleField* field = BattleField::Current())
        for (GameBattler* battler : field->aliveBattlerList())
            battler->NotifySkills(hook, *battler, values...);
}

static bool CheckCri(const Blow& blow)
{
    float rate = blow.attacker.GetCri();
    blow.attacker.EachSkill(
        [&](const GameSkillPtr& skill)
        {
            if (const auto& modify = skill->skillData->hooks.CriModify)
                rate += modify(*skill, blow);
        });
    return stage::Random::Float(0, 0.9999999f) < rate;
}

static void Strike(Blow& blow)
{
    auto& [skill, attacker, target, damageInfo] = blow;
    attacker.NotifySkills(&SkillHooks::MakeDamageNotifyStep1, blow);
    attacker.NotifySkills(&SkillHooks::MakeDamageNotifyStep2, blow);
    NotifyStates(attacker, [&](const GameState& state) { state.MakeDamageNotifyStep2(damageInfo); });

    const SkillData& kind = *skill.skillData;
    if (kind.AtkDmgAdditionEnable())
        damageInfo.damage *= 1 + attacker.GetAtkDmgAddition();
    if (kind.SkillDmgAdditionEnable())
        damageInfo.damage *= 1 + attacker.GetSkillDmgAddition();
    if (kind.isAttack)
        damageInfo.damage *= 1 - target.GetAtkDmgReduce();
    else if (kind.isActive)
        damageInfo.damage *= 1 - target.GetSkillDmgReduce();
}

// After the target's skills and block a hit is at least 1. Its states and its friends can still lower it.
static void Meet(Blow& blow)
{
    auto& [skill, attacker, target, damageInfo] = blow;
    target.NotifySkills(&SkillHooks::WillInjuredNotify, blow);
    if (!damageInfo.ignoreDmgBlock)
        damageInfo.damage -= static_cast<float>(target.GetDamageBlock());
    damageInfo.damage = std::max(damageInfo.damage, 1.f);
    NotifyStates(target, [&](const GameState& state) { state.WillInjuredNotify1(attacker, damageInfo); });
    NotifyStates(target, [&](const GameState& state) { state.WillInjuredNotify2(target, damageInfo); });
    NotifyStates(target, [&](const GameState& state) { state.WillInjuredNotify3(target, damageInfo); });
    NotifyEverybody(&SkillHooks::BattlerWillInjuredNotify, blow);
}

static void Land(const Blow& blow)
{
    const int damage = Truncate(blow.damageInfo.damage);
    blow.target.ShowDamage(damage, blow.damageInfo.isCritical);
    blow.target.ReduceHp(damage);
    blow.attacker.combatStatistics.damage += damage;
    blow.target.combatStatistics.hurt += damage;
}

static void Kill(Blow& blow)
{
    blow.target.combatStatistics.deaths++;
    blow.attacker.combatStatistics.killList.emplace_back(blow.target);
    blow.target.NotifySkills(&SkillHooks::BeKilledNotify, blow);
    blow.attacker.NotifySkills(&SkillHooks::KillNotify, blow);
    NotifyEverybody(&SkillHooks::BattlerDeathNotify, blow.target);
}

void MakeDamage(GameBattler& caster, GameBattler& target, DamageInfo& damageInfo, GameSkill& currentSkill)
{
    const bool alive = target.IsAlive();
    const int deaths = target.combatStatistics.deaths;
    Blow blow{currentSkill, caster, target, damageInfo};
    Strike(blow);
    Meet(blow);
    Land(blow);
    caster.NotifySkills(&SkillHooks::AfterMakeDamageNotify, blow);
    target.NotifySkills(&SkillHooks::AfterInjuredNotify, blow);
    // Another blow that this one has set off may have killed the target already.
    if (alive && target.IsDead() && target.combatStatistics.deaths == deaths)
        Kill(blow);
}

void MakeBatchDamage(GameBattler& attacker, GameSkill& skill, std::vector<GameBattler*> targetList,
                     const std::vector<GameDamage>& damageList, BatchRules rules)
{
    for (GameBattler* target : targetList)
    {
        if (target->animator)
            target->animator->ShowHurt(BattlerAnimator::Of(attacker).GetPosition());
        DamageInfo hit{.damage = CalculateFinalDamage(damageList, attacker, *target),
                       .triggerEffect = rules.triggerEffect,
                       .ignoreDmgBlock = rules.ignoreDmgBlock};
        if (rules.canCri && CheckCri({skill, attacker, *target, hit}))
        {
            hit.isCritical = true;
            hit.damage *= attacker.GetCriDmg();
        }
        MakeDamage(attacker, *target, hit, skill);
        target->RecoverDamageRp(hit);
    }
    if (!targetList.empty())
        attacker.NotifySkills(&SkillHooks::MakeBatchDamageNotify, skill, attacker, targetList);
}

// Remedies

int Recovered(const GameBattler& target, float value)
{
    return Truncate(std::floor((1 + target.GetRecoverAddition()) * value));
}

void MakeHpRecover(GameBattler& caster, GameBattler& target, float value)
{
    if (target.IsAlive())
        MakeHpRecoverIgnoreDeath(caster, target, value);
}

void MakeHpRecoverIgnoreDeath(GameBattler& caster, GameBattler& target, float value)
{
    const int recovered = Recovered(target, value);
    target.ShowRecoverHp(recovered);
    target.RecoverHp(recovered);
    caster.combatStatistics.treat += recovered;
}

void MakeMpRecover(GameBattler& target, float value)
{
    const int recovered = Recovered(target, value);
    target.ShowRecoverMp(recovered);
    target.RecoverMp(recovered);
}
