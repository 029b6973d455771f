#include "battle/BattleManager.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "state/GamePartyData.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "state/Playing.h"
#include "story/Deeds.h"
#include "world/events/MapVerbs.h"

using namespace Story;

namespace
{

// No place reacts to it at these values.
constexpr auto progress = VariableIndex::狩猎雪狼王;

class Verbs : public Playing
{
protected:
    void SetUp() override
    {
        Begin();
        Set(VariableIndex::灵汐派下山, 1);
        stage::Scenes::Describe(static_cast<int>(SceneIndex::BattleScene), {"EmptyField", [](stage::Object&) {}});
    }
    // Ends the battle that a story has asked for, and comes back from it.
    void Decide(EventTriggerResult result)
    {
        Arrive();
        ASSERT_EQ(stage::Scenes::Current(), static_cast<int>(SceneIndex::BattleScene));
        BattleManager::BattleCallback(result);
        Arrive();
        driver.Wait(1);
    }
};

Script Bout(BackTo place)
{
    co_await Win({GameEventType::强盗精英, 3}, 1, place);
    Set(progress, 30);
}

bool cheered = false;

Script BoutAndCheers(BackTo place)
{
    cheered = false;
    co_await Bout(place);
    cheered = true;
    co_await Narrate("满堂喝彩。");
}

TEST_F(Verbs, AWonFightGoesOnWhereItBegan)
{
    BoutAndCheers(BackTo::Here).Start();
    EXPECT_EQ(BattleManager::eventType, GameEventType::强盗精英);
    EXPECT_EQ(BattleManager::subType, 3);
    Decide(EventTriggerResult::BattleVictory);
    EXPECT_EQ(Get(progress), 30);
    EXPECT_EQ(driver.Text("正文"), "满堂喝彩。");
}

TEST_F(Verbs, AFightInADungeonGoesOnThere)
{
    auto den = std::make_unique<SecretPlaceData>();
    den->index = SecretPlaceIndex::关外_山寨;
    GameParty::SetSecretPlaceData(std::move(den));
    Bout(BackTo::Here).Start();
    Decide(EventTriggerResult::BattleVictory);
    EXPECT_EQ(Get(progress), 30);
}

Script ShoutAndFight()
{
    Say(CharacterIndex::萧凌云, "看剑！");
    co_await Fight(GameEventType::强盗精英);
}

TEST_F(Verbs, ALineThatAFightCutsOffIsNamed)
{
    ShoutAndFight().Start();
    const auto said = std::exchange(errors.said, {});
    ASSERT_EQ(said.size(), 1u);
    EXPECT_TRUE(said[0].ends_with("看剑！")) << said[0];
    Decide(EventTriggerResult::BattleVictory);
}

TEST_F(Verbs, ALostFightGoesBackAndEndsTheWholeStory)
{
    const struct
    {
        BackTo place;
        const char* button;
        int progressThen;
    } cases[] = {{BackTo::Here, "确定", 22},
                 {BackTo::Earlier, "确定", 21},
                 {BackTo::HereOrSpare, "重新战斗", 22},
                 {BackTo::HereOrSpare, "回到之前", 20}};
    for (const auto& [place, button, progressThen] : cases)
    {
        SCOPED_TRACE(button);
        Set(progress, 20);
        SpareCheckpoint();
        Set(progress, 21);
        Checkpoint();
        Set(progress, 22);
        BoutAndCheers(place).Start();
        Set(progress, 23);
        Decide(EventTriggerResult::BattleFail);
        ASSERT_TRUE(driver.ClickText(button));
        Arrive();
        EXPECT_EQ(Get(progress), progressThen);
        EXPECT_FALSE(cheered);
        EXPECT_FALSE(Script::Running());
    }
}

TEST_F(Verbs, AFlashOfSeveralPassesIsHeardAndEnds)
{
    ShowPicture("擂台");
    Flash("爆焰", {0, 0}, 600, 3);
    driver.Frames(2);
    EXPECT_TRUE(driver.Shows("爆焰"));
    EXPECT_TRUE(driver.Find("SEPalyer"));
    driver.Wait(10);
    EXPECT_FALSE(driver.Shows("爆焰"));
}

Script BladesAfterWords()
{
    co_await Narrate("台下静了下来。");
    Flash("刀光", {0, 0}, 600);
    Flash("爆焰", {0, 0}, 600);
}

TEST_F(Verbs, WhatFlashesInASkippedSceneIsSilent)
{
    ShowPicture("擂台");
    BladesAfterWords().Start();
    driver.Wait(1);
    ASSERT_TRUE(driver.Click("跳过"));
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Shows("刀光"));
    EXPECT_FALSE(driver.Find("SEPalyer"));
}

TEST_F(Verbs, LightShinesBehindWhoeverStandsThere)
{
    ShowPicture("擂台");
    for (int scene = 0; scene < 2; ++scene)
    {
        Stand({CharacterIndex::zud});
        Flash("灵光/金", {0, 0}, 600);
        driver.Frames(2);
        const stage::Object *light = driver.Find("under"), *hero = driver.Find("zud");
        ASSERT_TRUE(light && hero);
        EXPECT_LT(light->Parent()->Order(), hero->Order());
        EXPECT_EQ(light->Parent()->Parent(), hero->Parent());
    }
    driver.Wait(10);
    EXPECT_FALSE(driver.Find("under"));
}

Script Bargain()
{
    const GameItemList herbs{MakeItem(ItemIndex::止血草, 500)};
    const int gold = GameParty::Gold();
    Set(progress,
        20 + co_await Choose(ForGold("全买", gold + 1), ForItems("交药", herbs), ForGold("买一半", gold)));
}

TEST_F(Verbs, WhatThePartyCannotPayForCannotBePicked)
{
    Bargain().Start();
    driver.Wait(1);
    KeepPicture("choice");
    for (const char* closed : {"全买（银两不足）", "交药（材料不足）"})
    {
        driver.ClickText(closed);
        EXPECT_EQ(Get(progress), 0) << closed;
    }
    EXPECT_TRUE(driver.ClickText("买一半"));
    EXPECT_EQ(Get(progress), 22);
}

TEST_F(Verbs, LinesReadTheirMarks)
{
    Say(CharacterIndex::萧凌云, "{zud}，带上[灵光镜]，[早去早回]。");
    driver.Wait(2);
    EXPECT_EQ(driver.Text("正文"), "弈长风，带上灵光镜，早去早回。");

    Narrate("{萧凌雲}点了点头。");
    EXPECT_EQ(std::exchange(errors.said, {}).size(), 1u);
}

TEST_F(Verbs, ThePartyMovesOnWithoutALoad)
{
    MoveTo(CityIndex::永安城);
    EXPECT_TRUE(stage::Scenes::Settled());
    driver.Frames(3);
    EXPECT_TRUE(In(CityIndex::永安城));
    EXPECT_EQ(driver.Text("地名"), "永安城");
}

TEST_F(Verbs, APlaceUnderTheOpenSkyIsSeenByTheLightOfTheHour)
{
    GameParty::partyData->time = GameParty::stepPerDay / 4;
    EXPECT_EQ(ByTheHour("中原桥"), "中原桥");
    GameParty::partyData->time = GameParty::stepPerDay * 3 / 4;
    EXPECT_EQ(ByTheHour("中原桥"), "中原桥-夜晚");
    EXPECT_EQ(ByTheHour("竹林古道"), "竹林古道") << "has no other picture";
}

} // namespace
