#include "foundation/effects/PictureLife.h"

#include "Driver.h"
#include "Errors.h"
#include "Mote.h"
#include "Picture.h"
#include "Scenes.h"
#include "Templates.h"
#include "config/Table.h"

#include <gtest/gtest.h>

using namespace stage;

namespace
{

bool IsThere(const std::string& picture)
{
    if (picture.ends_with('/'))
        return !Pictures::In("UIResource/" + picture.substr(0, picture.size() - 1)).empty();
    // Only its epilogue has these.
    if (const std::string last = "谢幕/"; picture.starts_with(last))
        return IsThere(picture.substr(last.size()));
    // A battle in a dungeon has the dungeon's painting behind it.
    const std::string folder = "战场/远景/";
    return Pictures::Exists("UIResource/" + picture) ||
           (picture.starts_with(folder) &&
            Pictures::Exists("UIResource/副本背景/" + picture.substr(folder.size())));
}

} // namespace

TEST(PictureLife, KnowsOnlyWhatThereIs)
{
    Driver driver;
    Table table("picture_life");
    while (table.NextRow())
    {
        const std::string what(table.Cell(table.Place("what")));
        EXPECT_TRUE(Templates::Exists("Prefab/生息/" + what)) << what;
        std::vector<std::string> pictures;
        ReadCell(table.Cell(table.Place("pictures")), pictures);
        EXPECT_FALSE(pictures.empty()) << what;
        for (const std::string& picture : pictures)
            EXPECT_TRUE(IsThere(picture)) << picture;
    }
}

TEST(PictureLife, LiesOnThePicture)
{
    Driver driver;
    const Errors errors;
    Object& wall = Scenes::Root().AddChild("wall");
    BringToLife(wall, "场景/标题", {-9, 5}, 0.01f);
    const auto& mist = wall.Children().front();
    EXPECT_NEAR(mist->position.x, -9 + 9.6f, 0.001f);
    EXPECT_NEAR(mist->position.y, 5 - 7.5f, 0.001f);
    EXPECT_TRUE(mist->FindBelow<Mote>());
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}

TEST(PictureLife, StirsOnlyWhereThePictureShows)
{
    Driver driver;
    Object& wall = Scenes::Root().AddChild("wall");
    BringToLife(wall, "场景/标题", {}, 1, {500, 0, 200, 1080});
    ASSERT_EQ(wall.Children().size(), 1u);
    EXPECT_EQ(wall.Children().front()->position.x, 604);
}
