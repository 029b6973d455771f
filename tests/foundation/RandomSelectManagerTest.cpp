#include "foundation/RandomSelectManager.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>

namespace
{

constexpr int draws = 40000;

std::map<std::string, double> Shares(const std::function<std::string()>& draw)
{
    stage::Random::Seed(7);
    std::map<std::string, double> shares;
    for (int i = 0; i < draws; i++)
        shares[draw()] += 1.0 / draws;
    return shares;
}

TEST(RandomSelectManager, DrawsByWeight)
{
    const std::vector<RandomSelectItem<std::string>> items{{"甲", 1}, {"乙", 0}, {"丙", 3}, {"丁", -5}};
    const auto shares = Shares([&] { return RandomSelectManager::GetRandomItem(items); });
    EXPECT_EQ(shares.size(), 2u);
    EXPECT_NEAR(shares.at("甲"), 0.25, 0.01);
    EXPECT_NEAR(shares.at("丙"), 0.75, 0.01);
}

TEST(RandomSelectManager, LastWeightHoldsForTheRest)
{
    const std::vector<std::string> items{"甲", "乙", "丙"};
    const auto shares = Shares([&] { return RandomSelectManager::GetRandomItem(items, {2, 1}); });
    EXPECT_NEAR(shares.at("甲"), 0.5, 0.01);
    EXPECT_NEAR(shares.at("乙"), 0.25, 0.01);
    EXPECT_NEAR(shares.at("丙"), 0.25, 0.01);
}

TEST(RandomSelectManager, NothingToDrawFromGivesTheDefault)
{
    EXPECT_EQ(RandomSelectManager::GetRandomItem(std::vector<RandomSelectItem<int>>{}), 0);
    EXPECT_EQ(RandomSelectManager::GetRandomItem(std::vector<RandomSelectItem<int>>{{5, 0}}), 0);
    EXPECT_EQ(RandomSelectManager::GetRandomItem(std::vector<int>{5}, {}), 0);
    EXPECT_TRUE(RandomSelectManager::GetRandomItems(std::vector<RandomSelectItem<int>>{{5, 1}}, 0).empty());
}

TEST(RandomSelectManager, SeveralDrawsRepeatOnlyIfTheyMay)
{
    stage::Random::Seed(1);
    const std::vector<RandomSelectItem<int>> items{{1, 5}, {2, 5}, {3, 0}};
    auto once = RandomSelectManager::GetRandomItems(items, 3, false);
    std::ranges::sort(once);
    EXPECT_EQ(once, (std::vector{1, 2}));
    EXPECT_EQ(RandomSelectManager::GetRandomItems(items, 9).size(), 9u);
}

} // namespace
