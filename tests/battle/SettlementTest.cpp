#include "battle/Settlement.h"
#include "Account.h"
#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "battle/Fighting.h"
#include "config/SystemConfig.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SceneIndex.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyScenes.h"
#include "state/progress/StatisticsData.h"
#include "story/Deeds.h"

using enum EventTriggerResult;

namespace
{

class Settling : public Fighting
{
protected:
    // Over a wolf, with what a skill has added to make a hundred of experience and 25 gold.
    void Win(const std::vector<Companion>& party)
    {
        BattleCrtl& field = Stage(party, {{EnemyIndex::郊狼, {9, 0}}});
        field.extraRewards = {.gold = 25 - Enemy().enemyData().gold, .exp = 100 - Enemy().enemyData().exp};
        Enemy().SetHp(0);
        field.ChooseEnd();
        ASSERT_TRUE(WaitFor([this] { return !battle; }));
    }
    BattleManager::EndAction Note()
    {
        return [this](EventTriggerResult result)
        {
            results.push_back(result);
        };
    }
};

TEST_F(Settling, ThoseWhoFoughtShareTheExperience)
{
    GameActor &second = Join(CharacterIndex::洛羽, 10), &third = Join(CharacterIndex::杨成, 10);
    const GameActor& idle = Join(CharacterIndex::凛月, 5);
    second.level = 9;
    const int gold = GameParty::Gold();
    Win({{&hero, {0, 0}}, {&second, {0, 1}}, {&third, {0, 2}}});
    EXPECT_EQ(results, std::vector{BattleVictory});
    EXPECT_EQ(spoils.exp, 60);
    EXPECT_EQ(second.exp, 60);
    EXPECT_EQ(idle.exp, 0);
    EXPECT_EQ(GameParty::Gold(), gold + 25);
    EXPECT_EQ(GameParty::StatisticsData().victoryCount, 1);
}

TEST_F(Settling, ADefeatTellsHowNearItWas)
{
    BattleCrtl& field = Stage({{&hero, {0, 0}}}, {{EnemyIndex::郊狼, {9, 0}}, {EnemyIndex::郊狼, {9, 2}}});
    Enemy().SetHp(Enemy().GetMaxHp() / 2);
    field.enemyList.back()->SetHp(0);
    hero.SetMp(hero.GetMaxMp());
    EXPECT_EQ(Settlement(field).TellDefeat(), "郊狼还剩50%的生命");
    field.enemyList.back()->SetHp(field.enemyList.back()->GetMaxHp() / 2);
    hero.SetMp(0);
    EXPECT_EQ(Settlement(field).TellDefeat(), "郊狼还剩50%的生命，另有1敌未倒；我方灵力早已见底");
}

TEST_F(Settling, TheSlidersRaiseTheSpoils)
{
    SystemConfig::SetGold_Addtion(0.5f);
    SystemConfig::SetExp_Addtion(2);
    Win({{&hero, {0, 0}}});
    EXPECT_EQ(spoils.gold, 38);
    EXPECT_EQ(spoils.exp, 300);
}

TEST_F(Settling, DefeatsCostFavourButNotTheHighest)
{
    GameActor &cool = Join(CharacterIndex::洛羽), &devoted = Join(CharacterIndex::杨成);
    CharacterConfig::GetGameCharacter(cool.index)->favorability = 500;
    CharacterConfig::GetGameCharacter(devoted.index)->favorability = 999;
    for (int i = 0; i < 100; i++)
        Stage({{&cool, {0, 0}}, {&devoted, {0, 1}}}, {{EnemyIndex::郊狼, {9, 0}}}).Escape();
    EXPECT_NEAR(Story::FavorOf(cool.index), 480, 12);
    EXPECT_EQ(Story::FavorOf(devoted.index), 999);
}

TEST_F(Settling, ThePossessedAndTheCommandersCountForTheirKind)
{
    for (const auto& [enemies, achievement] :
         {std::pair{GameEventType::雷羽魔统领_魔, AchievementID::击败羽魔统领},
          {GameEventType::炎魔统领, AchievementID::击败古魔统领},
          {GameEventType::虾兵统领, AchievementID::击败虾兵统领}})
    {
        BattleAchievement(enemies);
        EXPECT_EQ(
            std::ranges::count(stage::Account::Achievements(), std::to_string(static_cast<int>(achievement))),
            1);
    }
}

TEST_F(Settling, WithoutEnemiesWhoeverAskedHearsOfADefeat)
{
    BattleManager::GotoBattleScene(GameEventType::Null, {}, Note());
    EXPECT_EQ(results, std::vector{BattleFail});
    EXPECT_TRUE(stage::Scenes::Settled());
}

TEST_F(Settling, AMapIsChosenByNumberAndAMissingOneReplaced)
{
    const auto names = BattleGrid::NamesIn("小场景");
    EXPECT_EQ(Enter(GameEventType::郊狼, 99).battleGrid->name, names.back());

    EXPECT_TRUE(Enter(GameEventType::郊狼, "太虚幻境").battleGrid->name.starts_with("通用"));
    ASSERT_FALSE(errors.said.empty());
    EXPECT_NE(errors.said.front().find("太虚幻境"), std::string::npos);
    errors.said.clear();
}

TEST_F(Settling, WhoeverHearsFirstDecidesWhetherTheEndFollows)
{
    for (const bool callEnd : {false, true})
    {
        Action<bool> goOn;
        BattleManager::GotoBattleScene(GameEventType::郊狼, {}, Note(),
                                       [&](EventTriggerResult, const Action<bool>& next) { goOn = next; });
        Prepare().Escape();
        EXPECT_TRUE(results.empty());
        goOn(callEnd);
        EXPECT_EQ(results.size(), callEnd);
        EXPECT_EQ(stage::Scenes::Settled(), !callEnd);
    }
}

TEST_F(Settling, OneBattleMayFollowAnotherAtOnce)
{
    BattleManager::GotoBattleScene(GameEventType::郊狼, {}, [this](EventTriggerResult)
                                   { BattleManager::GotoBattleScene(GameEventType::野猪, {}, Note()); });
    Prepare().Escape();
    Prepare().Escape();
    EXPECT_EQ(stage::Scenes::Current(), static_cast<int>(SceneIndex::BattleScene));
    EXPECT_EQ(results, std::vector{BattleFail});
}

TEST_F(Settling, ABattleThatIsLeftDropsWhoWaitsForIt)
{
    const auto waiting = std::make_shared<int>();
    BattleManager::GotoBattleScene(GameEventType::郊狼, {}, [waiting](EventTriggerResult) { ++*waiting; });
    BattleCrtl& field = Prepare();
    field.BattleStart();
    field.EndBattlersAction();
    Wait(0.5f);
    GameParty::GotoScene(SceneIndex::TitleScene);
    Wait(5);
    EXPECT_EQ(waiting.use_count(), 1);
    EXPECT_EQ(*waiting, 0);
    EXPECT_EQ(BattleField::Current(), nullptr);
}

} // namespace
