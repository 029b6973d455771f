#include "Box.h"
#include "Camera.h"
#include "config/Table.h"
#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SecretPlaceLotType.h"
#include "dungeon/Delving.h"
#include "dungeon/SecretPlaceLayout.h"
#include "foundation/views/LoadingCanvas.h"
#include "state/progress/StatisticsData.h"
#include "story/StoryRuns.h"
#include "world/Land.h"

#include <set>

using enum SecretPlaceLotType;

static std::vector<SecretPlaceIndex> Dungeons()
{
    std::vector<SecretPlaceIndex> all;
    std::ranges::remove_copy(Members<SecretPlaceIndex>(), std::back_inserter(all), SecretPlaceIndex::Null);
    return all;
}

static std::vector<SecretPlaceLayout> LayoutsOf(SecretPlaceIndex dungeon)
{
    std::vector<SecretPlaceLayout> layouts;
    for (const std::string& path : SecretPlaceLayout::PathsFor(dungeon))
        layouts.push_back(SecretPlaceLayout::Read(path).value());
    return layouts;
}

// The lots that can be reached from the start without crossing one painted with these kinds.
static std::set<GridPos> Reach(const SecretPlaceLayout& layout, SecretPlace place,
                               const std::set<SecretPlaceLotType>& barred)
{
    std::set<GridPos> bars;
    for (const SecretPlaceLayout::Cell& cell : layout.cells)
        if (barred.contains(cell.painted))
            bars.insert(cell.pos);
    place.Info().ClearLotDatas();
    layout.CreateLotDatas(place);
    std::vector<GridPos> open{layout.StartOf({})};
    std::set<GridPos> reached{open.front()};
    for (std::size_t i = 0; i < open.size(); ++i)
        for (const SecretPlaceLot& next : SecretPlaceLot{place, open[i]}.GetAdjcentLots())
            if (reached.insert(next.pos).second && !bars.contains(next.pos))
                open.push_back(next.pos);
    return reached;
}

TEST_F(Delving, EveryLayoutHasAStartAnEndAndAWayToEachLot)
{
    for (const SecretPlaceIndex dungeon : Dungeons())
    {
        EXPECT_FALSE(SecretPlaceLayout::PathsFor(dungeon).empty()) << NameOf(dungeon);
        for (const std::string& path : SecretPlaceLayout::PathsFor(dungeon))
        {
            SCOPED_TRACE(path);
            const auto layout = SecretPlaceLayout::Read(path);
            ASSERT_TRUE(layout);
            EXPECT_EQ(std::ranges::count(layout->cells, 起点, &SecretPlaceLayout::Cell::painted), 1);
            EXPECT_EQ(std::ranges::count(layout->cells, 终点, &SecretPlaceLayout::Cell::painted), 1);
            // The end leads out, so nothing may lie behind it.
            EXPECT_EQ(Reach(*layout, SecretPlace(dungeon), {终点}).size(), layout->cells.size());
        }
    }
}

TEST_F(Delving, PaintedFoesGuardWhatIsExtraAndNeverTheStory)
{
    struct Row
    {
        SecretPlaceIndex dungeon{};
        int x = 0, y = 0;
    };
    const auto rows = ReadTable<Row>(
        "dungeon_stories", {{"dungeon", &Row::dungeon}, {"x", &Row::x}, {"y", &Row::y}, {"task"}, {"when"}});
    ASSERT_FALSE(rows.empty());
    const std::set guards{敌人, 精英敌人, BOSS敌人};
    for (const Row& row : rows)
    {
        const SecretPlaceLayout layout = LayoutsOf(row.dungeon).at(0);
        const GridPos pos{row.x, row.y};
        const auto cell = std::ranges::find(layout.cells, pos, &SecretPlaceLayout::Cell::pos);
        EXPECT_TRUE(cell != layout.cells.end() && cell->painted == 空地) << NameOf(row.dungeon);
        EXPECT_TRUE(Reach(layout, SecretPlace(row.dungeon), guards).contains(pos)) << NameOf(row.dungeon);
    }
    for (const SecretPlaceIndex dungeon : Dungeons())
        for (const SecretPlaceLayout& layout : LayoutsOf(dungeon))
        {
            const auto end = std::ranges::find(layout.cells, 终点, &SecretPlaceLayout::Cell::painted);
            EXPECT_TRUE(Reach(layout, SecretPlace(dungeon), guards).contains(end->pos)) << NameOf(dungeon);
        }
}

