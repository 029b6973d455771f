#include "tasks/RewardTaskMgr.h"

#include "Find.h"
#include "config/names/EnemyGrade.h"
#include "foundation/Numbers.h"
#include "foundation/RandomSelectManager.h"
#include "state/PartyPurse.h"
#include "state/PartyTasks.h"
#include "tasks/Bounties.h"

using Kind = Bounties::Kind;

static std::vector<Kind> DrawKinds()
{
    constexpr int noticesOnABoard = 9;
    return RandomSelectManager::GetRandomItems<Kind>(
        {{Kind::Minions, RewardTaskMgr::GetAdjustWeight(100, EnemyGrade::Minion)},
         {Kind::Elites, RewardTaskMgr::GetAdjustWeight(30, EnemyGrade::Elite)},
         {Kind::Leader, 10},
         {Kind::Equipment, 100},
         {Kind::Materials1, 80},
         {Kind::Materials2, 120},
         {Kind::Materials3, 120},
         {Kind::Materials4, 20}},
        noticesOnABoard);
}

void RewardTaskMgr::RefreshRewardTask()
{
    taskDic.clear();
    for (const CityIndex city : Members<CityIndex>())
        if (Bounties::IndexOf(city, Kind::Minions))
            for (const Kind kind : DrawKinds())
                taskDic[city].push_back(MakeTask(*Bounties::IndexOf(city, kind)));
}

GameTaskList RewardTaskMgr::GetCityRewardTasks(CityIndex cityIndex)
{
    const GameTaskList* board = stage::Find(taskDic, cityIndex);
    return board ? *board : GameTaskList{};
}

bool RewardTaskMgr::Accept(CityIndex cityIndex, GameTaskPtr task)
{
    if (!GameParty::AcceptTask(task))
        return false;
    std::erase(taskDic[cityIndex], task);
    return true;
}

int RewardTaskMgr::GetAdjustWeight(int weight, EnemyGrade enemyGrade)
{
    const int lead = GameParty::PrestigeLevel() - (enemyGrade == EnemyGrade::Minion ? 3 : 5);
    if (enemyGrade == EnemyGrade::BOSS || lead < 1)
        return weight;
    return Round(static_cast<float>(weight) * (lead == 1 ? 1.3f : 1.5f));
}
