#include "Atlas.h"
#include "Errors.h"
#include "config/names/RandomEventMgrType.h"
#include "config/names/SecretPlaceIndex.h"

#include "Resources.h"
#include "world/BlockTilemap.h"
#include "world/RiverTileMap.h"
#include "world/WorldMapItem.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace stage;

namespace
{

// Three tiles from (10, 20) eastwards: grass, grass, a mountain. Its object layers begin in line 6.
Land SmallLand(const std::string& objects)
{
    const std::string folder = testing::TempDir() + "land";
    std::filesystem::create_directories(folder + "/maps");
    std::ofstream(folder + "/maps/small.tmx")
        << R"(<map orientation="orthogonal" width="3" height="1" tilewidth="1" tileheight="1">
<properties><property name="firstX" value="10"/><property name="firstY" value="20"/></properties>
<tileset firstgid="1"><tile id="0" type="山"/></tileset>
<layer name="blocks"><data encoding="csv">0,0,1</data></layer>

)" << objects
        << "</map>";
    const std::vector<std::string> folders = Resources::Folders();
    Resources::SetFolders({folder});
    Land land("small");
    Resources::SetFolders(folders);
    return land;
}

} // namespace

TEST(Land, TheShippedMapIsReadWithoutComplaint)
{
    const Errors errors;
    const Land land("world");
    EXPECT_EQ(errors.said, std::vector<std::string>());
    EXPECT_EQ(land.PosOf(SecretPlaceIndex::西蜀_魔渊), (GridPos{17, -115}));
    EXPECT_EQ(land.PosOf(SecretPlaceIndex::西蜀_密道), std::nullopt);
}

TEST(Land, AWrongObjectIsNamedWithItsPlaceAndLeftOut)
{
    const Errors errors;
    const Land land = SmallLand(R"(<objectgroup name="places">
<object name="永安诚" x="0.5" y="0.5"/>
<object name="抚远镇" x="2.5" y="0.5"/>
<object name="泾阳城" x="7.5" y="0.5"/>
<object name="长安城" x="1.5" y="0.5"/></objectgroup><objectgroup name="enemies">
<object name="熊王" x="0.5" y="0.5"><properties><property name="subType" value="two"/></properties></object>
<object name="鼠妖" x="0.5" y="0.5"><properties><property name="subType" value="2"/></properties></object>
</objectgroup><objectgroup name="landmarks"><object name="蜃楼" x="0.5" y="0.5"/></objectgroup>)");

    const char* named[] = {"line 7: \"永安诚\" on (10, 20)", "line 8: \"抚远镇\" on (12, 20)",
                           "line 9: \"泾阳城\" on (17, 20)", "line 11: \"熊王\"", "line 13: \"蜃楼\""};
    ASSERT_EQ(errors.said.size(), std::size(named));
    for (std::size_t i = 0; i < std::size(named); ++i)
        EXPECT_NE(errors.said[i].find(named[i]), std::string::npos) << errors.said[i];
    ASSERT_EQ(land.places.size(), 1u);
    EXPECT_EQ(land.places[0].pos, (GridPos{11, 20}));
    ASSERT_EQ(land.fixedEvents.size(), 1u);
    EXPECT_EQ(land.fixedEvents[0].subType, 2);
    EXPECT_TRUE(land.landmarks.empty());
}

TEST(Land, AWrongAreaDoesNotShiftTheOthers)
{
    const Errors errors;
    const Land land = SmallLand(R"(<objectgroup name="areas">
<object name="甲" type="Type_9_9" width="2" height="1"/><object name="乙" type="Type_2_0" width="2" height="1"/></objectgroup>)");
    EXPECT_EQ(errors.said.size(), 1u);
    ASSERT_EQ(land.areas.size(), 2u);
    EXPECT_EQ(land.areas[0].maxEventCount, 0);
    EXPECT_EQ(land.areas[1].type, RandomEventMgrType::Type_2_0);
    EXPECT_EQ(land.areas[1].rect, (Rect{10, 20, 2, 1}));
}

TEST(Land, TheLayersAnswerForEveryKindOfTile)
{
    using enum RiverTileType;
    const struct
    {
        const char* what;
        GridPos pos;
        bool passable, bridge, forEvents;
        RiverTileType river;
        bool onFoot, byBoat;
    } cases[] = {{"road", {64, -5}, true, false, false, None, true, true},
                 {"mountain", {-65, 38}, false, false, false, None, false, false},
                 {"sea", {300, -70}, true, false, true, River, false, true},
                 {"deep sea", {334, -70}, true, false, true, DeepRiver, false, false},
                 {"leaves on deep water", {210, -9}, true, true, false, DeepRiver, true, true},
                 {"outside", {999, 0}, true, false, true, None, true, true}};
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.what);
        EXPECT_EQ(BlockTilemap::CheckPosPassable(one.pos), one.passable);
        EXPECT_EQ(BlockTilemap::checkIsOnBridge(one.pos), one.bridge);
        EXPECT_EQ(BlockTilemap::CheckPosCanCreateEvent(one.pos), one.forEvents);
        EXPECT_EQ(RiverTileMap::GetRiverTileType(one.pos), one.river);
        EXPECT_EQ(Land::Get().CanStand(one.pos, false), one.onFoot);
        EXPECT_EQ(Land::Get().CanStand(one.pos, true), one.byBoat);
    }
    EXPECT_EQ(WorldMapItem::GetPosInTilemap({3, 2}), (GridPos{2, 2}));
    EXPECT_EQ(WorldMapItem::GetPosInTilemap(WorldMapItem::GetPosWithTilemapLocation({-3, -7})),
              (GridPos{-3, -7}));
}
