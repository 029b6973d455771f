#include "Camera.h"
#include "Sprite.h"
#include "Templates.h"
#include "config/names/CityIndex.h"
#include "config/names/Direction.h"
#include "config/names/SpecialEventIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "story/SpecialEvent.h"
#include "story/StoryRuns.h"
#include "world/Land.h"
#include "world/Walker.h"
#include "world/WorldMapItem.h"
#include "world/events/EventSprite.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapVerbs.h"
#include "world/events/Nearby.h"

#include <set>

namespace
{

using Event = SpecialEventIndex;

class SpecialEvents : public StoryRuns
{
protected:
    static SpecialEvent& Of(Event index)
    {
        return dynamic_cast<SpecialEvent&>(*GameEventManager::GetFixedEvent(*Land::Get().PosOf(index)));
    }
    void StandOn(GridPos pos)
    {
        Story::Set(VariableIndex::灵汐派下山, 2);
        GameParty::CityIndex() = CityIndex::Null;
        GameParty::Pos() = pos;
        GameParty::GotoCurrentScence();
        ASSERT_TRUE(player.Finish(driver));
    }
};

TEST_F(SpecialEvents, FollowTheStory)
{
    const struct
    {
        Event event;
        const char* given;
        bool active, passable;
        std::string seen;
    } cases[] = {
        {Event::潼关守卫, "圣天教主线=12", true, false, ""},
        {Event::古城遗迹, "", true, false, ""},
        {Event::古城遗迹, "task(前往烈阳古城) 烈阳古城=1", true, false, "古城地穴赤炎蝎王"},
        {Event::断桥, "修复断桥=2", true, false, ""},
        {Event::骷髅兵, "拜访太玄门=1", true, false, "骷髅兵"},
        {Event::骷髅兵, "拜访太玄门=1 海上寻仙=1", false, false, ""},
        {Event::骷髅兵, "拜访太玄门=1 海上寻仙=1 骷髅兵支线=5", true, false, "骷髅兵"},
        {Event::西蜀密道入口, "", true, false, ""},
        {Event::西蜀密道入口, "西蜀密道=1", true, true, "洞口"},
        {Event::广野原结界, "广野原主线=4", true, false, "结界"},
        {Event::广野原结界, "广野原主线=5", true, true, ""},
        {Event::绿色晶石, "绿色晶石=1 紫色晶石=2", true, false, "水晶-灰"},
        {Event::绿色晶石, "绿色晶石=2", true, false, "水晶-绿"},
        {Event::阵眼2, "九转乾坤阵=1", true, false, ""},
        {Event::阵眼2, "九转乾坤阵=1 阵眼1=1", true, false, "阵眼"},
        {Event::传送门1, "", false, true, ""},
    };
    for (const auto& [index, given, active, passable, seen] : cases)
    {
        SCOPED_TRACE(std::string(NameOf(index)) + ' ' + given);
        Morning();
        Give(given);
        const EventLook look = Of(index).Look();
        EXPECT_EQ(Of(index).isActive(), active);
        EXPECT_EQ(Of(index).isPassable(), passable);
        EXPECT_EQ(look.picture.substr(look.picture.rfind('/') + 1) + look.figure, seen);
    }
}

// Whoever talks on the road has the events, gates and towns around in view.
TEST_F(SpecialEvents, AreAtHandForWhoeverSpeaksOfThem)
{
    const struct
    {
        GridPos pos;
        const char* given;
        std::vector<std::string> things;
        const char* figure = "";
    } cases[] = {
        {Of(Event::断桥).pos, "", {"路旁/断口"}},
        {Of(Event::荷叶桥).pos + GridPos{1, 0}, "", {}},
        {Of(Event::荷叶桥).pos + GridPos{1, 0}, "荷叶桥=1", {"路旁/荷叶"}},
        {Of(Event::潼关守卫).pos, "", {"舆图/景物/潼关", "舆图/景物/关墙"}},
        {Of(Event::绿色晶石).pos, "", {"奇遇/水晶-灰"}},
        {Of(Event::绿色晶石).pos, "绿色晶石=2 女娲石=3", {"奇遇/水晶-绿", "奇遇/女娲石"}},
        {Of(Event::糟蹋庄稼的野猪).pos + GridPos{0, 1}, "糟蹋庄稼的野猪=1", {"舆图/城镇/平安村"}, "野猪王"},
        {Of(Event::糟蹋庄稼的野猪).pos + GridPos{0, 1}, "糟蹋庄稼的野猪=2", {"舆图/城镇/平安村"}},
        {CityConfig::GetCityPos(CityIndex::落华寺).value() + GridPos{0, -1}, "", {"舆图/城镇/落华寺"}},
    };
    for (const auto& [pos, given, things, figure] : cases)
    {
        SCOPED_TRACE(given);
        Morning();
        Give(given);
        GameParty::Pos() = pos;
        std::vector<std::string> seen;
        for (const Nearby::Thing& thing : Nearby::Things())
            seen.push_back(thing.picture.substr(thing.picture.find('/') + 1));
        EXPECT_EQ(seen, things);
        EXPECT_EQ(Nearby::Figure(), figure);
    }
}

// A picture or a dress that is missing is an error in the log.
TEST_F(SpecialEvents, AreSeenOnTheirTiles)
{
    Give("糟蹋庄稼的野猪=1 task(前往烈阳古城) 圣天教主线=6 古魔降临=1 拜访太玄门=1 骷髅兵支线=1 遇见紫夜=2 "
         "前往西蜀=4 "
         "西蜀密道=2 魔劫降临主线=4 紫色晶石=2 红色晶石=2 女娲石=3 九转乾坤阵=1 阵眼1=1");
    StandOn({64, -6});
    int seen = 0;
    for (const Event index : Members<Event>())
    {
        const EventLook look = Of(index).Look();
        if (look.picture.empty() && look.figure.empty())
            continue;
        Story::PutOn(Of(index).pos + GridPos{-1, -1}, Direction::Up);
        driver.Wait(0.6f);
        EXPECT_TRUE(Of(index).spriteObj) << NameOf(index);
        KeepPicture(std::string(NameOf(index)));
        seen++;
    }
    EXPECT_EQ(seen, 25);
}

TEST_F(SpecialEvents, TheHuntedOneStandsWhereTheRunHasPutHim)
{
    const GridPos home = *Land::Get().PosOf(Event::陆鼎天), hidden{-20, -110};
    Give("task(追杀陆鼎天) 陆鼎天坐标x=-20 陆鼎天坐标y=-110");
    StandOn({64, -6});
    EXPECT_FALSE(GameEventManager::checkPassable(hidden));
    EXPECT_EQ(GameEventManager::GetFixedEvent(home), nullptr);

    Morning();
    StandOn({64, -6});
    EXPECT_EQ(GameEventManager::GetFixedEvent(hidden), nullptr);
}

Script SeeOff(const SpecialEvent* event)
{
    co_await event->Leave();
}

TEST_F(SpecialEvents, LeavingEndsWhetherItIsSeenOrNot)
{
    StandOn(Of(Event::云雾).pos + GridPos{0, 1});
    SeeOff(&Of(Event::云雾)).Start();
    driver.Wait(0.6f);
    KeepPicture("fog-lifts");
    EXPECT_FALSE(Walker::IsFree());
    driver.Wait(0.7f);
    EXPECT_TRUE(Walker::IsFree());

    SeeOff(&Of(Event::玄武)).Start();
    EXPECT_TRUE(Walker::IsFree());
}

// No story opens them, so they never fire by themselves.
TEST_F(SpecialEvents, TheTeleportGatesLeadToEachOther)
{
    StandOn({64, -6});
    for (const auto& [gate, tile, facing] : {std::tuple(Event::传送门1, GridPos{66, 29}, Direction::Left),
                                             {Event::传送门2, GridPos{83, 30}, Direction::Right}})
    {
        Of(gate).EventTigger({});
        EXPECT_EQ(GameParty::Pos(), tile);
        EXPECT_EQ(GameParty::Direction(), facing);
        EXPECT_TRUE(Land::Get().CanStand(tile, false));
        EXPECT_TRUE(Walker::IsFree());
    }
}

TEST_F(SpecialEvents, LightRunsThroughACrystalOnceItIsAwake)
{
    StandOn(*Land::Get().PosOf(Event::绿色晶石) + GridPos{0, -1});
    const SpecialEvent& crystal = Of(Event::绿色晶石);
    const auto framesSeen = [&]
    {
        std::set<const stage::Picture*> frames;
        const auto& light = stage::Bind<stage::Sprite>(crystal.spriteObj->Owner(), "流光");
        for (int look = 0; look < 20; ++look, driver.Wait(0.1f))
            if (light.Showing())
                frames.insert(light.picture.get());
        return frames.size();
    };
    EXPECT_EQ(framesSeen(), 0u);
    Give("绿色晶石=2");
    crystal.ReloadEvent();
    EXPECT_EQ(framesSeen(), 6u);
}

Script Glide(GridPos to)
{
    co_await Story::GlideTo(to);
}

TEST_F(SpecialEvents, TheCameraGlidesAfterTheParty)
{
    const GridPos from{-4, -152}, to{-11, -158};
    const auto behind = [&]
    {
        return stage::Camera::Main()->Owner().position.x - WorldMapItem::GetPosWithTilemapLocation(to).x;
    };
    StandOn(from);
    Glide(to).Start();
    driver.Wait(0.3f);
    EXPECT_EQ(GameParty::Pos(), to);
    EXPECT_NEAR(behind(), 3.5f, 1);
    EXPECT_FALSE(Walker::IsFree());
    driver.Wait(0.5f);
    EXPECT_FLOAT_EQ(behind(), 0);
    EXPECT_TRUE(Walker::IsFree());
}

} // namespace
