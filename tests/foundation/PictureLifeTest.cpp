#include "foundation/effects/PictureLife.h"

#include "Driver.h"
#include "Errors.h"
#include "Mote.h"
#include "Scenes.h"
#include "config/Table.h"

#include <gtest/gtest.h>

using namespace stage;

TEST(PictureLife, ReadsWhatStirsWhereAndHowLarge)
{
    Driver driver;
    std::vector<MovingThing> life;
    ASSERT_TRUE(ReadCell("炊烟 735,440 灯火*0.5 750,-57 953,554", life));
    ASSERT_EQ(life.size(), 2u);
    EXPECT_EQ(life[0].size, 1);
    EXPECT_EQ(life[1].what, "灯火");
    EXPECT_EQ(life[1].size, 0.5f);
    EXPECT_EQ(life[1].at, (std::vector<Vec2>{{750, -57}, {953, 554}}));
    for (const char* wrong :
         {"炊烟", "735,440", "炊烟 735,", "炊烟 735,440 灯火", "炊咽 735,440", "炊烟*大 735,440"})
        EXPECT_FALSE(ReadCell(wrong, life)) << wrong;
}

TEST(PictureLife, StirsInEachPictureOfItsTable)
{
    Driver driver;
    const Errors errors;
    Table table("picture_life");
    while (table.NextRow())
    {
        const std::string picture(table.Cell(table.Place("picture")));
        Object& wall = Scenes::Root().AddChild("wall");
        BringToLife(wall, picture);
        EXPECT_TRUE(wall.FindBelow<Mote>()) << picture;
        wall.Destroy();
    }
    EXPECT_EQ(errors.said, std::vector<std::string>{});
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
