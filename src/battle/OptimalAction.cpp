#include "battle/OptimalAction.h"

#include "config/names/StateIndex.h"
#include "foundation/RandomSelectManager.h"
#include "model/GameBattler.h"

#include <algorithm>

namespace
{

// Shares of a unit's life.
constexpr float dying = 0.3f, hurt = 0.5f;

// Only actions of the highest priority are drawn from, and none below 0.
struct Score
{
    int priority = 0;
    int weight = 100;
};

// The last target decides how pressing it is.
Score ScoreHeal(const OptimalAction& action)
{
    Score score;
    for (const GameBattler* target : action.targetList)
    {
        const float life = target->GetHpRate();
        score.priority = life < dying ? 5 : life < hurt ? 1 : -1;
        if (score.priority == 1)
            score.weight += 200;
    }
    return score;
}

Score ScoreAreaSkill(const GameBattler& battler, const OptimalAction& action)
{
    int allRage = 0;
    for (const GameSkillPtr& skill : battler.GetActiveSkill())
        allRage += skill->RP();

    const int crowd = std::min(static_cast<int>(action.targetList.size()), 3) - 1;
    const float life = battler.GetHpRate();
    if (battler.GetRp() >= allRage || life < dying)
        return {crowd + 1, 100 + 10 * allRage};
    if (life < hurt)
        return {crowd, 300};
    return {crowd, action.skill->RP() == 0 ? 200 : 100};
}

// Rage is saved while all is well, and spent when there is plenty or the end is near.
Score ScoreSingleSkill(const GameBattler& battler, int rpCost)
{
    const auto dearness = [rpCost](int dear)
    {
        return rpCost >= dear ? 2 : rpCost >= 1 ? 1 : 0;
    };
    const float life = battler.GetHpRate();
    if (life < dying)
        return {dearness(25)};
    if (life < hurt)
        return {0, 100 + 100 * dearness(21)};
    if (battler.GetRp() > 50)
        return {dearness(21)};
    return {rpCost == 0 ? 1 : 0};
}

Score ScoreOf(const GameBattler& battler, const OptimalAction& action)
{
    const SkillData& kind = *action.skill->skillData;
    if (kind.effectType == SkillEffectType::Recover)
        return ScoreHeal(action);
    if (kind.effectType == SkillEffectType::Gain)
        return {1};
    if (kind.isAttack)
        return {battler.GetStateCount(StateIndex::嘲讽) > 0 ? 10 : 0};
    return kind.IsScopeSkill() ? ScoreAreaSkill(battler, action)
                               : ScoreSingleSkill(battler, action.skill->RP());
}

} // namespace

std::optional<OptimalAction> SelectOptimalAction(const GameBattler& battler,
                                                 const std::vector<OptimalAction>& optimalActionList)
{
    int highest = 0;
    std::vector<RandomSelectItem<const OptimalAction*>> best;
    for (const OptimalAction& action : optimalActionList)
    {
        const Score score = ScoreOf(battler, action);
        if (score.priority > highest)
        {
            highest = score.priority;
            best.clear();
        }
        if (score.priority == highest)
            best.emplace_back(&action, score.weight);
    }
    if (best.empty())
        return std::nullopt;
    return *RandomSelectManager::GetRandomItem(best);
}
