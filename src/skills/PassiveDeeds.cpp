#include "skills/PassiveDeeds.h"

#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "foundation/Numbers.h"

#include <algorithm>
#include <limits>

namespace formulas
{

using At = const Event&;

Deed::Deed(std::function<void(const Event&)> act_) : act(std::move(act_)) {}

void Deed::operator()(GameSkill& skill, GameBattler& owner) const
{
    act({skill, owner});
}

void Deed::operator()(GameSkill& skill, Blow& blow) const
{
    act({skill, blow.attacker, &blow.target, &blow.currentSkill, &blow.damageInfo});
}

void Deed::operator()(GameSkill& skill, GameBattler& owner, GameBattler& fallen) const
{
    act({skill, owner, &fallen});
}

void Deed::operator()(GameSkill& skill, GameSkill& used, GameBattler& owner) const
{
    act({skill, owner, nullptr, &used});
}

void Deed::operator()(GameSkill& skill, GameSkill& used, GameBattler& owner,
                      const std::vector<GameBattler*>&) const
{
    act({skill, owner, nullptr, &used});
}

Deed Deed::Then(Deed next) const
{
    return Deed(
        [first = *this, next](At at)
        {
            first(at);
            next(at);
        });
}

Deed When(Formula condition, Deed deed)
{
    return Either(condition, deed, Deed([](At) {}));
}

Deed Either(Formula condition, Deed then, Deed otherwise)
{
    return Deed([=](At at) { (condition(at) != 0 ? then : otherwise)(at); });
}

Deed ToOther(Deed deed)
{
    return Deed([=](At at) { deed({at.skill, *at.other, &at.subject, at.used, at.hit}); });
}

Deed ToAll(TargetType whom, Formula condition, Deed deed)
{
    return Deed(
        [whom, each = When(HpRate > 0 && condition, deed)](At at)
        {
            BattleField::EachAlive(at.subject, whom,
                                   [&](GameBattler& battler) { each({at.skill, battler, &at.subject}); });
        });
}

// States

static std::vector<AttributeEntry> WorkedOut(const std::vector<Entry>& entries, At at)
{
    std::vector<AttributeEntry> bonuses;
    for (const Entry& entry : entries)
        bonuses.push_back({entry.type, entry.value(at)});
    return bonuses;
}

Deed Gain(State state, std::vector<Entry> entries, Formula count)
{
    return Deed(
        [=](At at)
        {
            if (const int stacks = Truncate(count(at)); stacks > 0)
                at.subject.AddState(state, stacks, WorkedOut(entries, at));
        });
}

Deed GainFor(Formula rounds, State state, std::vector<Entry> entries)
{
    return Gain(state, entries)
        .Then(Deed([=](At at) { at.subject.SetStateDuration(state, Truncate(rounds(at))); }));
}

Deed Mark(State state, Formula value)
{
    return Deed([=](At at) { at.subject.AddState(state, 1, nullptr, {}, {value(at)}); });
}

Deed Inflict(State state, Formula count)
{
    return ToOther(Gain(state, {}, Other(count)));
}

Deed Lose(State state)
{
    return When(Stacks(state), Deed([=](At at) { at.subject.removeState(state); }));
}

Deed Lose(State state, Formula count)
{
    return Deed([=](At at) { at.subject.ReduceStateCount(state, Truncate(count(at))); });
}

Deed Aura(State state, Formula scope, TargetType whom, std::vector<Entry> entries)
{
    scope = scope + Learned(SkillIndex::神光甲, V2);
    for (Entry& entry : entries)
        entry.value = entry.value * (1 + Learned(SkillIndex::神光甲));
    return Deed([=](At at) { at.subject.AddHalo(state, Truncate(scope(at)), whom, WorkedOut(entries, at)); });
}

// Life, rage and memory

Deed Heal(Formula amount)
{
    return Deed([=](At at) { MakeHpRecover(at.subject, at.subject, amount(at)); });
}

Deed GainRage(Formula amount)
{
    return Deed([=](At at) { at.subject.RecoverRp(Truncate(amount(at))); });
}

Deed Remember(Formula value)
{
    return Deed([=](At at) { at.skill.tempValue = value(at); });
}

const Deed Spend([](At at) { at.skill.currentCD = std::max(at.skill.currentCD, 1); });
const Deed SpendForGood([](At at) { at.skill.currentCD = std::numeric_limits<int>::max(); });

SkillHooks::Hook<Blow&> InTurn(SkillHooks::Hook<Blow&> first, SkillHooks::Hook<Blow&> second)
{
    return [=](GameSkill& skill, Blow& blow)
    {
        first(skill, blow);
        second(skill, blow);
    };
}

SkillHooks OnceARound(SkillHooks::Hook<Blow&> step, Formula condition)
{
    const auto ifDue = [step, due = Ready && condition](GameSkill& skill, Blow& blow)
    {
        if (due(skill, blow) != 0)
            step(skill, blow);
    };
    return {.MakeDamageNotifyStep1 = ifDue, .MakeBatchDamageNotify = When(condition, Spend)};
}

std::vector<GameBattler*> FoesAround(const GameBattler& owner, GridPos centre, int reach)
{
    std::vector<GameBattler*> foes = BattleField::GetAliveEmeny(owner);
    std::erase_if(foes, [&](const GameBattler* foe)
                  { return BattleField::GetTilemapAroundDistance(foe->currentPos, centre) > reach; });
    return foes;
}

} // namespace formulas
