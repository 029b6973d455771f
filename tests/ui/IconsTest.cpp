#include "ui/pictures/Dye.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/pictures/Seals.h"

#include "Picture.h"
#include "Resources.h"
#include "Rows.h"
#include "config/GameConfig.h"
#include "content/ItemTable.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <ranges>
#include <set>

using namespace stage;

namespace
{

constexpr std::uint32_t red = 0xffff0000, grey = 0xff808080;

// Shapes of one colour stand in for the drawn ones.
class IconsTest : public testing::Test
{
protected:
    static void SetUpTestSuite()
    {
        ItemPlates::Register();
        Seals::Register();
    }

    IconsTest()
    {
        const auto shapes = folder / "pictures/UIResource/形状";
        std::filesystem::create_directories(shapes);
        for (const char* name : {"底板", "印", "甲"})
            Pixels(128, 128, red).WritePng(shapes / (std::string(name) + ".png"));
        Pixels(128, 128, grey).WritePng(shapes / "剑.png");
        Resources::SetFolders({folder});
    }
    ~IconsTest() override
    {
        Resources::SetFolders(usual);
        std::filesystem::remove_all(folder);
    }

    const std::vector<std::string> usual = Resources::Folders();
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "icons";
};

// Every fourth pixel of every fourth row.
using Glance = std::vector<std::uint32_t>;

Glance GlanceAt(const ItemData& item)
{
    const Pixels shape = Pictures::Read(*Pictures::Load(ItemPlates::ShapePathOf(item)));
    Glance glance;
    for (int y = 0; y < shape.height; y += 4)
        for (int x = 0; x < shape.width; x += 4)
            glance.push_back(shape.At(x, y));
    return glance;
}

// Counts no further than to a difference that nobody can miss.
int SpotsThatDiffer(const Glance& one, const Glance& other)
{
    int spots = 0;
    for (std::size_t i = 0; i < std::min(one.size(), other.size()) && spots < 30; ++i)
    {
        int distance = 0;
        for (const int shift : {0, 8, 16, 24})
            distance += std::abs(int(one[i] >> shift & 255) - int(other[i] >> shift & 255));
        spots += distance > 70;
    }
    return spots;
}

} // namespace

TEST_F(IconsTest, APlateShowsTheShapeInTheColourOfItsGrade)
{
    ItemData item;
    item.itemName = "赤炎火甲";
    item.shape = "甲";
    item.grade = 3;
    const Pixels armour = Pictures::Read(*Pictures::Load(ItemPlates::PathOf(item)));
    EXPECT_EQ(armour.At(4, 64), ToPixel(GameConfig::GetItemColor(3)));
    EXPECT_EQ(armour.At(64, 64), ToPixel(Dye::Of("赤").main));

    const Pixels sword = Pictures::Read(*Pictures::Load("UIResource/物品图标/剑/5/龙纹剑"));
    EXPECT_EQ(sword.At(4, 64), ToPixel(GameConfig::GetItemColor(5)));
    EXPECT_EQ(sword.At(64, 64), grey) << "greys keep their colour";
}

TEST_F(IconsTest, PathsThatNameNoPictureGiveNone)
{
    for (const char* path : {"UIResource/物品图标/剑", "UIResource/物品图标/剑/x/龙纹剑",
                             "UIResource/印章/万剑诀", "UIResource/印章/白/万剑诀"})
        EXPECT_EQ(Pictures::Load(path)->Width(), 1) << path;
}

TEST_F(IconsTest, ASealIsCutWithTheFirstLettersOfTheName)
{
    const auto seal = [](const std::string& name)
    {
        return Pictures::Read(*Pictures::Load("UIResource/印章/朱/" + name)).data;
    };
    const auto lit = [](const std::vector<std::uint32_t>& pixels)
    {
        return std::ranges::count_if(pixels, [](std::uint32_t pixel) { return (pixel & 255) > 0x90; });
    };

    EXPECT_EQ(lit(seal("")), 0);
    EXPECT_GT(lit(seal("毒")), 300);
    EXPECT_NE(seal("月舞"), seal("万剑诀"));
    EXPECT_EQ(seal("踏锋浴血_敌人"), seal("踏锋浴血"));
    EXPECT_NE(seal("堕天碎地·冰"), seal("堕天碎地·火"));
    EXPECT_NE(seal("神医救世长袍"), seal("神医救世长裤"));
}

TEST(ItemShapesTest, EveryItemHasADrawingAndDyesThatExist)
{
    std::set<std::string> pigments;
    for (const auto& row : Rows("figures/pigments.tsv"))
        pigments.insert(row[0]);
    for (const auto& [index, item] : ItemKinds())
    {
        const std::vector<std::string> words = Split(item.shape, ' ');
        EXPECT_NE(Resources::Find("pictures/UIResource/形状/" + words[0] + ".svg"), "") << item.itemName;
        for (const std::string& dye : words | std::views::drop(1))
            EXPECT_TRUE(pigments.contains(dye)) << item.itemName << ": " << dye;
    }
}

// Shops, the battle bag and errands show any items side by side. Those of different grades have different
// frames.
TEST(ItemShapesTest, NoTwoItemsOfAGradeLookAlike)
{
    ItemPlates::Register();
    std::map<int, std::vector<std::pair<std::string, Glance>>> seen;
    for (const auto& [index, item] : ItemKinds())
    {
        const Glance glance = GlanceAt(item);
        for (const auto& [other, known] : seen[item.grade])
            EXPECT_GE(SpotsThatDiffer(glance, known), 12) << NameOf(index) << " looks like " << other;
        seen[item.grade].emplace_back(NameOf(index), glance);
    }
}

TEST(DyeTest, NamesOfOneKindAreDyedAlikeAndOthersDiffer)
{
    EXPECT_EQ(Dye::Of("神力符_1").main, Dye::Of("神力符_5").main);
    EXPECT_EQ(Dye::Of("寒霜魂石_2_1").main, Dye::Of("雪狼剑").main);
    std::set<std::uint32_t> seen;
    for (const char* name :
         {"百锻长剑", "盛势长枪", "勇者战甲", "先锋战靴", "名扬剑", "明光护手", "巡游猎手戒指"})
        seen.insert(ToPixel(Dye::Of(name).main));
    EXPECT_GT(seen.size(), 3u);
}
