#include "state/progress/StatisticsData.h"

#include "model/GameActor.h"
#include "model/GameEnemy.h"

void ActorStatisticsData::CombineData(const GameActor& actor, bool victory)
{
    battleCount++;
    victoryCount += victory;
    dead += actor.IsDead();
    damage += actor.combatStatistics.damage;
    hurt += actor.combatStatistics.hurt;
    treat += actor.combatStatistics.treat;
    kill += std::ssize(actor.combatStatistics.killList);
}

ActorStatisticsData& StatisticsData::GetActorData(CharacterIndex index)
{
    return statisticsDataDic[index];
}

void StatisticsData::CombineData(const std::vector<GameActor*>& gameActors,
                                 const std::vector<GameEnemy*>& gameEnemies, bool isVictory)
{
    battleCount++;
    victoryCount += isVictory;
    for (const GameActor* actor : gameActors)
        GetActorData(actor->index).CombineData(*actor, isVictory);
    for (const GameEnemy* enemy : gameEnemies)
    {
        if (!enemy->IsDead())
            continue;
        const EnemyData& kind = enemy->enemyData();
        totalKill++;
        eliteKilll += kind.grade == EnemyGrade::Elite;
        bossKill += kind.grade == EnemyGrade::BOSS;
        mutantKilll += kind.mutantFlag;
    }
}

void StatisticsData::TakeBattles(const StatisticsData& from)
{
    using Data = StatisticsData;
    statisticsDataDic = from.statisticsDataDic;
    for (const auto count : {&Data::battleCount, &Data::victoryCount, &Data::totalKill, &Data::eliteKilll,
                             &Data::bossKill, &Data::mutantKilll})
        this->*count = from.*count;
}
