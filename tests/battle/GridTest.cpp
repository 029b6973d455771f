#include "battle/BattleGrid.h"

#include "Arena.h"
#include "Camera.h"
#include "Errors.h"
#include "Resources.h"
#include "Scenes.h"
#include "Screen.h"
#include "Sprite.h"
#include "Stage.h"
#include "battle/BattleField.h"
#include "battle/BattleManager.h"
#include "battle/BattleMapDress.h"
#include "battle/EnemySlots.h"
#include "battle/screens/BattleGround.h"
#include "config/names/BattleGridIndex.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SpecialEventIndex.h"
#include "content/EnemyGroup.h"
#include "dungeon/SecretPlaceData.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "state/GamePartyData.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

using namespace stage;

namespace
{

const std::vector<std::string> folders{"小场景", "通用", "荒地", "雪地", "沙漠"};

struct BattleMaps : testing::Test
{
    ~BattleMaps() override { Resources::SetFolders(usualFolders); }

    // Lays a changed copy over one of the game's maps.
    void Spoil(const std::string& name, const std::string& good, const std::string& bad)
    {
        Resources::SetFolders(usualFolders);
        const std::string path = "maps/战斗场景/" + name + ".tmx";
        std::string text = Resources::Text(path);
        text.replace(text.find(good), good.size(), bad);
        const std::filesystem::path top = testing::TempDir() + "spoilt";
        std::filesystem::create_directories((top / path).parent_path());
        std::ofstream(top / path) << text;
        std::vector<std::string> all = usualFolders;
        all.insert(all.begin(), top.string());
        Resources::SetFolders(all);
    }

    Arena arena;
    Errors errors;
    const std::vector<std::string> usualFolders = Resources::Folders();
};

// The cells, and how many steps away each is.
std::map<GridPos, int> ReachedFrom(const BattleGrid& grid, GridPos start)
{
    std::map<GridPos, int> reached{{start, 0}};
    std::vector<GridPos> open{start};
    for (std::size_t i = 0; i < open.size(); i++)
        for (const GridPos step : BattleField::steps)
            if (const GridPos next = open[i] + step;
                grid.Passable(next) && reached.try_emplace(next, reached.at(open[i]) + 1).second)
                open.push_back(next);
    return reached;
}

void ExpectRoomFor(const BattleGrid& grid, GameEventType type)
{
    for (const EnemyGroup& group : EnemyGroup::GetEnemyGroups(type))
    {
        auto enemies = group.GetEnemyList();
        BattleField field;
        std::set<GridPos> cells;
        for (const GameEnemy* enemy : grid.LoadEnemyList(field, enemies))
            cells.insert(enemy->currentPos);
        EXPECT_EQ(cells.size(), group.indexList.size()) << NameOf(type) << " on " << grid.name;
    }
}

struct Kind
{
    BattlerRole role;
    int count;
    EnemyGrade grade = EnemyGrade::Minion;
};

// The number of each enemy's marker, on a map with sixteen.
std::vector<int> MarkersOf(BattleGridIndex index, const std::vector<Kind>& kinds)
{
    std::vector<EnemyData> data(kinds.size());
    std::vector<const EnemyData*> enemies;
    for (std::size_t i = 0; i < kinds.size(); ++i)
    {
        data[i].role = kinds[i].role;
        data[i].grade = kinds[i].grade;
        enemies.insert(enemies.end(), static_cast<std::size_t>(kinds[i].count), &data[i]);
    }
    const std::vector<BattlerPosition> markers(16);
    std::vector<int> numbers;
    for (const BattlerPosition* marker : EnemySlots::Assign(index, markers, enemies))
        numbers.push_back(marker ? static_cast<int>(marker - markers.data()) : -1);
    return numbers;
}

} // namespace

