#include "Errors.h"

#include "Camera.h"
#include "DisplayList.h"
#include "Driver.h"
#include "Files.h"
#include "Game.h"
#include "Slider.h"
#include "Stage.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/VariableIndex.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "world/MaskTilemap.h"
#include "world/WorldMapItem.h"
#include "world/painting/BakedLand.h"
#include "world/painting/LandPicture.h"
#include "world/painting/Mountains.h"
#include "world/painting/Scenery.h"
#include "world/painting/Wash.h"
#include "world/screens/LandView.h"
#include "world/screens/MiniMapCanvas.h"
#include "world/screens/MiniMapManager.h"

#include <gtest/gtest.h>

using namespace stage;

namespace
{

// A run whose scene shows nothing but the land. With LAND_PICTURES=<folder> it keeps what it sees.
class LandLook : public testing::Test
{
protected:
    LandLook()
    {
        Files::SetDataFolder(testing::TempDir() + "look");
        Game::Start();
        driver.Wait(1);
        GameParty::StartNewGame(0);
        driver.Wait(1);
        Scenes::Describe(bareScene, {"land", [](Object& top)
                                     {
                                         top.AddChild("camera").Add<Camera>().halfHeight =
                                             LandView::cameraSize;
                                         top.AddChild("land").Add<LandView>();
                                         top.Add<MaskTilemap>();
                                     }});
        Scenes::Load(bareScene);
        driver.Frames(2);
        Scenes::Lasting().ForEach([](Object& lasting)
                                  { lasting.SetActive(lasting.Active() && !lasting.Find<Layer>()); });
        MaskTilemap::exploredDic.clear();
    }
    ~LandLook() override { EXPECT_EQ(errors.said, std::vector<std::string>()); }

    static void Explore(GridPos centre, int reach)
    {
        for (int x = -reach; x <= reach; ++x)
            for (int y = -reach; y <= reach; ++y)
                MaskTilemap::SetPosExplored(centre + GridPos{x, y});
    }
    Pixels LookAt(GridPos pos)
    {
        Camera::Main()->Owner().position = WorldMapItem::GetPosWithTilemapLocation(pos);
        driver.Wait(0.5f);
        return Stage::Paint();
    }
    static float Light(const Pixels& picture, GridPos pos)
    {
        const Vec2 at = Camera::Main()->ToWindow(WorldMapItem::GetPosWithTilemapLocation(pos));
        return FromPixel(picture.At(static_cast<int>(at.x), static_cast<int>(at.y))).r;
    }
    void Keep(const std::string& name) const
    {
        const char* folder = std::getenv("LAND_PICTURES");
        if (!folder)
            return;
        for (int frame = 0; frame < 10; ++frame) // the mini map unrolls
            Stage::Paint();
        driver.TakePicture(std::string(folder) + "/" + name + ".png");
    }
    MiniMapCanvas& OpenMiniMap(GridPos party)
    {
        GameParty::Pos() = party;
        MiniMapManager::ShowMiniMap();
        driver.Frames(2);
        return *Scenes::Root().FindBelow<MiniMapCanvas>();
    }

    static constexpr int bareScene = 99;
    Errors errors;
    Driver driver;
};

} // namespace

TEST_F(LandLook, ThePartyExploresADiamondRingByRing)
{
    const auto explored = []
    {
        std::size_t count = 0;
        for (const auto& [x, column] : MaskTilemap::exploredDic)
            count += column.size();
        return count;
    };
    MaskTilemap& mask = *Scenes::Root().Find<MaskTilemap>();
    GameParty::Pos() = {10, -5};
    mask.UpdateMask(true);
    EXPECT_EQ(explored(), 5u);
    driver.Wait(0.2f);
    EXPECT_TRUE(MaskTilemap::CheckPosExplored({12, -4}));
    EXPECT_FALSE(MaskTilemap::CheckPosExplored({12, -3}));
    EXPECT_FALSE(MaskTilemap::CheckPosExplored({50, 0}));
    EXPECT_EQ(explored(), 25u);

    GameParty::Pos() = {30, -5};
    mask.UpdateMask(false);
    EXPECT_EQ(explored(), 50u);
}

TEST_F(LandLook, FogLiesOnWhatIsNotExploredAndDrawsBack)
{
    const GridPos road{45, -23}, furtherOn{56, -22};
    EXPECT_LT(Light(LookAt(road), road), 0.2f);
    Explore(road, 3);
    const Pixels first = LookAt(road);
    EXPECT_GT(Light(first, road), 0.8f);
    EXPECT_LT(Light(first, furtherOn), 0.2f);
    Keep("fog");

    Explore(furtherOn, 3);
    driver.Frames(1);
    EXPECT_LT(Light(Stage::Paint(), furtherOn), 0.5f);
    EXPECT_GT(Light(LookAt(road), furtherOn), 0.8f);
}