// A tile whose name is no kind of lot would be free ground.
TEST(Layouts, AreDrawnWithEveryKindOfLot)
{
    std::set<SecretPlaceLotType> painted{任务, 随机事件}; // that's what the story and chance are for
    for (const SecretPlaceIndex dungeon : Dungeons())
        for (const SecretPlaceLayout& layout : LayoutsOf(dungeon))
            for (const SecretPlaceLayout::Cell& cell : layout.cells)
                painted.insert(cell.painted);
    EXPECT_EQ(painted.size(), Members<SecretPlaceLotType>().size());
}

// The party mostly goes from neighbour to neighbour, and a board may have any shape.
TEST(Layouts, AnyNeighbourIsTwoArrowsAwayAtMost)
{
    constexpr stage::Vec2 ways[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    for (const SecretPlaceIndex dungeon : Dungeons())
        for (const SecretPlaceLayout& layout : LayoutsOf(dungeon))
            for (const auto& [from, kind] : layout.cells)
            {
                std::set<GridPos> reached;
                for (const stage::Vec2 first : ways)
                    for (const stage::Vec2 second : ways)
                        reached.insert({layout.NextFrom(from, first),
                                        layout.NextFrom(layout.NextFrom(from, first), second)});
                for (const auto& [to, other] : layout.cells)
                    if ((SecretPlaceLayout::CentreOf(from) - SecretPlaceLayout::CentreOf(to)).Length() <= 2)
                        EXPECT_TRUE(reached.contains(to)) << NameOf(dungeon) << ' ' << from.x << ' ' << from.y
                                                          << " to " << to.x << ' ' << to.y;
            }
}

static std::ptrdiff_t PiecesInTheBag()
{
    return std::ranges::count_if(GameParty::ItemList(),
                                 [](const GameItemPtr& item) { return item->IsEquipment(); });
}

struct Plot : StoryRuns
{
    static void Set(const std::string& given) { Give(given); }
};

// How the story must stand for a dungeon to have the lot of a task. Those that end in a city, and not at
// the cards, are played in StoriesTest.cpp alone.
static const std::map<SecretPlaceIndex, std::string> stories{
    {SecretPlaceIndex::关外_野猪洞, "task(寻找李小虎) 寻找李小虎=1"},
    {SecretPlaceIndex::关外_山寨, "task(围剿黑风寨)"},
    {SecretPlaceIndex::关外_狼穴, "task(狩猎雪狼王)"},
    {SecretPlaceIndex::关中_老鼠窝, "task(鼠妖之祸) 鼠妖支线=2"},
    {SecretPlaceIndex::关中_圣天教, "task(圣天教之祸) 圣天教主线=4"},
    {SecretPlaceIndex::中原_邪派据点, "task(剿灭逆天盟据点) 剿灭逆天盟据点=1"},
    {SecretPlaceIndex::中原_邪派密道, "task(剿灭逆天盟) 剿灭逆天盟=1"},
    {SecretPlaceIndex::中原_邪派总舵, "剿灭逆天盟=2 has(神鬼令)"},
    {SecretPlaceIndex::中原_将军墓, "task(阻止魔族取得魔器) 阻止魔族取得魔器=1"},
    {SecretPlaceIndex::中原_浅滩漩涡, "净化灵脉的材料=1"},
    {SecretPlaceIndex::中原_黑袍尊者密道, "task(骷髅兵的玉佩) 骷髅兵支线=4 参加武林大会=1"},
    {SecretPlaceIndex::江南_竹林, "task(赶走野狼帮) 赶走野狼帮=1"},
    {SecretPlaceIndex::江南_帮派据点, "task(狐姥姥的委托) 狐姥姥的委托=2"},
    {SecretPlaceIndex::江南_蜘蛛洞, "狐姥姥的委托=4"},
    {SecretPlaceIndex::江南_杀手据点, "task(抢回薛万财的货) 前往西蜀=3"},
    {SecretPlaceIndex::江南_罗刹堂密道, "追杀暗星=2"},
    {SecretPlaceIndex::西蜀_蚩尤冢, "task(寻找破界珠) 破界珠支线=1"},
    {SecretPlaceIndex::西蜀_魔渊, "task(开启魔渊封印) 广野原主线=3"},
    {SecretPlaceIndex::灵汐派_禁地, "task(前往禁地查看) 最终决战=1"},
    {SecretPlaceIndex::北荒_赤练蜘蛛洞, "拜见宁婆婆=1"},
    {SecretPlaceIndex::北荒_遗迹, "魔劫降临主线=3"},
    {SecretPlaceIndex::东海_龙宫, "task(东海龙宫取神农鼎) 神农鼎=2"},
};

// On arrival all lots are in sight, and the panels hide none.
static void ExpectLotsClear(const stage::Driver& driver)
{
    const stage::Rect seen = stage::Camera::Main()->Seen();
    for (const auto& [pos, lot] : GameParty::GetSecretPlaceInfo()->lotDatas)
        for (const stage::Vec2 corner : {stage::Vec2{0, 0.9f}, {0, -0.9f}, {0.8f, 0}, {-0.8f, 0}})
        {
            const stage::Vec2 place = SecretPlaceLayout::CentreOf(pos) + corner;
            EXPECT_TRUE(seen.Contains(place)) << pos.x << ", " << pos.y << " is out of sight";
            const stage::Vec2 point = stage::Camera::Main()->ToWindow(place);
            for (const char* panel : {"地名", "伤势", "奖励进度", "退出副本", "盘缠", "栏"})
                EXPECT_FALSE(driver.Shows(panel) && driver.Find(panel)->Get<stage::Box>().UnderPoint(point))
                    << pos.x << ", " << pos.y << " lies under " << panel;
        }
}

TEST_F(Delving, EveryDungeonIsWalkedToItsEndAndLeftByItsExit)
{
    constexpr GridPos cameFrom{56, -23};
    const std::map<SecretPlaceIndex, GridPos> exitsWithoutADoor{
        {SecretPlaceIndex::西蜀_密道, {-11, -158}}, {SecretPlaceIndex::中原_邪派密道, {140, -38}}};
    std::set<SecretPlaceLotType> unmet{敌人,     精英敌人, BOSS敌人, 篝火,     恢复, 增益,     装备盲盒,
                                       魂石盲盒, 装备重铸, 魂石重铸, 黑市商人, 材料, 随机奖励, 随机事件};
    // The map is left empty: what happens there after each exit isn't tested here.
    auto map = stage::Scenes::Describe(static_cast<int>(SceneIndex::WorldMapScene),
                                       {"WorldMapScene", [](stage::Object&)
                                        {
                                            LoadingCanvas::LoadingEnd();
                                        }});
    player.skips = true;
    const auto walk = [&](SecretPlaceIndex dungeon)
    {
        GameParty::Pos() = cameFrom;
        if (stories.contains(dungeon))
        {
            Plot::Set(stories.at(dungeon));
            unmet.insert(任务);
        }
        ASSERT_TRUE(explorer.Enter(dungeon));
        driver.Wait(std::getenv("RUN_PICTURES") ? 1 : 0); // until the lots have turned over
        KeepPicture("各副本-" + std::string(NameOf(dungeon)));
        ExpectLotsClear(driver);
        const auto approach = [&](GridPos goal)
        {
            return std::ranges::all_of(Explorer::WayTo(goal),
                                       [&](GridPos pos) { return explorer.Improvise(pos); });
        };
        for (const SecretPlaceLotType kind : std::set(unmet))
            if (const auto pos = Explorer::Find(kind))
            {
                ASSERT_TRUE(approach(*pos) && explorer.Improvise(*pos)) << NameOf(kind);
                EXPECT_TRUE(Explorer::Lot(*pos).Explored()) << NameOf(kind);
                unmet.erase(kind);
            }
        EXPECT_FALSE(unmet.contains(任务));
        ASSERT_TRUE(approach(Explorer::Find(终点).value()));

        const int cards = dungeon == SecretPlaceIndex::落华寺降魔阵 ? 0 : std::min(Progress() / 100, 8);
        const auto pieces = PiecesInTheBag();
        ASSERT_TRUE(explorer.WalkToEnd());
        EXPECT_EQ(PiecesInTheBag(), pieces + cards);
        EXPECT_EQ(stage::Scenes::Current(), static_cast<int>(SceneIndex::WorldMapScene));

        const auto door = Land::Get().PosOf(dungeon);
        const GridPos off = GameParty::Pos() - door.value_or(cameFrom);
        if (exitsWithoutADoor.contains(dungeon))
            EXPECT_EQ(GameParty::Pos(), exitsWithoutADoor.at(dungeon));
        else
            EXPECT_LE(std::abs(off.x) + std::abs(off.y), door ? 2 : 0);
    };
    const char* only = std::getenv("STORY_RUN"); // for those who draw one of them
    for (const SecretPlaceIndex dungeon : Dungeons())
    {
        SCOPED_TRACE(NameOf(dungeon));
        if (!HasFatalFailure() && (!only || NameOf(dungeon).find(only) != std::string_view::npos))
            walk(dungeon);
    }
    stage::Scenes::Describe(static_cast<int>(SceneIndex::WorldMapScene), std::move(map));
    if (only)
        return;
    EXPECT_TRUE(unmet.empty());
    EXPECT_EQ(GameParty::StatisticsData().SPCompleteCount, std::ssize(Dungeons()));
}
