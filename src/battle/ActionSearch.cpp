#include "battle/ActionSearch.h"

#include "battle/BattleField.h"
#include "battle/BattlePath.h"
#include "config/names/StateIndex.h"
#include "model/GameBattler.h"

#include <algorithm>
#include <limits>
#include <set>

static constexpr int aimsPerStep = 150;
static constexpr int anyDistance = std::numeric_limits<int>::max();

ActionSearch::ActionSearch(const BattleField& field_, GameBattler& battler_,
                           const std::vector<GridPos>& cells)
    : field(field_), battler(battler_)
{
    if (const GameState* taunt = battler.GetState(StateIndex::嘲讽))
        mocker = taunt->GetCaster();

    const auto opponents = BattleField::GetAliveEmeny(battler);
    for (const GridPos pos : cells)
    {
        Stand& stand = stands.emplace_back(Stand{pos, anyDistance, 0});
        for (const GameBattler* opponent : opponents)
        {
            const int distance = BattleField::GetTilemapDistance(pos, opponent->currentPos);
            stand.minDistance = std::min(stand.minDistance, distance);
            stand.totalDistance += distance;
        }
    }
    SortStands();
}

// Where to stand

// A guard whose attack reaches one step closes in, where there is room. All others keep as far away as their
// attack still reaches.
void ActionSearch::SortStands()
{
    const int reach = battler.GetAttackDistanceMax();
    const bool closesIn = battler.role() == BattlerRole::铁卫 && reach < 2;
    const auto rank = [&](const Stand& stand)
    {
        const auto& [pos, nearest, total] = stand;
        if (closesIn)
            return std::pair(nearest, nearest == 1 ? Crowd(pos) : total);
        return nearest <= reach ? std::pair(-nearest, -total) : std::pair(nearest, total);
    };
    std::ranges::stable_sort(stands, {}, rank);
}

int ActionSearch::Crowd(GridPos pos) const
{
    int crowd = 0;
    for (const GridPos step : BattleField::steps)
        if (const GameBattler* other = field.GetBattler(pos + step); other && other != &battler)
            crowd++;
    return crowd;
}

GridPos ActionSearch::Approach() const
{
    const BattlePath::Path path = BattlePath::FindNearestEnemyPath(battler, field);
    if (path.size() >= 2)
        for (auto cell = path.rbegin(); cell != path.rend(); ++cell)
            if (std::ranges::find(stands, *cell, &Stand::pos) != stands.end())
                return *cell;
    return stands.front().pos;
}

// Where to aim

stage::Routine ActionSearch::Run()
{
    co_await stage::NextFixedStep();
    for (const GameSkillPtr& skill : battler.GetAvailableSkill())
        co_await Search(skill);
}

stage::Routine ActionSearch::Search(GameSkillPtr skill)
{
    const SkillData& kind = *skill->skillData;
    const bool atOpponents = skill->GetTargetType(&battler) == TargetType::Enemy;
    const int effectDistance = atOpponents ? kind.GetMaxEffectDistance(&battler) : anyDistance;
    // For the same aimed cell, only what a line hits depends on where the unit stands.
    const bool aimsOnce = kind.targetScope.type != TargetScopeType::StraightLine;

    damageShares.clear();
    std::set<GridPos> aimedAt;
    std::optional<OptimalAction> best;
    for (const Stand& stand : stands)
    {
        if (stand.minDistance > effectDistance)
            continue;
        for (const GridPos aimed : kind.GetCastingScope(stand.pos, &battler))
        {
            if (aimsOnce && !aimedAt.insert(aimed).second)
                continue;
            OptimalAction action{skill, stand.pos, aimed, TargetsOf(*skill, stand.pos, aimed)};
            if (action.targetList.empty())
                continue;
            if (!best || IsBetter(action, *best))
                best = std::move(action);
            if (++count % aimsPerStep == 0)
                co_await stage::NextFixedStep();
        }
    }
    if (best)
        optimalActionList.push_back(std::move(*best));
}

// Whom the skill hits when the unit has moved to `from`.
std::vector<GameBattler*> ActionSearch::TargetsOf(const GameSkill& skill, GridPos from, GridPos aimed) const
{
    const TargetType whom = skill.GetTargetType(&battler);
    std::vector<GameBattler*> targets;
    for (const GridPos cell : skill.skillData->GetTargetScope(&battler, from, aimed))
    {
        GameBattler* there = cell == from ? &battler : field.GetBattler(cell);
        if (there && (there != &battler || cell == from) && battler.CheckCanEffectBattler(whom, *there))
            targets.push_back(there);
    }
    return targets;
}

static float HealthShare(const OptimalAction& action)
{
    float sum = 0;
    for (const GameBattler* target : action.targetList)
        sum += target->GetHpRate();
    return sum;
}

float ActionSearch::DamageShare(const OptimalAction& action)
{
    float sum = 0;
    for (const GameBattler* target : action.targetList)
    {
        const auto [share, isNew] = damageShares.try_emplace(target);
        if (isNew)
        {
            const float damage = action.skill->EstimateAttackDamage(battler, *target);
            share->second = std::min(damage / static_cast<float>(target->GetHp()), 1.f);
        }
        sum += share->second;
    }
    return sum;
}

bool ActionSearch::IsBetter(const OptimalAction& action, const OptimalAction& best)
{
    const auto hitsMocker = [this](const OptimalAction& candidate)
    {
        return std::ranges::find(candidate.targetList, mocker) != candidate.targetList.end();
    };
    if (hitsMocker(action) != hitsMocker(best))
        return hitsMocker(action);
    if (action.targetList.size() != best.targetList.size())
        return action.targetList.size() > best.targetList.size();
    switch (action.skill->skillData->effectType)
    {
    case SkillEffectType::Attack:
        return DamageShare(action) > DamageShare(best);
    case SkillEffectType::Recover:
        return HealthShare(action) < HealthShare(best);
    case SkillEffectType::Gain:
        break;
    }
    return false;
}