// Unexplored ground can't be clicked, so none may be seen.
TEST_F(LandLook, WhatCanBeSeenHasBeenExplored)
{
    const GridPos here{-2, -58};
    Explore(here, 14);
    const Pixels clear = LookAt(here);
    MaskTilemap::exploredDic.clear();
    GameParty::Pos() = here;
    Scenes::Root().Find<MaskTilemap>()->UpdateMask(false);
    const Pixels picture = LookAt(here);

    const auto redAt = [](const Pixels& of, Vec2 place)
    {
        const Vec2 at = Camera::Main()->ToWindow(place);
        return FromPixel(of.At(static_cast<int>(at.x), static_cast<int>(at.y))).r;
    };
    // The ink of the fog may cover such a tile.
    const auto isOutermost = [](GridPos tile)
    {
        for (int x = -1; x <= 1; ++x)
            for (int y = -1; y <= 1; ++y)
                if (!MaskTilemap::CheckPosExplored(tile + GridPos{x, y}))
                    return true;
        return false;
    };
    for (int x = -6; x <= 6; ++x)
        for (int y = -6; y <= 6; ++y)
        {
            const GridPos tile = here + GridPos{x, y};
            const Vec2 corner = wash::Corner(tile), middle = corner + Vec2{0.5f, 0.5f};
            if (!MaskTilemap::CheckPosExplored(tile))
                for (const Vec2 within : {Vec2{0.05f, 0.05f}, {0.95f, 0.05f}, {0.05f, 0.95f}, {0.95f, 0.95f}})
                    EXPECT_LT(redAt(picture, corner + within), 0.3f) << x << " " << y;
            else if (!isOutermost(tile) && redAt(clear, middle) > 0.5f)
                EXPECT_GT(redAt(picture, middle), 0.3f) << x << " " << y;
        }
}

TEST_F(LandLook, EveryRegionIsPaintedAndComesBackTheSame)
{
    const std::pair<const char*, GridPos> regions[] = {
        {"关外", {52, -17}},  {"草原", {-8, -20}},    {"漠北", {0, 15}},     {"关中", {66, -73}},
        {"中原", {146, -77}}, {"雪原", {108, -122}},  {"江南", {138, -160}}, {"东海", {318, -128}},
        {"西蜀", {8, -148}},  {"广野原", {22, -119}}, {"北荒", {221, -6}}};
    for (const auto& [name, pos] : regions)
        Explore(pos, 20);
    // Hides what moves, as that differs from picture to picture.
    Scenes::Root().ForEach([](Object& sheet) { sheet.SetActive(sheet.name != "life"); });
    const GridPos steppe = regions[1].second;
    const Pixels first = LookAt(steppe);
    for (const auto& [name, pos] : regions)
    {
        EXPECT_EQ(std::ranges::count(LookAt(pos).data, 0xff140d09), 0) << "bare stage in " << name;
        Keep(name);
    }
    EXPECT_TRUE(LookAt(steppe).data == first.data);
}

TEST_F(LandLook, TheStoryOpensTheTombAndNamesIt)
{
    const GridPos tomb = *Land::Get().PosOf(SecretPlaceIndex::中原_将军墓), plaque = tomb + GridPos{2, 1};
    Explore(tomb, 9);
    const Pixels shut = LookAt(tomb);
    GameData::SetVariable(VariableIndex::将军墓, 1);
    const Pixels open = LookAt(tomb);
    EXPECT_NE(Light(open, tomb), Light(shut, tomb));
    EXPECT_NE(Light(open, plaque), Light(shut, plaque));
}

TEST_F(LandLook, NoPictureIsMissing)
{
    const Land& land = Land::Get();
    const Scenery scenery(land, TraceRoads(land));
    for (const std::string& path : scenery.Pictures())
        EXPECT_EQ(Pictures::Load("UIResource/舆图小/" + path)->Width(),
                  (Pictures::Load("UIResource/舆图/" + path)->Width() + 3) / 4)
            << path;
    for (const Land::Place& place : land.places)
        EXPECT_TRUE(LandPicture::Exists("城镇/" + std::string(NameOf(place.index)))) << NameOf(place.index);
    for (const Land::Entrance& entrance : land.entrances)
        EXPECT_NE(LandPicture::Exists("入口/" + std::string(NameOf(entrance.index))),
                  entrance.index == SecretPlaceIndex::关中_圣天教密道)
            << NameOf(entrance.index);
}