TEST_F(BattleMaps, EveryCellCanBeReachedAndSeen)
{
    for (const std::string& folder : folders)
        EXPECT_GE(BattleGrid::NamesIn(folder).size(), 3u) << folder;
    for (const std::string& name : BattleGrid::AllNames())
    {
        const BattleGrid grid = BattleGrid::Load(name).value();
        const std::map<GridPos, int> reached = ReachedFrom(grid, grid.actorPositions.front().cell);
        // Not the markers alone: skills throw units onto any free cell.
        for (int x = grid.tiles.left; x < grid.tiles.left + grid.tiles.width; ++x)
            for (int y = grid.tiles.bottom; y < grid.tiles.bottom + grid.tiles.height; ++y)
                EXPECT_EQ(reached.contains({x, y}), grid.Passable({x, y})) << name << " " << x << ", " << y;
        for (const auto& [cell, steps] : reached)
            EXPECT_TRUE(grid.mapBounds.Contains(BattleField::GetPosWithTilemapLocation(cell))) << name;
        if (name == "金陵城-单挑")
            EXPECT_EQ(grid.actorPositions.size(), 1u);
        else
            EXPECT_GE(grid.actorPositions.size(), GameParty::EmbattleIndexList().size()) << name;
    }
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(BattleMaps, NobodyIsFartherAwayThanTheComputerLooks)
{
    constexpr int farthest = 50;
    for (const std::string& name : BattleGrid::AllNames())
    {
        const BattleGrid grid = BattleGrid::Load(name).value();
        for (const BattlerPosition& marker : grid.enemyPositions)
            for (const auto& [cell, steps] : ReachedFrom(grid, marker.cell))
                EXPECT_LE(steps, farthest)
                    << name << " from " << marker.name << " to " << cell.x << ", " << cell.y;
    }
}

TEST_F(BattleMaps, EachHoldsAllWhoCanComeToIt)
{
    using enum GameEventType;
    const std::map<std::string, std::vector<GameEventType>> stories{
        {"永安城", {恶霸}},
        {"黄土村", {黄土村魔族}},
        {"烈阳古城", {赤炎蝎王}},
        {"九黎城", {九黎城护卫, 冰魔_魔}},
        {"九黎大殿", {古魔寒獗}},
        {"洛阳城", {洛阳呼延昭}},
        {"汪宅", {汪夫人}},
        {"洛阳街头", {教训岳野}},
        {"正武派", {逆天盟来袭}},
        {"漩涡", {玄龟}},
        {"武林大会", {岳千山, 武林大会比武一, 武林大会比武二, 武林大会比武三}},
        {"落华寺", {落华寺僧人BOSS}},
        {"最终决战", {陆鼎天逃走, 试炼1, 试炼2, 试炼3, 试炼4, 试炼5, 试炼6, 试炼7, 试炼8, 试炼9}},
        {"抚远镇", {抚远镇炎舞}},
        {"灵汐派", {灵汐派杀手}},
        {"太玄门", {太玄门呼延昭}},
        {"金陵城-单挑", {地痞王老二}},
        {"金陵城-群殴", {地痞王老二}},
        {"圣天教", {圣天教主}},
        {"密道", {僧人精英}},
        {"邪派密道", {邪派长老}},
        {"武义村", {武义村夏菡柳}},
        {"将军墓", {将军墓炎舞}},
        {"蜘蛛洞", {蛛妖女王}},
        {"总舵", {申屠狂, 申屠狂魔化}},
        {"龙宫", {龙宫虾兵群}},
        {"禁地", {陆鼎天禁地}},
        {"魔渊", {陆鼎天魔渊}},
        {"魔渊口", {炎魔统领_魔}},
        {"兽坑", {狻猊王, 狻猊王_魔}},
        {"阵前", {广野原呼延昭}},
        {"龟屿", {万年玄土龟}},
    };
    for (const auto& [name, types] : stories)
        for (const GameEventType type : types)
            ExpectRoomFor(BattleGrid::Load(name).value(), type);
    // All foes but those of the trials may be met on any of these maps.
    for (const std::string& folder : folders)
        for (const std::string& name : BattleGrid::NamesIn(folder))
        {
            const BattleGrid grid = BattleGrid::Load(name).value();
            for (const GameEventType type : Members<GameEventType>())
                if (type < 试炼1)
                    ExpectRoomFor(grid, type);
        }
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(BattleMaps, EnemiesOfAKindStandTogetherAndTheStrongChooseFirst)
{
    using enum BattleGridIndex;
    using enum BattlerRole;
    using Numbers = std::vector<int>;
    EXPECT_EQ(MarkersOf(BattleGrid_1_1, {{侠客, 3}}), (Numbers{1, 2, 3}));
    EXPECT_EQ(MarkersOf(BattleGrid_1_1, {{游侠, 2}}), (Numbers{6, 8}));
    EXPECT_EQ(MarkersOf(BattleGrid_1_1, {{刺客, 1}, {铁卫, 1}}), (Numbers{7, 2}));
    EXPECT_EQ(MarkersOf(BattleGrid_1_1, {{侠客, 7}}), (Numbers{0, 1, 2, 3, 4, 6, 8}));
    EXPECT_EQ(MarkersOf(BattleGrid_1_3, {{铁卫, 2}, {刺客, 1, EnemyGrade::BOSS}}), (Numbers{0, 2, 1}));
    EXPECT_EQ(MarkersOf(BattleGrid_1_3, {{术士, 3}}), (Numbers{7, 8, 4}));
    // No row has a middle left for the third.
    EXPECT_EQ(MarkersOf(BattleGrid_1_1, {{铁卫, 1}, {侠客, 1}, {刺客, 1}}), (Numbers{2, 7, 0}));
    EXPECT_EQ(MarkersOf(金陵城, {{侠客, 4}}), (Numbers{0, 1, 2, 9}));
    EXPECT_EQ(MarkersOf(最终决战, {{侠客, 2}, {游侠, 2}}), (Numbers{0, 1, 15, 14}));
    EXPECT_EQ(MarkersOf(BattleGrid_1_1, {{侠客, 11}}).back(), -1);
}

TEST_F(BattleMaps, NamedMarkersGoToTheirKindAndNobodyStaysWithoutACell)
{
    const BattleGrid grid = BattleGrid::Load("落华寺").value();
    std::vector<std::unique_ptr<GameEnemy>> enemies;
    for (int i = 0; i < 12; ++i)
        enemies.push_back(std::make_unique<GameEnemy>(i == 3  ? EnemyIndex::武僧BOSS
                                                      : i < 8 ? EnemyIndex::郊狼
                                                              : EnemyIndex::野猪));
    BattleField field;
    const std::vector<GameEnemy*> placed = grid.LoadEnemyList(field, enemies);

    ASSERT_EQ(placed.size(), 8u);
    EXPECT_EQ(enemies.size(), 8u);
    for (const BattlerPosition& marker : grid.enemyPositions)
        EXPECT_EQ(field.GetBattler(marker.cell)->direction, marker.direction);
    EXPECT_EQ(placed[3]->currentPos, grid.enemyPositions.front().cell);
    EXPECT_TRUE(GameParty::EnemyAtlasDic().contains(EnemyIndex::郊狼));
    EXPECT_FALSE(GameParty::EnemyAtlasDic().contains(EnemyIndex::野猪));
}

TEST_F(BattleMaps, TheLineUpKeepsItsGapsWhereThereIsRoom)
{
    const std::vector two{&arena.Join(CharacterIndex::zud), &arena.Join(CharacterIndex::顾梦瑶)};
    std::vector<CharacterIndex>& slots = GameParty::EmbattleIndexList();
    std::swap(slots[0], slots[7]);

    const BattleGrid wide = BattleGrid::Load("洛阳城").value(),
                     alley = BattleGrid::Load("金陵城-单挑").value();
    BattleField field;
    EXPECT_EQ(wide.LoadActorList(field), (std::vector{two[1], two[0]}));
    EXPECT_EQ(two[0]->currentPos, wide.actorPositions[7].cell);
    EXPECT_EQ(alley.LoadActorList(field), std::vector{two[1]});
}

TEST_F(BattleMaps, ABrokenOrMissingOneIsNamedAndAGeneralOneTaken)
{
    EXPECT_EQ(BattleGrid::Load("雪地", 99)->name, BattleGrid::NamesIn("雪地").back());
    const auto expectRefusal = [&](const std::optional<BattleGrid>& grid, const std::string& named)
    {
        EXPECT_TRUE(grid.value().name.starts_with("通用/"));
        ASSERT_FALSE(errors.said.empty());
        EXPECT_NE(errors.said[0].find(named), std::string::npos) << errors.said[0];
        errors.said.clear();
    };
    expectRefusal(BattleGrid::Load("蓬莱"), "蓬莱.tmx");
    expectRefusal(BattleGrid::Load("海上", 0), "海上");

    const std::pair<const char*, const char*> faults[]{
        {"</map>", "<"},
        {"BattleGrid_1_1", "BattleGrid_9_9"},
        {"BattleGrid_1_1", "BattleGrid_2_3"}, // which needs more markers
        {"name=\"land\"", "name=\"sea\""},
        {"name=\"actors\"", "name=\"others\""},
        {"name=\"bounds\"", "name=\"\""},
        {"name=\"start\"", "name=\"strat\""},
        {"name=\"EnemyPos(0)\"", "name=\"野朱\""},
        {"\"Left\"", "\"West\""},
    };
    for (const auto& [good, bad] : faults)
    {
        SCOPED_TRACE(bad);
        Spoil("永安城", good, bad);
        expectRefusal(BattleGrid::Load("永安城"), "永安城.tmx");
    }
}

TEST_F(BattleMaps, AFightInADungeonIsFoughtThere)
{
    auto& visit = GameParty::partyData->secretPlaceData;
    visit = std::make_unique<SecretPlaceData>();
    for (const SecretPlaceIndex dungeon : Members<SecretPlaceIndex>())
        if (dungeon != SecretPlaceIndex::Null)
        {
            *visit = {dungeon};
            EXPECT_TRUE(BattleMapDress::At({})) << NameOf(dungeon);
        }
    visit->index = SecretPlaceIndex::东海_龙宫;
    arena.Enter(GameEventType::龙宫虾兵);
    EXPECT_EQ(BattleManager::battleGrid->tiles.properties.Text("backdrop"), "龙宫");
    arena.Enter(GameEventType::龙宫虾兵群, 1);
    EXPECT_EQ(BattleManager::battleGrid->name, "龙宫");
    visit.reset();
    arena.Enter(GameEventType::江南古魔炎, 1);
    EXPECT_EQ(BattleManager::battleGrid->tiles.properties.Text("backdrop"), "竹林") << "a dress of its own";
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST_F(BattleMaps, EveryBridgeLeadsAcross)
{
    for (const std::string& name : BattleGrid::AllNames())
    {
        const BattleGrid grid = BattleGrid::Load(name).value();
        const auto isBridge = [&](GridPos cell)
        {
            return grid.Passable(cell) && grid.tiles.Tiles("pools").At(cell.x, cell.y);
        };
        const auto reachesABank = [&](GridPos cell, GridPos way)
        {
            while (isBridge(cell))
                cell = cell + way;
            return grid.Passable(cell);
        };
        for (const auto& [cell, steps] : ReachedFrom(grid, grid.actorPositions.front().cell))
            if (isBridge(cell))
                EXPECT_TRUE((reachesABank(cell, {1, 0}) && reachesABank(cell, {-1, 0})) ||
                            (reachesABank(cell, {0, 1}) && reachesABank(cell, {0, -1})))
                    << name << " " << cell.x << ", " << cell.y;
    }
}

TEST_F(BattleMaps, AStoryCanChangeTheDressAlone)
{
    arena.Enter(GameEventType::古魔降临, 1);
    EXPECT_EQ(BattleManager::battleGrid->name, "通用/2-双桥");
    EXPECT_EQ(BattleManager::battleGrid->tiles.properties.Text("backdrop"), "海天");
    GameParty::CityIndex() = none<CityIndex>;
    GameParty::partyData->time = GameParty::stepPerDay * 3 / 4;
    arena.Enter(GameEventType::古魔降临, 1);
    EXPECT_EQ(BattleManager::battleGrid->tiles.properties.Text("backdrop"), "海天-夜晚");
    GameParty::CityIndex() = CityIndex::抚州城;
    arena.Enter(GameEventType::汪夫人, 1);
    EXPECT_EQ(BattleManager::battleGrid->tiles.properties.Text("backdrop"), "江畔")
        << "a town is seen by day";
}

TEST_F(BattleMaps, TheMoonShinesOnRoadsByNight)
{
    const GridPos road = Land::Get().PosOf(SpecialEventIndex::黑袍尊者).value();
    const GridPos flight = Land::Get().PosOf(SpecialEventIndex::胡长老).value();
    GameParty::CityIndex() = none<CityIndex>;
    GameParty::partyData->time = GameParty::stepPerDay / 4;
    EXPECT_FALSE(BattleMapDress::At(road)->night);
    EXPECT_EQ(BattleMapDress::Named("塬上", flight)->name, "塬上");
    GameParty::partyData->time = GameParty::stepPerDay / 2;
    EXPECT_FALSE(BattleMapDress::At(road)->night) << "while the sun goes down";
    GameParty::partyData->time = GameParty::stepPerDay * 3 / 4;
    std::set<std::string> backdrops;
    for (int along = 0; along < 72; along += 8) // the land changes its dress on the way
    {
        const BattleMapDress* dress = BattleMapDress::At(road + GridPos{along, 0});
        ASSERT_TRUE(dress);
        EXPECT_TRUE(dress->SuitsTheHour()) << dress->name;
        backdrops.insert(dress->Backdrop());
    }
    EXPECT_GT(backdrops.size(), 1u);
    EXPECT_NE(BattleMapDress::Named("塬上", flight)->name, "塬上") << "the moon shone on the talk before it";
    EXPECT_EQ(BattleMapDress::Named("山道", Land::Get().PosOf(SpecialEventIndex::牛半山打劫).value())->name,
              "山道")
        << "the pass has a night, too";
    GameParty::CityIndex() = CityIndex::南侯村;
    EXPECT_EQ(BattleMapDress::Named("平野", road)->name, "平野") << "a village is seen by day";
}

TEST(BattleBackdrops, AreNotNamedAfterADungeons)
{
    const std::string folder = "UIResource/战场/远景/";
    for (const std::string& path : Pictures::In(folder))
        EXPECT_FALSE(Pictures::Exists("UIResource/副本背景/" + path.substr(folder.size()))) << path;
}

TEST_F(BattleMaps, NoViewLooksPastThePaintingOfADungeon)
{
    Camera& camera = Scenes::Root().AddChild("camera").Add<Camera>();
    for (const BattleMapDress& dress : BattleMapDress::All())
    {
        if (!Pictures::Exists("UIResource/副本背景/" + dress.name))
            continue;
        BattleGrid grid = BattleGrid::Load("通用", 0).value();
        dress.PutOn(grid.tiles);
        camera.bounds = grid.mapBounds;
        Object& ground = Scenes::Root().AddChild("ground");
        ground.Add<BattleGround>(grid);
        for (const Vec2 corner : {Vec2{-9, 9}, Vec2{9, 9}})
            for (const float size : {3.f, 5.f})
            {
                camera.Owner().position = corner;
                camera.halfHeight = size;
                arena.driver.Frames(2);
                const Pixels seen = Stage::Paint();
                EXPECT_LT(std::ranges::count(seen.data, Screen::ground), seen.width)
                    << dress.name << " from " << corner.x << ", " << size;
            }
        ground.Destroy();
    }
}

// GROUND_PICTURES=<folder> keeps a picture of each map there.
TEST_F(BattleMaps, EachHasAllItsPicturesAndItsObstaclesStandAmongTheUnits)
{
    Camera& camera = Scenes::Root().AddChild("camera").Add<Camera>();
    std::vector<BattleGrid> grids;
    for (const std::string& name : BattleGrid::AllNames())
        grids.push_back(BattleGrid::Load(name).value());
    for (const BattleMapDress& dress : BattleMapDress::All())
    {
        grids.push_back(BattleGrid::Load("通用", static_cast<int>(grids.size() % 3)).value());
        grids.back().name = "衣-" + dress.name;
        dress.PutOn(grids.back().tiles);
    }
    for (const BattleGrid& grid : grids)
    {
        const std::string& name = grid.name;
        Object& ground = Scenes::Root().AddChild("ground");
        ground.Add<BattleGround>(grid);
        const Object& obstacle = *ground.Children().at(0);
        const GridPos cell = BattleField::GetPosInTilemap(obstacle.position);
        EXPECT_FALSE(grid.Passable(cell)) << name;
        EXPECT_EQ(obstacle.ScenePosition(), BattleField::GetPosWithTilemapLocation(cell)) << name;
        for (const auto& thing : ground.Children())
        {
            const auto [x, y] = BattleField::GetPosInTilemap(thing->position);
            const bool swims = grid.tiles.Tiles("pools").At(x, y) && !grid.tiles.Tiles("land").At(x, y) &&
                               !grid.tiles.Tiles("block").At(x, y);
            EXPECT_FALSE(thing->Find<Sprite>() && swims) << thing->name << " in a pool of " << name;
        }

        if (const char* folder = std::getenv("GROUND_PICTURES"))
        {
            camera.Owner().position = grid.startPoint.value_or(Vec2{});
            camera.halfHeight = grid.startSize;
            arena.driver.Wait(1);
            arena.driver.TakePicture(folder + ("/" + std::filesystem::path(name).filename().string()) +
                                     ".png");
        }
        ground.Destroy();
    }
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}
