#include "config/registries/CityConfig.h"
#include "Random.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShopType.h"
#include "config/registries/ItemConfig.h"

#include <gtest/gtest.h>

#include <algorithm>

using enum CityIndex;

TEST(CityConfig, KnowsWhereAndHowFarEachPlaceLies)
{
    EXPECT_EQ(CityConfig::GetCityPos(仙人居), (GridPos{321, -128}));
    EXPECT_FALSE(CityConfig::GetCityPos(城镇分割线));
    EXPECT_TRUE(CityConfig::GetCityRegion(平安村).Empty());
    EXPECT_FLOAT_EQ(CityConfig::GetCityRegion(临安城).height, 68);
    EXPECT_EQ(CityConfig::GetCityName(齐州城), "齐州城");

    const std::pair<int, int> levels[] = {{-1, 1},  {1, 1},   {10, 2},  {43, 5},  {199, 1},
                                          {200, 1}, {241, 5}, {399, 1}, {410, 2}, {10000, 961}};
    for (const auto& [number, level] : levels)
        EXPECT_EQ(CityConfig::GetCityLevel(CityIndex(number)), level) << number;
}

// For each shop the least number of its wares, and one of them that doesn't depend on chance.
TEST(CityConfig, ShopsSellWhatTheirCityIsKnownFor)
{
    stage::Random::Seed(1);
    const struct
    {
        CityIndex city;
        ShopType shop;
        std::size_t least;
        ItemCount ware;
    } cases[] = {
        {永安城, ShopType::杂货店, 27, {ItemIndex::小鸡啄米图, 99}},
        {抚远镇, ShopType::杂货店, 27, {ItemIndex::瓷碗, 99}},
        {抚远镇, ShopType::药店, 10, {ItemIndex::蝎王内丹, 3}},
        {长安城, ShopType::药店, 9, {ItemIndex::圣天灵丹, 3}},
        {长安城, ShopType::酒楼, 6, {ItemIndex::烤鱼, 99}},
        {泾阳城, ShopType::酒楼, 5, {ItemIndex::体力药1, 3}},
        {幽州城, ShopType::酒楼, 6, {ItemIndex::体力药3, 1}},
        {九黎城, ShopType::声望阁, 1 + 1 + 20 + 3 + 5 + 10, {ItemIndex::紫金丹, 99}},
        {永安城, ShopType::其他交易, 0, {}},
        {CityIndex(50), ShopType::杂货店, 1, {ItemIndex::传送符, 99}},
        {长安城, ShopType::声望阁, 1 + 1 + 19 + 5 + 10, {ItemIndex::金疮药, 99}},
        {CityIndex(50), ShopType::声望阁, 1 + 1, {ItemIndex::传送符, 99}},
    };
    for (const auto& c : cases)
    {
        const std::vector<ItemCount> wares = CityConfig::GetShopItems(c.city, c.shop);
        EXPECT_GE(wares.size(), c.least) << NameOf(c.city) << NameOf(c.shop);
        EXPECT_EQ(std::ranges::count(wares, c.ware) > 0, c.least > 0)
            << NameOf(c.city) << NameOf(c.ware.index);
    }
}

TEST(CityConfig, MerchantsOfferTheEquipmentOfTheirRegion)
{
    const auto has = [](CityIndex city, int grade, ItemIndex item)
    {
        const std::vector<ItemIndex> list = CityConfig::GetEquipmentIndexList(city, grade);
        return std::ranges::count(list, item);
    };
    EXPECT_EQ(has(永安城, 2, ItemIndex::狼牙吊坠), 0);
    EXPECT_EQ(has(抚远镇, 2, ItemIndex::狼牙吊坠), 1);
    EXPECT_EQ(has(永安城, 3, ItemIndex::野猪王胸甲), 1);
    EXPECT_EQ(has(抚远镇, 3, ItemIndex::野猪王胸甲), 0);
    EXPECT_EQ(has(泾阳城, 3, ItemIndex::武者护手), 3);
    EXPECT_EQ(has(渝州城, 5, ItemIndex::坤山乾玉护手), 1);
    EXPECT_EQ(has(渝州城, 5, ItemIndex::碧海神剑), 0);
    EXPECT_EQ(has(幽州城, 5, ItemIndex::碧海神剑), 1);
    EXPECT_FALSE(CityConfig::GetRandomEquipmentIndex(永安城, {0, 0, 0, 1}));
}
