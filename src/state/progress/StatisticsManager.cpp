#include "state/progress/StatisticsManager.h"

#include "config/names/GameTaskType.h"
#include "config/registries/CharacterConfig.h"
#include "foundation/Numbers.h"
#include "state/GamePartyData.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"
#include "state/progress/StatisticsData.h"
#include "tasks/GameTask.h"

namespace
{

float Ratio(std::int64_t part, std::int64_t whole)
{
    return static_cast<float>(part) / static_cast<float>(std::max<std::int64_t>(whole, 1));
}

// Rises with the count from 0 towards `most`, and is half of it at `half`.
int Rising(float most, std::int64_t count, std::int64_t half)
{
    return Round(Ratio(count, count + half) * most);
}

// `most` while `spent` is within the allowance; half of it at twice the allowance.
int Falling(float most, float spent, float allowance)
{
    const float excess = std::max(spent - allowance, 0.f);
    return Round((1 - excess / (excess + allowance)) * most);
}

bool IsCompanion(CharacterIndex index)
{
    return static_cast<int>(index) >= 0 && static_cast<int>(index) < 100;
}

} // namespace

int StatisticsManager::GetBasePoint()
{
    return 12000;
}

int StatisticsManager::GetBattlePoint()
{
    const StatisticsData& run = GameParty::StatisticsData();
    const std::int64_t kills = run.totalKill + run.eliteKilll + 4 * run.bossKill + 2 * run.mutantKilll;
    return Rising(1500, kills, 10000) + Rising(1000, run.victoryCount, 1000) +
           Round(Ratio(run.victoryCount, run.battleCount) * 200) +
           Round(std::min(Ratio(run.victoryCount, run.staminaCost), 1.f) * 300);
}

int StatisticsManager::GetPresAndTaskPoint()
{
    const StatisticsData& run = GameParty::StatisticsData();
    const std::int64_t tasks = run.taskTotalCount + run.taskCount1 + 2 * run.taskCount2 + 4 * run.taskCount3;
    return Rising(600, GameParty::TotalPrestige(), 50000) + 20 * GameParty::PrestigeLevel() + 480 +
           25 * CountCompletedTasks(GameTaskType::Side) + Rising(1200, tasks, 500);
}

int StatisticsManager::GetRelationshipPoint()
{
    const auto [companions, others] = CountRelationships();
    int points = 0;
    for (int level = 1; level < std::ssize(companions); level++)
    {
        const auto at = static_cast<std::size_t>(level);
        points += companions[at] * 12 * level + others[at] * 4 * std::min(level, 3);
    }
    return points;
}

int StatisticsManager::GetEfficiencyPoint()
{
    const StatisticsData& run = GameParty::StatisticsData();
    const int days = GameParty::Time() / GameParty::stepPerDay;
    return Falling(600, static_cast<float>(GameParty::partyData->gameDuration), 20 * 3600) +
           Falling(600, static_cast<float>(days), 360) + Rising(600, run.SPCompleteCount, 500) +
           Falling(600, Ratio(run.staminaCost, run.SPRewardCount), 8);
}

int StatisticsManager::GetMapExlorePoint()
{
    const StatisticsData& run = GameParty::StatisticsData();
    return Rising(300, run.refreshEventCount, 400) +
           Truncate(std::min(static_cast<float>(5 * run.fixEventCount), 1000.f)) +
           Rising(2000, run.randomEventCount, 2000);
}

float StatisticsManager::GetDiffcultRate()
{
    switch (const int level = GameParty::partyData->level)
    {
    case 1:
        return 1.3f;
    case 2:
        return 1.6f;
    case 3:
        return 2;
    default:
        return static_cast<float>(level) * 0.2f + 1.4f;
    }
}

SettlementData StatisticsManager::GetSettlementData()
{
    SettlementData run{.userId = GameParty::partyData->userId,
                       .baseScore = GetBasePoint(),
                       .battleScore = GetBattlePoint(),
                       .taskScore = GetPresAndTaskPoint(),
                       .relationshipScore = GetRelationshipPoint(),
                       .efficiencyScore = GetEfficiencyPoint(),
                       .exploreScore = GetMapExlorePoint(),
                       .level = GameParty::partyData->level};
    const int sum = run.baseScore + run.battleScore + run.taskScore + run.relationshipScore +
                    run.efficiencyScore + run.exploreScore;
    run.totalScore = Round(static_cast<float>(sum) * GetDiffcultRate());
    return run;
}

StatisticsManager::Relationships StatisticsManager::CountRelationships()
{
    Relationships counted;
    for (const auto& [index, person] : CharacterConfig::GetInstance().characterDic)
    {
        const bool companion = IsCompanion(index);
        const int level =
            GameCharacter::GetRelationshipLevel(companion ? person->favorability : person->favorabilityMax);
        (companion ? counted.companions : counted.others)[static_cast<std::size_t>(level)]++;
    }
    return counted;
}

int StatisticsManager::CountCompletedTasks(GameTaskType type)
{
    return static_cast<int>(std::ranges::count_if(GameParty::CompletedTasks(), [type](const GameTaskPtr& task)
                                                  { return task->GetTaskType() == type; }));
}
