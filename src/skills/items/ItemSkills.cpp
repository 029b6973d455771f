#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "foundation/Numbers.h"
#include "model/Refuse.h"
#include "skills/Families.h"
#include "skills/patterns/Patterns.h"

#include <algorithm>
#include <cmath>

// Medicines and talismans, in battle and on the road.

using enum AttributeType;

// What an item does to somebody.
using Remedy = void (*)(const GameSkill& item, GameBattler& user, GameBattler& target);

static stage::Routine Apply(Cast& cast, stage::Handle<GameBattler> target, const char* effect, Remedy remedy)
{
    const Effect glow = cast.ShowOn(effect, *target);
    co_await glow.Cue();
    if (target)
        remedy(*cast.skill, cast.Caster(), *target);
    co_await glow.End();
}

static stage::Routine UseItem(Cast& cast, const char* effect, Remedy remedy)
{
    co_await cast.Play("prop");
    AudioPlayer::PlaySE("治疗1");
    for (GameBattler* target : cast.Targets())
        cast.Meanwhile(Apply(cast, target, effect, remedy));
}

static SkillHooks Item(const char* effect, Remedy remedy,
                       bool (*onTheRoad)(GameSkill&, GameBattler&) = nullptr)
{
    return {.SkillStart = [=](Cast& cast) { return UseItem(cast, effect, remedy); },
            .UseOutsideBattle = onTheRoad};
}

// Potions

// Each count of tolerance takes a tenth away, as the text of 耐药性 in states.tsv says.
static float Life(const GameSkill& item, const GameBattler& target)
{
    const GameSkillPtr robe = target.GetSkill(SkillIndex::素问袍);
    const float loss = (1 - (robe ? robe->Value2() : 0)) * 0.1f;
    const auto tolerance = static_cast<float>(target.GetStateCount(StateIndex::耐药性));
    return (item.Value1() + item.Value2() * target.GetMaxHp()) * std::max(1 - loss * tolerance, 0.f);
}

static float Spirit(const GameSkill& item, const GameBattler& target)
{
    return item.Value1() + item.Value2() * target.GetMaxMp();
}

// All that was drunk wears off together, some rounds after the last dose.
static void Accustom(GameBattler& drinker, int doses)
{
    drinker.AddState(StateIndex::耐药性, doses);
    if (GameState* tolerance = drinker.GetState(StateIndex::耐药性))
        for (StateData& dose : tolerance->stateDatas)
            dose.duration = std::max(dose.duration, tolerance->duration());
}

static void Heal(const GameSkill& item, GameBattler& user, GameBattler& target)
{
    MakeHpRecover(user, target, Life(item, target));
    Accustom(target, Truncate(item.Value3()));
}

static void Refresh(const GameSkill& item, GameBattler&, GameBattler& target)
{
    MakeMpRecover(target, Spirit(item, target));
}

static bool HealOnTheRoad(GameSkill& item, GameBattler& target)
{
    if (target.GetHp() >= target.GetMaxHp())
        return Refuse("当前角色生命值已满，无法使用！");
    target.RecoverHp(Recovered(target, Life(item, target)));
    return true;
}

static bool RefreshOnTheRoad(GameSkill& item, GameBattler& target)
{
    if (target.GetMp() >= target.GetMaxMp())
        return Refuse("当前角色灵力值已满，无法使用！");
    target.RecoverMp(Recovered(target, Spirit(item, target)));
    return true;
}

// Cures

static void Detoxify(const GameSkill&, GameBattler&, GameBattler& target)
{
    target.removeState(StateIndex::中毒);
}

static void WardOffPoison(const GameSkill& item, GameBattler& user, GameBattler& target)
{
    Detoxify(item, user, target);
    target.AddState(StateIndex::免疫毒);
}

static void SweetDew(const GameSkill& item, GameBattler& user, GameBattler& target)
{
    Detoxify(item, user, target);
    target.AddState(StateIndex::甘露祛毒丸, {{FireResist, item.Value1()}, {PoisonDmgReduce, item.Value2()}});
}

static void ClearTheMind(const GameSkill&, GameBattler&, GameBattler& target)
{
    std::vector<StateIndex> banes{StateIndex::中毒};
    for (const auto& state : target.stateList)
        if (const StateObject& kind = *state->stateObject;
            !kind.canMove || !kind.canAct || !kind.controllable)
            banes.push_back(state->index);
    target.removeStates(banes);
}

// Talismans

// One takes the place of the other.
static void Paste(GameBattler& target, StateIndex talisman, std::vector<AttributeEntry> gifts)
{
    target.removeStates({StateIndex::神力符, StateIndex::神御符});
    target.AddState(talisman, std::move(gifts));
}

static void Might(const GameSkill& item, GameBattler&, GameBattler& target)
{
    Paste(target, StateIndex::神力符, {{AtkExtra, item.Value1()}, {AtkAddition, item.Value2()}});
}

static void Guard(const GameSkill& item, GameBattler&, GameBattler& target)
{
    Paste(target, StateIndex::神御符, {{DefExtra, item.Value1()}, {DefAddition, item.Value2()}});
}

static void Elements(const GameSkill& item, GameBattler&, GameBattler& target)
{
    std::vector<AttributeEntry> gifts;
    for (const AttributeType element : {WindResist, FireResist, ThunderResist, IceResist, WaterResist})
        gifts.push_back({element, item.Value1()});
    Paste(target, StateIndex::神御符, gifts);
}

static void Wrath(const GameSkill& item, GameBattler&, GameBattler& target)
{
    target.RecoverRp(Truncate(item.Value1()));
}

SkillFamily ItemSkills()
{
    using enum SkillIndex;
    SkillFamily items{
        {驱毒丸, Item("药品道具/恢复5", Detoxify)},     {御毒丹, Item("药品道具/恢复5", WardOffPoison)},
        {甘露祛毒丸, Item("药品道具/恢复5", SweetDew)}, {净神花露, Item("药品道具/恢复5", ClearTheMind)},
        {神怒符, Item("药品道具/恢复8", Wrath)},        {五灵符, Item("药品道具/恢复6", Elements)},
    };
    for (const SkillIndex potion : {回血低级1, 回血低级2, 回血低级3, 回血低级4, 回血低级5, 回血高级1,
                                    回血高级2, 回血高级3, 回血高级4, 回血高级5})
        items.emplace_back(potion, Item("药品道具/恢复1", Heal, HealOnTheRoad));
    for (const SkillIndex potion : {回蓝1, 回蓝2, 回蓝3, 回蓝4, 回蓝5})
        items.emplace_back(potion, Item("药品道具/回蓝2", Refresh, RefreshOnTheRoad));
    for (const SkillIndex talisman : {神力符1, 神力符2, 神力符3, 神力符4, 神力符5})
        items.emplace_back(talisman, Item("药品道具/恢复8", Might));
    for (const SkillIndex talisman : {神御符1, 神御符2, 神御符3, 神御符4, 神御符5})
        items.emplace_back(talisman, Item("药品道具/恢复6", Guard));
    return items;
}
