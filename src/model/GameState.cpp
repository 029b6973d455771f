#include "model/GameState.h"

#include "battle/BattleField.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/StateConfig.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"

#include <algorithm>

GameState::GameState(StateIndex index_) : index(index_), stateObject(StateConfig::getStateData(index_)) {}

void GameState::Loaded()
{
    stateObject = StateConfig::getStateData(index);
}

int GameState::Count() const
{
    int count = 0;
    for (const StateData& stack : stateDatas)
        count += stack.count;
    return count;
}

float GameState::GetExtraAttr(AttributeType type) const
{
    float value = 0;
    const auto add = [&](const std::vector<AttributeEntry>& entries, int count)
    {
        for (const AttributeEntry& entry : entries)
            if (entry.type == type)
                value = AttributeEntry::Addition(value, entry.value * static_cast<float>(count), type);
    };
    for (const StateData& stack : stateDatas)
        add(stack.attributeEntries, stack.count);
    add(stateObject->attributeEntries, Count());
    return value;
}

int GameState::currentDuration() const
{
    int longest = 0;
    for (const StateData& stack : stateDatas)
        longest = std::max(longest, stack.duration);
    return longest;
}

bool GameState::Passes() const
{
    return currentDuration() >= 1 && currentDuration() < StateData::forGood;
}

GameBattler* GameState::GetCaster() const
{
    return stateDatas.empty() ? nullptr : stateDatas.back().caster.Get();
}

void GameState::AddCount(int count, GameBattler* caster, std::vector<AttributeEntry> attributeEntries,
                         std::vector<float> valueList)
{
    StateData added{.count = count,
                    .duration = stateObject->duration,
                    .attributeEntries = std::move(attributeEntries),
                    .caster = caster,
                    .valueList = std::move(valueList)};
    if (stateDatas.empty() || stateObject->overlayType == 1)
        stateDatas.push_back(std::move(added));
    else
    {
        added.count += stateDatas.front().count;
        added.stateStart = stateDatas.front().stateStart;
        stateDatas.front() = std::move(added);
    }
    if (stateObject->maxCount > 0)
        RemoveCount(Count() - stateObject->maxCount);
}

void GameState::RemoveCount(int count)
{
    auto stack = stateDatas.begin();
    for (; count > 0 && stack != stateDatas.end() && stack->count <= count; ++stack)
        count -= stack->count;
    if (count > 0 && stack != stateDatas.end())
        stack->count -= count;
    stateDatas.erase(stateDatas.begin(), stack);
}

std::string GameState::Description() const
{
    std::string text = stateObject->stateDescription;
    if (!stateDatas.empty())
        for (const std::size_t i : {0, 1, 2})
        {
            const float value = stateDatas.front().GetValue(i);
            CommonTools::ReplaceAll(text, "[V" + NumberText(static_cast<int>(i)) + "]", NumberText(value));
            CommonTools::ReplaceAll(text, "[PV" + NumberText(static_cast<int>(i)) + "]",
                                    CommonTools::GetPercentString(value));
        }

    std::vector<AttributeEntry> entries = stateObject->attributeEntries;
    if (!stateDatas.empty())
        entries = AttributeEntry::CombineAttributeList(entries, stateDatas.front().attributeEntries);
    const bool tellsAll = !stateDatas.empty() && text.find("每层[A]") == text.npos;
    std::string list;
    for (AttributeEntry& entry : entries)
    {
        if (tellsAll)
            entry.value = GetExtraAttr(entry.type);
        list +=
            (list.empty() ? "" : "，") + std::string(entry.GetEntryString()) + entry.GetEntryValueString();
    }
    CommonTools::ReplaceAll(text, "[A]", list);
    return text;
}

// The share of a unit's life that one count of fire takes.
static float BurnRate(const GameBattler& battler)
{
    const auto* enemy = dynamic_cast<const GameEnemy*>(&battler);
    if (!enemy || enemy->enemyData().grade == EnemyGrade::Minion)
        return 0.03f;
    return enemy->enemyData().grade == EnemyGrade::BOSS ? 0.01f : 0.02f;
}

// The texts of 灼烧 and 中毒 in states.tsv name the same numbers.
void GameState::OnRoundStart(GameBattler& battler) const
{
    float damage = 0;
    const auto count = static_cast<float>(Count());
    if (index == StateIndex::灼烧)
        damage = BurnRate(battler) * count * static_cast<float>(battler.GetMaxHp()) *
                 std::max(1 - battler.GetBurnDmgReduce(), 0.f);
    else if (index == StateIndex::中毒)
        damage = (1 - battler.GetPoisonDmgReduce()) * (count * 10);
    else
        return;
    battler.ShowDamage(Round(damage), false);
    battler.ReduceHp(Round(damage));
}

// By a value of the first stack. If the stack lacks that value, nothing changes.
static void Multiply(const GameState& state, const std::optional<DamageChange>& change,
                     DamageInfo& damageInfo)
{
    if (change && !state.stateDatas.empty())
        damageInfo.damage *=
            std::max(1 + change->sign * state.stateDatas.front().GetValue(change->position), 0.f);
}

void GameState::MakeDamageNotifyStep2(DamageInfo& damageInfo) const
{
    Multiply(*this, stateObject->damageDealt, damageInfo);
}

void GameState::WillInjuredNotify1(const GameBattler& attacker, DamageInfo& damageInfo) const
{
    const auto* actor = dynamic_cast<const GameActor*>(&attacker);
    if (!stateObject->takenFrom || (actor && actor->sex() == stateObject->takenFrom))
        Multiply(*this, stateObject->damageTaken, damageInfo);
}

void GameState::WillInjuredNotify2(GameBattler& target, DamageInfo& damageInfo) const
{
    if (stateObject->shieldType != ShieldType::InjuryFree || Count() <= 0 || damageInfo.damage <= 0)
        return;
    damageInfo.damage = 0;
    target.ReduceStateCount(index, 1);
}

void GameState::WillInjuredNotify3(GameBattler& target, DamageInfo& damageInfo) const
{
    if (stateObject->shieldType != ShieldType::Normal)
        return;
    const auto points = static_cast<float>(Count());
    if (damageInfo.damage <= points)
    {
        const int absorbed = Truncate(damageInfo.damage);
        damageInfo.damage = 0;
        target.ReduceStateCount(index, absorbed);
    }
    else
    {
        damageInfo.damage -= points;
        target.removeState(index);
    }
}

void GameState::RemoveCallback(GameBattler& battler) const
{
    const BattleField* field = BattleField::Current();
    if (index == StateIndex::狮吼功护盾 && field && !field->battleEnd)
        if (const GameSkillPtr skill = battler.GetSkill(SkillIndex::戒空三))
            battler.AddState(StateIndex::戒空护盾破裂, {{AttributeType::DmgAddition, skill->Value1()}});
    if (battler.animator)
        battler.animator->RemoveOverlay(*this);
}
