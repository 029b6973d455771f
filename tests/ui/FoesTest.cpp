#include "Costume.h"
#include "config/names/EnemyIndex.h"
#include "config/registries/EnemyConfig.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

using stage::Costume;

namespace
{

bool HasOneOf(const EnemyData& foe, const std::set<std::string>& garments)
{
    return std::ranges::any_of(Costume(foe.look, {}).Garments(),
                               [&](const std::string& garment) { return garments.contains(garment); });
}

} // namespace

TEST(FoesTest, TheyHoldWhatTheyFightWith)
{
    const std::map<std::string_view, std::set<std::string>> weapons{
        {"普攻射箭", {"弓", "长弓", "弩"}}, {"普攻枪", {"枪", "戟", "叉"}}, {"普攻匕首", {"匕首"}}};
    int armed = 0;
    for (const auto& [index, foe] : EnemyConfig::GetEnemyDataDic())
        if (const auto fitting = weapons.find(NameOf(foe.skillIndexes.at(0))); fitting != weapons.end())
        {
            EXPECT_TRUE(HasOneOf(foe, fitting->second)) << NameOf(index);
            ++armed;
        }
    EXPECT_GT(armed, 100);
}

TEST(FoesTest, ABossIsDressedLikeNoneOfItsFollowers)
{
    std::map<std::vector<std::string>, std::string> followers;
    for (const auto& [index, foe] : EnemyConfig::GetEnemyDataDic())
        if (foe.grade == EnemyGrade::Minion)
            followers[Costume(foe.look, {}).Garments()] = foe.look;
    for (const auto& [index, foe] : EnemyConfig::GetEnemyDataDic())
        if (foe.grade == EnemyGrade::BOSS)
        {
            const auto alike = followers.find(Costume(foe.look, {}).Garments());
            EXPECT_TRUE(alike == followers.end()) << NameOf(index) << " is dressed like " << alike->second;
        }
}

TEST(FoesTest, OnlyATwinWithARowOfItsOwnChangesItsFigure)
{
    EXPECT_EQ(EnemyConfig::GetEnemyData(EnemyIndex::野猪_魔).look, "野猪");
    const Costume giant("申屠狂魔化", {}), fought(EnemyConfig::GetEnemyData(EnemyIndex::申屠狂_魔).look, {});
    EXPECT_EQ(fought.Garments(), giant.Garments());
}
