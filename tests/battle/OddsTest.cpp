#include "battle/Odds.h"
#include "battle/Arena.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "content/EnemyGroup.h"

#include <gtest/gtest.h>

TEST(Odds, AgreeWithHowTheFightsFallOut)
{
    using enum GameEventType;
    struct Case
    {
        int level;
        GameEventType foes;
        std::string_view verdict;
        bool wins;
    };
    for (const Case& c : {Case{4, 野猪, "手到擒来", true}, Case{4, 蝎子, "凶多吉少", false},
                          Case{10, 郊狼, "颇有胜算", true}, Case{10, 雪狼王, "凶多吉少", false}})
    {
        Arena arena;
        for (const auto who : {CharacterIndex::zud, CharacterIndex::顾梦瑶, CharacterIndex::凛月})
            arena.Join(who, c.level);
        EXPECT_NE(Odds::Tell(EnemyGroup::GetEnemyGroups(c.foes)).find(c.verdict), std::string::npos)
            << NameOf(c.foes);
        arena.Enter(c.foes);
        ASSERT_TRUE(arena.PlayOut());
        EXPECT_EQ(arena.results.back() == EventTriggerResult::BattleVictory, c.wins) << NameOf(c.foes);
    }
}
