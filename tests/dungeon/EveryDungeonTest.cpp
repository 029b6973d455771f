#include "config/Table.h"
#include "dungeon/Delving.h"
#include "world/Land.h"

#include <set>

using enum SecretPlaceLotType;

static std::vector<SecretPlaceIndex> Dungeons()
{
    std::vector<SecretPlaceIndex> all;
    std::ranges::remove_copy(Members<SecretPlaceIndex>(), std::back_inserter(all), SecretPlaceIndex::Null);
    return all;
}

// The end leads out, so nothing may lie behind it.
static std::size_t CountReachable(const SecretPlaceLayout& layout, SecretPlace place)
{
    place.Info().ClearLotDatas();
    layout.CreateLotDatas(place);
    std::vector<GridPos> open{layout.StartOf({})};
    std::set<GridPos> reached{open.front()};
    for (std::size_t i = 0; i < open.size(); ++i)
        for (const SecretPlaceLot& next : SecretPlaceLot{place, open[i]}.GetAdjcentLots())
            if (reached.insert(next.pos).second && next.LotType() != 终点)
                open.push_back(next.pos);
    return reached.size();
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
            EXPECT_EQ(CountReachable(*layout, SecretPlace(dungeon)), layout->cells.size());
        }
    }
}

TEST(Layouts, LeaveTheLotsOfTheStoryFree)
{
    struct Row
    {
        SecretPlaceIndex dungeon{};
        int x = 0, y = 0;
    };
    const auto rows = ReadTable<Row>(
        "dungeon_stories", {{"dungeon", &Row::dungeon}, {"x", &Row::x}, {"y", &Row::y}, {"task"}, {"when"}});
    ASSERT_FALSE(rows.empty());
    for (const Row& row : rows)
    {
        const auto cells =
            SecretPlaceLayout::Read(SecretPlaceLayout::PathsFor(row.dungeon).at(0)).value().cells;
        const auto cell = std::ranges::find(cells, GridPos{row.x, row.y}, &SecretPlaceLayout::Cell::pos);
        EXPECT_TRUE(cell != cells.end() && cell->painted == 空地) << NameOf(row.dungeon);
    }
}

static std::ptrdiff_t PiecesInTheBag()
{
    return std::ranges::count_if(GameParty::ItemList(),
                                 [](const GameItemPtr& item) { return item->IsEquipment(); });
}

TEST_F(Delving, EveryDungeonIsWalkedToItsEndAndLeftByItsExit)
{
    constexpr GridPos cameFrom{56, -23};
    const std::map<SecretPlaceIndex, GridPos> exitsWithoutADoor{{SecretPlaceIndex::西蜀_密道, {-11, -158}},
                                                                {SecretPlaceIndex::中原_邪派密道, cameFrom}};
    std::set<SecretPlaceLotType> unmet{敌人,     精英敌人, BOSS敌人, 篝火,     恢复, 增益,     装备盲盒,
                                       魂石盲盒, 装备重铸, 魂石重铸, 黑市商人, 材料, 随机奖励, 随机事件};
    // What the map has to tell at its many exits is not at issue here.
    auto map = stage::Scenes::Describe(static_cast<int>(SceneIndex::WorldMapScene),
                                       {"WorldMapScene", [](stage::Object&)
                                        {
                                            LoadingCanvas::LoadingEnd();
                                        }});
    player.skips = true;
    const auto walk = [&](SecretPlaceIndex dungeon)
    {
        GameParty::Pos() = cameFrom;
        ASSERT_TRUE(explorer.Enter(dungeon));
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
    for (const SecretPlaceIndex dungeon : Dungeons())
    {
        SCOPED_TRACE(NameOf(dungeon));
        if (!HasFatalFailure())
            walk(dungeon);
    }
    stage::Scenes::Describe(static_cast<int>(SceneIndex::WorldMapScene), std::move(map));
    EXPECT_TRUE(unmet.empty());
    EXPECT_EQ(GameParty::StatisticsData().SPCompleteCount, 56);
}
