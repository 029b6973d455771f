#include "Canvas.h"
#include "Object.h"
#include "Pointer.h"
#include "PointerTarget.h"
#include "Scenes.h"
#include "battle/BattleField.h"
#include "battle/BattleManager.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EventTriggerResult.h"
#include "config/names/GameEventType.h"
#include "config/names/SceneIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "foundation/effects/PuppetStage.h"
#include "model/GameEnemy.h"
#include "npc/GameCharacter.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/Playing.h"
#include "story/CityPeople.h"
#include "story/Deeds.h"
#include "story/screens/CitySceneManager.h"

using enum VariableIndex;

namespace
{

class Places : public Playing
{
protected:
    void GoTo(CityIndex place)
    {
        GameParty::CityIndex() = place;
        GameParty::RegionIndex() = 0;
        GameParty::GotoCurrentScence();
        Arrive();
    }
    // Begins at a sect that has a story to tell when the party comes there. Every fight is lost.
    void BeginToLose()
    {
        Begin();
        const auto lose = [](stage::Object&)
        {
            BattleManager::BattleCallback(EventTriggerResult::BattleFail);
        };
        stage::Scenes::Describe(static_cast<int>(SceneIndex::BattleScene), {"BattleScene", lose});
        GameData::SetVariable(灵汐派下山, 2);
        GameData::SetVariable(最终决战, 6);
    }
    static std::string People()
    {
        std::string names;
        for (const GameCharacter* person : PeoplePresent())
            names += (names.empty() ? "" : " ") + std::string(NameOf(person->index));
        return names;
    }
};

TEST_F(Places, AllOpenWithTheirNameAndPeople)
{
    Begin();
    int opened = 0;
    for (const CityIndex place : Members<CityIndex>())
    {
        if (!CityConfig::GetCityPos(place))
            continue;
        GoTo(place);
        driver.Wait(std::getenv("RUN_PICTURES") ? 2 : 0);
        KeepPicture(std::string(NameOf(place)));
        EXPECT_EQ(driver.Text("地名"), NameOf(place));
        for (const GameCharacter* person : PeoplePresent())
            EXPECT_TRUE(driver.Shows("在场")) << person->Name();
        opened++;
    }
    EXPECT_GE(opened, 31);
    EXPECT_GE(GameParty::ExploredCity().size(), 31u);
}

TEST_F(Places, AQuarterHasThePeopleOfTheStreetAndIsLeftStepByStep)
{
    Begin();
    GoTo(CityIndex::洛阳城);
    const std::string inTheStreet = People();
    CitySceneManager::GotoEastRegion();
    driver.Wait(1);
    KeepPicture("quarter");
    EXPECT_EQ(People(), inTheStreet);
    EXPECT_FALSE(driver.Shows("地名") || driver.Shows("药店"));

    CitySceneManager::GotoSubRegion(1);
    CitySceneManager::LeaveCity();
    EXPECT_EQ(GameParty::RegionIndex(), 3);
    CitySceneManager::LeaveCity();
    EXPECT_TRUE(driver.Shows("药店"));
}

TEST_F(Places, PeopleComeAndGoWithTheStory)
{
    Begin();
    const struct
    {
        CityIndex place;
        int region;
        std::vector<std::pair<VariableIndex, int>> story;
        const char* people;
    } cases[] = {
        {CityIndex::灵汐派, 0, {{灵汐派下山, 1}}, "萧凌云 张怀远 李朔方"},
        {CityIndex::灵汐派, 0, {{净化灵脉的材料, 3}}, "青阳真人 皇甫川 萧凌云 沈清雨 张怀远 李朔方"},
        {CityIndex::灵汐派, 0, {{最终决战, 3}}, ""},
        {CityIndex::洛阳城, 0, {}, "夏菡柳 严仲明 春艳红 崔岳 骰子张"},
        {CityIndex::洛阳城, 1, {{剿灭逆天盟据点, 1}}, "岳野 李方平"},
        {CityIndex::长安城, 0, {{圣天教主线, 3}}, "唐果 戒空 胡长老 裴忠 张清源 阿史那力 赵大婶 李二"},
        {CityIndex::黄土村, 0, {{救洛羽, 2}}, "洛羽 洛婆婆 夏鹏云 薛二胖"},
    };
    for (const auto& [place, region, story, people] : cases)
    {
        GameParty::CityIndex() = place;
        GameParty::RegionIndex() = region;
        for (const auto& [variable, value] : story)
            GameData::SetVariable(variable, value);
        EXPECT_EQ(People(), people) << NameOf(place);
    }
    // Most members of the party aren't met at home. 萧凌云 is, for a while.
    GameParty::RecruitCharacter(CharacterIndex::洛羽, false);
    EXPECT_EQ(People(), "洛婆婆 夏鹏云 薛二胖");
    GameParty::CityIndex() = CityIndex::灵汐派;
    GameData::SetVariable(最终决战, 0);
    GameParty::RecruitCharacter(CharacterIndex::萧凌云, false);
    EXPECT_TRUE(People().starts_with("青阳真人 皇甫川 萧凌云"));
    GameData::SetVariable(海上寻仙, 1);
    EXPECT_FALSE(People().starts_with("青阳真人 皇甫川 萧凌云"));
}

TEST_F(Places, WhoeverTakesTheLeadStandsAtTheRoadside)
{
    Begin();
    GameParty::RecruitCharacter(CharacterIndex::洛羽, false);
    std::ranges::reverse(GameParty::GameCharacters());
    GoTo(CityIndex::黄土村);
    const auto& roadside = driver.Find("戏台")->Get<PuppetStage>();
    EXPECT_TRUE(roadside.Has("洛羽"));
    GameParty::StayBehind(CharacterIndex::洛羽);
    driver.Frames(2);
    EXPECT_TRUE(roadside.Has("zud") && !roadside.Has("洛羽"));
}

TEST_F(Places, ShowWhatTheStoryHasChanged)
{
    Begin();
    GoTo(CityIndex::幽州城);
    EXPECT_FALSE(driver.Shows("四灯"));
    GameData::SetVariable(女娲石, 3);
    driver.Frames(2);
    EXPECT_TRUE(driver.Shows("四灯"));
}

TEST_F(Places, GatesAskTheStory)
{
    Begin();
    const struct
    {
        CityIndex place;
        std::vector<std::pair<VariableIndex, int>> story;
        const char* says; // "" if the party goes in
    } cases[] = {
        {CityIndex::洛阳城, {}, "未经准许直接进入，似乎有些不妥吧……"},
        {CityIndex::洛阳城, {{拜访正武派, 1}}, ""},
        {CityIndex::洛阳城,
         {{拜访正武派, 2}, {拜访太玄门, 1}},
         "已经跟岳野撕破了脸，现在进入正武派恐怕不太合适……"},
        {CityIndex::洛阳城, {{参加武林大会, 6}, {正魔恩怨, 4}}, ""},
        {CityIndex::灵汐派, {}, "未经允许，禁地不能随意进入……"},
        {CityIndex::九黎城, {{正魔恩怨, 0}}, "这九黎主城乃魔君的地盘，我们还是不要随意乱闯为好……"},
        {CityIndex::九黎城, {{最终决战, 8}}, ""},
    };
    for (const auto& [place, story, says] : cases)
    {
        for (const auto& [variable, value] : story)
            GameData::SetVariable(variable, value);
        GoTo(place);
        ASSERT_TRUE(driver.Click(driver.Shows("主楼") ? "主楼" : "要地"));
        driver.Wait(2);
        EXPECT_EQ(GameParty::RegionIndex(), *says ? 0 : 1) << NameOf(place);
        // The hall has a story of its own to tell.
        if (!*says && Script::Running())
            continue;
        EXPECT_EQ(driver.Text("正文"), says) << NameOf(place);
        driver.Press(13);
        if (GameParty::RegionIndex() == 0)
            continue;
        driver.Press(27);
        EXPECT_EQ(GameParty::RegionIndex(), 0);
        EXPECT_EQ(GameParty::CityIndex(), place);
    }
}

TEST_F(Places, WhatASignNamesHearsTheClicksToo)
{
    Begin();
    const struct
    {
        CityIndex place;
        stage::Vec2 house;
        const char* sign;
    } cases[] = {
        {CityIndex::幽州城, {-1410, -270}, "药店"},   {CityIndex::幽州城, {-885, -540}, "杂货店"},
        {CityIndex::幽州城, {900, -540}, "锻造坊"},   {CityIndex::幽州城, {1380, -270}, "酒楼"},
        {CityIndex::洛阳城, {0, -120}, "主楼"},       {CityIndex::灵汐派, {1200, 465}, "要地"},
        {CityIndex::落霞山庄, {-1695, -480}, "要地"},
    };
    for (const auto& [place, house, sign] : cases)
    {
        if (GameParty::CityIndex() != place)
            GoTo(place);
        const stage::PointerTarget* target = stage::Pointer::At(stage::Canvas::ToWindow(house));
        ASSERT_TRUE(target) << NameOf(place) << " " << sign;
        EXPECT_EQ(target->Owner().Parent()->name, sign) << NameOf(place);
    }
}

TEST_F(Places, TheForgeMakesMythsOnceItsCargoIsAccountedFor)
{
    Begin();
    GoTo(CityIndex::落霞山庄);
    GameData::SetVariable(落霞山庄运货, 4);
    ASSERT_TRUE(driver.Click("要地"));
    driver.Wait(0.5f);
    EXPECT_FALSE(driver.ClickText("神话打造"));
    ASSERT_TRUE(driver.ClickText("取消"));
    EXPECT_FALSE(driver.Shows("神话制作Canvas"));

    GameData::SetVariable(落霞山庄运货, 5);
    driver.Wait(0.5f);
    ASSERT_TRUE(driver.Click("要地"));
    driver.Wait(0.5f);
    ASSERT_TRUE(driver.ClickText("神话打造"));
    EXPECT_TRUE(driver.Shows("神话制作Canvas"));
    EXPECT_EQ(GameParty::RegionIndex(), 0);
}

Script Quarrel(int* won)
{
    *won = co_await Story::Fight(GameEventType::恶霸, "永安城");
    co_await Story::CityStarts();
    *won += 1;
}

TEST_F(Places, AFightLeadsBackToWhereItBegan)
{
    Begin();
    GoTo(CityIndex::永安城);
    int won = 0;
    Quarrel(&won).Start();
    driver.Wait(1);
    driver.Press('g');
    KeepPicture("fight");
    for (GameEnemy* bully : BattleField::Current()->aliveEnemyList)
        bully->SetHp(0);
    driver.Press('h');
    driver.Wait(1);
    EXPECT_TRUE(Script::Running());
    driver.Press(13);
    driver.Wait(1);
    EXPECT_EQ(won, 2);
    EXPECT_EQ(driver.Text("地名"), "永安城");

    // A run that ends in the middle of a story ends the story, too.
    Quarrel(&won).Start();
    driver.Wait(2);
    GameParty::EndGame();
    GameParty::GotoScene(SceneIndex::TitleScene);
    driver.Wait(1);
    EXPECT_FALSE(Script::Running());
}

Script Duel(Story::BackTo place)
{
    Story::Checkpoint(place);
    GameData::SetVariable(进入永安城, 5);
    if (!co_await Story::Fight(GameEventType::恶霸, "永安城"))
        co_await Story::GoBack();
}

TEST_F(Places, ALostFightLeadsBackToTheCheckpoint)
{
    using enum Story::BackTo;
    BeginToLose();
    for (const auto& [place, city, region] :
         {std::tuple(Here, CityIndex::灵汐派, 1), {Street, CityIndex::灵汐派, 0}, {Map, CityIndex::Null, 0}})
    {
        GameParty::RegionIndex() = 1;
        Duel(place).Start();
        driver.Wait(1);
        EXPECT_EQ(driver.Text("说明"), "关键战斗失败，退回至临时存档点！");
        EXPECT_FALSE(driver.Shows("DialogCanvas"));
        EXPECT_EQ(GameData::GetVariable(进入永安城), 5);
        EXPECT_EQ(GameParty::RegionIndex(), 1);
        driver.Press(13);
        driver.Wait(1);
        EXPECT_EQ(GameData::GetVariable(进入永安城), 0);
        EXPECT_EQ(GameParty::CityIndex(), city);
        EXPECT_EQ(GameParty::RegionIndex(), region);
        EXPECT_EQ(driver.Shows("DialogCanvas"), place != Map);
    }
    EXPECT_EQ(std::exchange(errors.said, {}).size(), 2u) << "two duels interrupt what the place has to tell";
}

Script DuelWithoutCheckpoint()
{
    if (!co_await Story::Fight(GameEventType::恶霸, "永安城"))
        co_await Story::GoBack();
}

// The place's own story would start again now, but mustn't while the notice shows.
TEST_F(Places, ALostFightWithoutCheckpointEndsTheStory)
{
    BeginToLose();
    DuelWithoutCheckpoint().Start();
    driver.Wait(1);
    EXPECT_EQ(driver.Text("说明"), "临时存档点读取失败！");
    EXPECT_FALSE(driver.Shows("DialogCanvas"));
    driver.Press(13);
    driver.Wait(1);
    EXPECT_FALSE(driver.Shows("AlertCanvas"));
    EXPECT_TRUE(driver.Shows("DialogCanvas"));
}

} // namespace
