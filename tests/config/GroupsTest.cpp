#include "config/names/EnemyIndex.h"
#include "config/names/GameEventType.h"
#include "config/registries/EnemyConfig.h"
#include "content/EnemyGroup.h"
#include "model/GameEnemy.h"

#include <gtest/gtest.h>

namespace
{

std::string Lined(const EnemyGroup& group)
{
    std::string text;
    for (const EnemyIndex enemy : group.indexList)
        text += (text.empty() ? "" : " ") + std::string(NameOf(enemy));
    return text;
}

TEST(Groups, EveryLineUpIsOfKnownKindsAndBossesLeadTheirs)
{
    int types = 0;
    std::size_t groups = 0;
    for (const GameEventType type : Members<GameEventType>())
    {
        SCOPED_TRACE(NameOf(type));
        const auto lineUps = EnemyGroup::GetEnemyGroups(type);
        types += !lineUps.empty();
        groups += lineUps.size();
        for (const EnemyGroup& group : lineUps)
        {
            ASSERT_FALSE(group.indexList.empty());
            for (const EnemyIndex enemy : group.indexList)
                EXPECT_TRUE(EnemyConfig::GetEnemyDataDic().contains(enemy)) << NameOf(enemy);
        }
        const auto named = [&](std::string_view word)
        {
            return NameOf(type).find(word) != std::string::npos;
        };
        const bool ofBoss = named("BOSS") || named("王") || named("长老") || named("统领") || named("头目");
        const bool led = lineUps.empty() || lineUps[0].LeaderEnemy()->grade == EnemyGrade::BOSS;
        EXPECT_TRUE(led || !ofBoss || type == GameEventType::地痞王老二);
    }
    EXPECT_GE(types, 242);
    EXPECT_GE(groups, 470u);
}

TEST(Groups, SubTypesBeyondTheEndsReadTheNearest)
{
    using enum GameEventType;
    EXPECT_EQ(Lined(EnemyGroup::GetEnemyGroup(野猪精英, 0)), "野猪迅 野猪 野猪");
    EXPECT_EQ(EnemyGroup::GetEnemyGroup(野猪精英, 99).indexList,
              EnemyGroup::GetEnemyGroups(野猪精英).back().indexList);
    EXPECT_EQ(Lined(EnemyGroup::GetEnemyGroup(野猪精英, -4)), "野猪迅 野猪 野猪");
    EXPECT_EQ(EnemyGroup::GetEnemyGroup(地痞王老二, 0).indexList.size(), 12u);

    // Nobody is there, and nothing breaks.
    EXPECT_TRUE(EnemyGroup::GetEnemyGroup(僧人BOSS_魔, 0).indexList.empty());
    EXPECT_EQ(EnemyGroup::GetRandomSubType(僧人BOSS_魔), 0);
    EXPECT_EQ(EnemyGroup::GetEnemyGroup(僧人BOSS_魔, 0).LeaderEnemy(), nullptr);
}

TEST(Groups, FieldFreshEnemiesInTheirOrder)
{
    const EnemyGroup& group = EnemyGroup::GetEnemyGroup(GameEventType::野猪精英, 0);
    const auto first = group.GetEnemyList(), second = group.GetEnemyList();
    ASSERT_EQ(first.size(), 3u);
    for (std::size_t i = 0; i < first.size(); i++)
    {
        EXPECT_EQ(first[i]->index, group.indexList[i]);
        EXPECT_NE(first[i], second[i]);
    }
}

TEST(Groups, TitlesTellRankAndPossession)
{
    using enum EnemyIndex;
    const auto title = [](std::vector<EnemyIndex> enemies)
    {
        return EnemyGroup{std::move(enemies)}.GetEnemyGroupGradeName(30);
    };
    EXPECT_EQ(title({野猪, 郊狼}), "野猪");
    EXPECT_EQ(title({野猪_魔}), "<b><color=#20A0D6><size=30>魔化</size></color></b>\n野猪");
    EXPECT_EQ(title({野猪, 强盗刀精英, 野猪, 鼠妖精英}),
              "<b><color=#C080FF><size=30>精英</size></color></b>\n强盗");
    EXPECT_EQ(title({野猪_魔, 雪狼王_魔, 野猪王}),
              "<b><color=#D9140E><size=30>魔化·BOSS</size></color></b>\n雪狼王");
}

} // namespace