TEST_F(LandLook, NoMountainLiesAcrossARoad)
{
    const Land& land = Land::Get();
    std::map<std::string_view, Pixels> pictures;
    for (const Peak& peak : RaiseMountains(land))
    {
        Pixels& picture = pictures[peak.shape];
        if (picture.Empty())
            picture = Pictures::Read(*Pictures::Load("UIResource/舆图/山/翠/" + std::string(peak.shape)));
        // How much of each tile the peak covers. At the scale 1 a tile has 64 pixels.
        constexpr int step = 8;
        const float grain = step * peak.scale / 64;
        std::map<GridPos, float> covered;
        for (int x = 0; x < picture.width; x += step)
            for (int y = 0; y < picture.height; y += step)
                if (FromPixel(picture.At(x, y)).a > 0.5f)
                    covered[wash::TileAt(peak.foot +
                                         wash::Corner({x - picture.width / 2, picture.height - 24 - y}) *
                                             (grain / step))] += grain * grain;
        for (const auto& [tile, share] : covered)
            EXPECT_FALSE(share > 0.13f && land.At(land.Within(tile)).block == Land::Block::路)
                << peak.shape << " over " << tile.x << ", " << tile.y;
    }
}

TEST_F(LandLook, ChunksAreBakedAheadAndLetGoBehind)
{
    BakedLand bakedLand(BakedLand::chunkSize / 8);
    DisplayList frame(256, 256);
    const Rect view{41, -23, 6, 6};
    bakedLand.Draw(frame, {}, view);
    EXPECT_EQ(bakedLand.Baked(), 0u) << "nothing is baked below the fog";

    Explore({44, -20}, 40);
    bakedLand.Draw(frame, {}, view);
    EXPECT_EQ(bakedLand.Baked(), 1u);
    for (int i = 0; i < 12; ++i)
        bakedLand.BakeAhead(view);
    EXPECT_EQ(bakedLand.Baked(), 9u);
    bakedLand.Draw(frame, {}, {view.x + 24, view.y, 6, 6});
    EXPECT_EQ(bakedLand.Baked(), 1u);
    bakedLand.Draw(frame, {}, {view.x, view.y, 14, 14}, 3);
    EXPECT_EQ(bakedLand.Baked(), 3u);
}

TEST_F(LandLook, TheMiniMapOpensOnThePartyAndClosesByItsKeys)
{
    Explore({100, -80}, 130);
    MiniMapCanvas& canvas = OpenMiniMap({117, -77});
    EXPECT_LT((canvas.Seen().Centre() - Vec2{117.5f, -76.5f}).Length(), 0.01f);
    for (int frame = 0; frame < 10; ++frame)
        Stage::Paint();
    const Pixels whole = Stage::Paint();
    Keep("mini map");
    driver.Press(27);
    OpenMiniMap({117, -77});
    EXPECT_TRUE(Stage::Paint().data == whole.data) << "what has been seen is there at once";
    driver.Wheel(-1);
    driver.Press(ShortcutKeyManager::GetShortcutKeys(ShortcutType::Map));
    EXPECT_FALSE(MiniMapManager::isActive());

    MaskTilemap::exploredDic.clear();
    for (const GridPos pos : {GridPos{62, -6}, {53, -12}, {47, -20}, {36, -20}, {28, -12}, {28, -3}})
        Explore(pos, 6);
    EXPECT_EQ(&OpenMiniMap({28, -3}), &canvas);
    EXPECT_FLOAT_EQ(canvas.Scale(), 0.8f);
    EXPECT_NEAR(canvas.Seen().Centre().x, 28.5f, 0.01f);
    Keep("mini map early");
    driver.Press(27);
    EXPECT_FALSE(MiniMapManager::isActive());
}

TEST_F(LandLook, TheMiniMapMarksRiftsOnceTheCalamityHasCome)
{
    const auto look = [&]
    {
        OpenMiniMap({117, -77});
        return Stage::Paint().data;
    };
    const auto without = look();
    GameEventManager::CreateGameEvent({130, -70}, GameEventType::魔界裂缝3_1, 0);
    GameData::SetVariable(VariableIndex::魔劫降临主线, 1);
    EXPECT_TRUE(look() == without);
    GameData::SetVariable(VariableIndex::魔劫降临主线, 2);
    EXPECT_FALSE(look() == without);
}

TEST_F(LandLook, TheMiniMapZoomsWithinLimitsAndStopsAtTheLandsEdges)
{
    MiniMapCanvas& canvas = OpenMiniMap({117, -77});
    const Slider& slider = *driver.Find("远近")->Find<Slider>();
    driver.Wheel(1);
    EXPECT_FLOAT_EQ(canvas.Scale(), 0.9f);
    for (int i = 0; i < 7; ++i)
        driver.Wheel(-1);
    EXPECT_FLOAT_EQ(canvas.Scale(), 0.5f);
    EXPECT_FLOAT_EQ(slider.Value(), 1);
    for (int i = 0; i < 6; ++i)
        driver.Click("放大");
    EXPECT_FLOAT_EQ(canvas.Scale(), 1);

    const float before = canvas.Seen().x;
    driver.Drag("舆图", {518.4f, 0});
    EXPECT_NEAR(canvas.Seen().x, before - 20, 0.5f) << "the map follows the pointer";
    for (int i = 0; i < 4; ++i)
        driver.Drag("舆图", {1500, 900});
    EXPECT_EQ(canvas.Seen().x, -65);
    EXPECT_EQ(canvas.Seen().y, -211);
}
