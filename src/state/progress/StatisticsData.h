#pragma once

#include "config/Names.h"
#include "foundation/Saved.h"

#include <cstdint>
#include <map>
#include <vector>

class GameActor;
class GameEnemy;

// What one companion has done in battle.
struct ActorStatisticsData
{
    std::int64_t damage = 0, hurt = 0, treat = 0, kill = 0, dead = 0, battleCount = 0, victoryCount = 0;

    // Adds the battle that has just ended.
    void CombineData(const GameActor& actor, bool victory);

    static constexpr auto SavedFields()
    {
        using Data = ActorStatisticsData;
        return Fields(Saved{"damage", &Data::damage}, Saved{"hurt", &Data::hurt},
                      Saved{"treat", &Data::treat}, Saved{"kill", &Data::kill}, Saved{"dead", &Data::dead},
                      Saved{"battleCount", &Data::battleCount}, Saved{"victoryCount", &Data::victoryCount});
    }
};

// What the run counts towards its score.
struct StatisticsData
{
    std::map<CharacterIndex, ActorStatisticsData> statisticsDataDic;
    std::int64_t battleCount = 0, victoryCount = 0;
    std::int64_t staminaCost = 0; // lots explored in dungeons
    std::int64_t totalKill = 0, eliteKilll = 0, bossKill = 0, mutantKilll = 0;
    std::int64_t SPCompleteCount = 0, SPRewardCount = 0; // dungeons, and the cards turned there
    // Bounties and errands, and those of difficulty 1, 2 and more.
    std::int64_t taskTotalCount = 0, taskCount1 = 0, taskCount2 = 0, taskCount3 = 0;
    std::int64_t fixEventCount = 0, randomEventCount = 0, refreshEventCount = 0;

    // Whoever has none yet gets an empty one.
    ActorStatisticsData& GetActorData(CharacterIndex index);
    // Adds a battle that was won or lost: those who fought, and all enemies, of whom the fallen count.
    void CombineData(const std::vector<GameActor*>& gameActors, const std::vector<GameEnemy*>& gameEnemies,
                     bool isVictory);

    // Takes over the battles that another record has counted, and nothing else of it.
    void TakeBattles(const StatisticsData& from);

    static constexpr auto SavedFields()
    {
        using Data = StatisticsData;
        return Fields(
            Saved{"statisticsDataDic", &Data::statisticsDataDic}, Saved{"battleCount", &Data::battleCount},
            Saved{"victoryCount", &Data::victoryCount}, Saved{"staminaCost", &Data::staminaCost},
            Saved{"totalKill", &Data::totalKill}, Saved{"eliteKilll", &Data::eliteKilll},
            Saved{"bossKill", &Data::bossKill}, Saved{"mutantKilll", &Data::mutantKilll},
            Saved{"SPCompleteCount", &Data::SPCompleteCount}, Saved{"SPRewardCount", &Data::SPRewardCount},
            Saved{"taskTotalCount", &Data::taskTotalCount}, Saved{"taskCount1", &Data::taskCount1},
            Saved{"taskCount2", &Data::taskCount2}, Saved{"taskCount3", &Data::taskCount3},
            Saved{"fixEventCount", &Data::fixEventCount}, Saved{"randomEventCount", &Data::randomEventCount},
            Saved{"refreshEventCount", &Data::refreshEventCount});
    }
};
