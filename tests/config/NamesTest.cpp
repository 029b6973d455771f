#include "config/Names.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"

#include <gtest/gtest.h>

#include <algorithm>

template <class Enum>
static void ExpectEveryMemberFound()
{
    EXPECT_TRUE(std::ranges::is_sorted(Members<Enum>()));
    for (const Enum member : Members<Enum>())
        EXPECT_EQ(Parse<Enum>(NameOf(member)), member) << NameOf(member);
}

TEST(Names, LeadBothWays)
{
    ExpectEveryMemberFound<ItemIndex>();
    ExpectEveryMemberFound<SkillIndex>();
    ExpectEveryMemberFound<EnemyIndex>();
    ExpectEveryMemberFound<GameEventType>();
    ExpectEveryMemberFound<GameTaskIndex>();
    ExpectEveryMemberFound<StateIndex>();

    EXPECT_EQ(NameOf(ItemIndex::龙纹剑), "龙纹剑");
    EXPECT_EQ(NameOf(CityIndex::Null), "NULL");
    EXPECT_EQ(NameOf(ItemIndex(7)), "");
    EXPECT_EQ(Parse<ItemIndex>("龙纹"), std::nullopt);
    EXPECT_EQ(Parse<ItemIndex>(""), std::nullopt);
}

// Achievements and the clients of errands are found by the names of people.
TEST(Names, AgreeWhereOneIsBuiltFromAnother)
{
    for (const GameTaskIndex task : Members<GameTaskIndex>())
    {
        const std::string_view name = NameOf(task);
        const std::size_t underscore = name.find('_');
        if (static_cast<int>(task) >= 5000 && underscore != name.npos)
        {
            EXPECT_TRUE(Parse<CharacterIndex>(name.substr(0, underscore))) << name;
        }
    }
    for (const AchievementID achievement : Members<AchievementID>())
    {
        const std::string_view name = NameOf(achievement);
        if (name.ends_with("入队"))
        {
            EXPECT_TRUE(Parse<CharacterIndex>(name.substr(0, name.size() - 6))) << name;
        }
    }
}
