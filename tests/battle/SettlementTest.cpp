#include "battle/Settlement.h"
#include "Account.h"
#include "Random.h"
#include "battle/BattleGrid.h"
#include "battle/BattleManager.h"
#include "battle/Fighting.h"
#include "config/SystemConfig.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/CharacterConfig.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyScenes.h"
#include "state/PartyTime.h"
#include "state/progress/StarDiskManager.h"
#include "state/progress/StatisticsData.h"
#include "story/Deeds.h"

#include <cmath>

using enum EventTriggerResult;

namespace
{

class Settling : public Fighting
{
protected:
    // Beats a wolf. `extraRewards` bring the spoils to a hundred of experience and 25 gold.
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
    hero.AddState(StateIndex::神力符);
    Win({{&hero, {0, 0}}, {&second, {0, 1}}, {&third, {0, 2}}});
    EXPECT_EQ(results, std::vector{BattleVictory});
    EXPECT_EQ(spoils.exp, 60);
    EXPECT_EQ(second.exp, 60);
    EXPECT_EQ(idle.exp, 0);
    EXPECT_FALSE(hero.GetState(StateIndex::神力符));
    EXPECT_EQ(GameParty::Gold(), gold + 25);
    EXPECT_EQ(GameParty::StatisticsData().victoryCount, 1);
}

TEST_F(Settling, ADefeatTellsHowNearItWasAndWhatWouldHelpMost)
{
    struct Defeat
    {
        float leader, second, party; // what is left of their life
        float spirit;
        bool automatic, hasMedicine, arranges;
        std::string tells, advises;
        int level = 10;
    };
    const std::string far = "还不是对手", medicine = "自动战斗从不用药", shop = "到药铺备足",
                      setting = "战斗前总是先布阵", ground = "重排人马";
    GameParty::ItemList().clear();
    GameParty::RefreshAllShopItems();
    GameParty::ExploredCity().push_back(CityIndex::抚远镇);
    GameParty::GainGold(1000);
    for (const Defeat& defeat : {
             Defeat{0.9f, 1, 0, 0.1f, true, true, false, "鼠妖王还剩90%的生命，另有1个还站着；我方灵力见底",
                    far},
             {0.3f, 0, 0, 1, true, true, false, "鼠妖王还剩30%的生命", medicine},
             {0.3f, 0, 0, 1, true, false, false, "鼠妖王还剩30%的生命", shop},
             {0.3f, 0, 0, 1, false, true, false, "鼠妖王还剩30%的生命", setting},
             {0.001f, 0, 0, 1, false, true, true, "鼠妖王还剩1%的生命", ground},
             // Flight at once from a battle that can be won, and from one that can't; and flight when hardly
             // any life is left.
             {1, 1, 0.9f, 1, false, true, true, "鼠妖王还剩100%的生命，另有1个还站着", ground, 60},
             {1, 1, 0.9f, 1, false, true, true, "鼠妖王还剩100%的生命，另有1个还站着", far},
             {1, 1, 0.2f, 1, false, true, true, "鼠妖王还剩100%的生命，另有1个还站着", far, 60},
         })
    {
        const auto keep = [](GameBattler& unit, float share)
        {
            unit.SetHp(static_cast<int>(std::ceil(share * static_cast<float>(unit.GetMaxHp()))));
        };
        // A player who gives the orders himself has taken medicine in the battle.
        const int drunk = defeat.automatic ? 0 : 2;
        GameParty::GainItem(ItemIndex::金疮药, drunk + defeat.hasMedicine);
        hero.level = defeat.level;
        BattleCrtl& field =
            Stage({{&hero, {0, 0}}}, {{EnemyIndex::鼠妖王, {9, 0}}, {EnemyIndex::郊狼, {9, 2}}});
        keep(*field.enemyList.front(), defeat.leader);
        keep(*field.enemyList.back(), defeat.second);
        keep(hero, defeat.party);
        hero.SetMp(static_cast<int>(defeat.spirit * static_cast<float>(hero.GetMaxMp())));
        BattleCrtl::AutoBattle() = defeat.automatic;
        SystemConfig::SetEmbattlePrepare(defeat.arranges);
        GameParty::LoseItem(ItemIndex::金疮药, drunk);
        field.Escape();
        BattleManager::TellDefeat();
        GameParty::ItemList().clear();
        BattleCrtl::AutoBattle() = false;
        ASSERT_TRUE(WaitFor([&] { return Toast().starts_with(defeat.tells + "\n"); })) << Toast();
        EXPECT_NE(Toast().find(defeat.advises), std::string::npos) << Toast();
    }
}

Script Meet(ScriptOf<bool> (*fights)(Story::Enemies, Story::BattleMap))
{
    (void)co_await fights(GameEventType::郊狼, {});
}

TEST_F(Settling, OnlyAFightThatIsStillToBeWonTellsOfADefeat)
{
    for (const auto fights : {Story::TryToWin, Story::Fight})
    {
        Meet(fights).Start();
        Prepare().Escape();
        Wait(3);
        EXPECT_EQ(Toast().find("郊狼") != std::string::npos, fights == Story::TryToWin) << Toast();
        Wait(5);
        EXPECT_EQ(Toast(), "");
    }
}

TEST_F(Settling, TheSlidersRaiseTheSpoils)
{
    SystemConfig::SetGold_Addtion(0.5f);
    SystemConfig::SetExp_Addtion(2);
    Win({{&hero, {0, 0}}});
    EXPECT_EQ(spoils.gold, 38);
    EXPECT_EQ(spoils.exp, 300);
}

// The spoils are drawn with the same seed for each chart, so that only the stars differ.
TEST_F(Settling, TheStarsRaiseTheSpoilsThatTheyName)
{
    using enum StarDiskIndex;
    const BattleCrtl& field = Stage({{&hero, {0, 0}}}, {{EnemyIndex::郊狼, {9, 0}}});
    const auto win = [&](StarLevels stars)
    {
        GameParty::StarPartyDic() = std::move(stars);
        StarDiskManager::UpdateAttributeDic();
        stage::Random::Seed(1);
        std::pair<int, std::size_t> goldAndThings;
        for (int i = 0; i < 500; i++)
        {
            const GameRewards rewards = Settlement(field).GetRewards();
            goldAndThings.first += rewards.gold;
            goldAndThings.second += rewards.items.size();
        }
        return goldAndThings;
    };
    const auto rich = win({{杀敌金钱Ⅰ, 10}}), lucky = win({{爆率Ⅰ, 10}, {爆率Ⅱ, 5}}), plain = win({});
    EXPECT_GT(rich.first, plain.first);
    EXPECT_EQ(rich.second, plain.second);
    EXPECT_EQ(lucky.first, plain.first);
    EXPECT_GT(lucky.second, plain.second);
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

TEST_F(Settling, AVictoryBringsThoseWhoStandCloser)
{
    GameActor &stands = Join(CharacterIndex::洛羽), &fallen = Join(CharacterIndex::杨成);
    const BattleCrtl& field = Stage({{&stands, {0, 0}}, {&fallen, {0, 1}}}, {{EnemyIndex::郊狼, {9, 0}}});
    fallen.SetHp(0);
    const int before = Story::FavorOf(stands.index);
    std::map<CharacterIndex, int> changes;
    for (int i = 0; i < 100; i++)
        for (const auto& [who, change] : Settlement(field).MoveFavor())
            changes[who] += change;
    EXPECT_NEAR(changes[stands.index], 20, 12);
    EXPECT_EQ(Story::FavorOf(stands.index), before + changes[stands.index]);
    EXPECT_LT(changes[fallen.index], 0);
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
