#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/registries/CityConfig.h"
#include "state/PartyMembers.h"
#include "world/Walking.h"

namespace
{

using namespace Story;
using enum CharacterIndex;
using RoadStories = Walking;

TEST_F(RoadStories, ANewPlayerIsSentToTheCityAndGetsThere)
{
    Set(VariableIndex::灵汐派下山, 1);
    ASSERT_TRUE(driver.Click("离开"));
    Arrive();
    driver.Wait(3);
    KeepPicture("down-the-mountain");
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_TRUE(HasTask(GameTaskIndex::前往永安城));
    EXPECT_EQ(Get(VariableIndex::灵汐派下山), 2);

    const GridPos gate = *CityConfig::GetCityPos(CityIndex::永安城);
    ASSERT_TRUE(walker.WalkTo({55, -11}));
    driver.Wait(0.5f);
    KeepPicture("on-the-road");
    ASSERT_TRUE(walker.WalkTo(gate + GridPos{0, -1}));
    driver.Wait(0.5f);
    KeepPicture("before-the-city");
    walker.StepTo(gate);
    Arrive();
    EXPECT_EQ(GameParty::CityIndex(), CityIndex::永安城);
    EXPECT_TRUE(player.fights.empty());
}

Script SayOnTheMap()
{
    co_await WorldStarts();
    co_await Narrate("……");
    Set(VariableIndex::前往西蜀, 2);
}

TEST_F(RoadStories, OneIsToldEachTimeTheMapComesUp)
{
    Accept(GameTaskIndex::送顾梦瑶下山);
    Set(VariableIndex::前往西蜀, 1);
    StandOn({64, -6});
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_FALSE(HasTask(GameTaskIndex::送顾梦瑶下山));
    EXPECT_TRUE(HasTask(GameTaskIndex::前往抚远镇));
    EXPECT_EQ(Get(VariableIndex::紫夜吐槽), 0);

    // The road's own story waits for the one that goes on when the map starts.
    Set(VariableIndex::前往西蜀, 0);
    SayOnTheMap().Start();
    StandOn({64, -6});
    ASSERT_TRUE(player.Finish(driver));
    EXPECT_EQ(Get(VariableIndex::紫夜吐槽), 1);
    StandOn({64, -6});
    EXPECT_TRUE(Walker::IsFree());
}

TEST_F(RoadStories, AtTheBorderTangGuoLeavesUnlessTangBinIsThere)
{
    Set(VariableIndex::圣天教主线, 13);
    for (const auto& [row, withTangBin] : {std::pair{-64, false}, {-83, true}})
    {
        Set(VariableIndex::前往霁月谷, 0);
        Set(VariableIndex::唐果离队, 0);
        Accept(GameTaskIndex::前往中原);
        GameParty::RecruitCharacter(唐果);
        if (withTangBin)
            GameParty::RecruitCharacter(唐彬);
        StandAloneOn({96, row});
        player.skips = withTangBin;
        ASSERT_TRUE(player.Finish(driver));
        EXPECT_FALSE(HasTask(GameTaskIndex::前往中原));
        EXPECT_TRUE(HasTask(GameTaskIndex::前往霁月谷));
        EXPECT_EQ(InParty(唐果), withTangBin);
        EXPECT_EQ(Get(VariableIndex::唐果离队), withTangBin ? 0 : 1);
    }

    // Not even a held key carries the party across.
    Set(VariableIndex::前往霁月谷, 0);
    StandAloneOn({95, -72});
    EXPECT_TRUE(Walker::IsFree());
    driver.Hold('d', 1);
    EXPECT_EQ(GameParty::Pos(), (GridPos{96, -72}));
    EXPECT_FALSE(Walker::IsFree());
}

TEST_F(RoadStories, ZiYeIsFoundFromEitherEndOfTheBank)
{
    const std::tuple<GridPos, const char*, int> cases[] = {{{245, -104}, "粗略讲讲", 0},
                                                           {{220, -102}, "详细讲讲", 30}};
    for (const auto& [pos, answer, favor] : cases)
    {
        const int before = FavorOf(紫夜);
        Set(VariableIndex::遇见紫夜, 1);
        StandOn(pos);
        driver.Wait(3);
        driver.Press(13);
        ASSERT_TRUE(driver.WaitFor([] { return GameParty::Pos() == GridPos{237, -97}; }));
        driver.Wait(2);
        KeepPicture("by-the-river");
        EXPECT_FALSE(player.Finish(driver)) << "she has asked something";
        KeepPicture("in-the-inn");
        player.answers = {answer};
        ASSERT_TRUE(player.Finish(driver));
        player.answers.clear();
        EXPECT_TRUE(In(CityIndex::金陵城) && InParty(紫夜));
        EXPECT_EQ(FavorOf(紫夜) - before, favor);
        EXPECT_EQ(Get(VariableIndex::遇见紫夜), 3);
        EXPECT_TRUE(driver.Reachable("离开"));
    }
}

} // namespace
