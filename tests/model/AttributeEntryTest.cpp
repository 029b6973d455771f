#include "model/AttributeEntry.h"

#include <gtest/gtest.h>

using enum AttributeType;

TEST(AttributeEntry, ReductionsActOnWhatOthersLeave)
{
    const struct
    {
        float value1, value2;
        AttributeType type;
        float sum;
    } cases[] = {
        {0.3f, 0.3f, DmgReduce, 0.51f},           {0.5f, 1.2f, DmgReduce, 1},
        {0.5f, -0.2f, DmgReduce, 0.4f},           {0.3f, 0.3f, DmgAddition, 0.6f},
        {0.3f, 0.3f, RoleDmgReduceShooter, 0.6f}, {0.3f, 0.3f, RoleDmgReduceMagician, 0.51f},
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(AttributeEntry::Addition(c.value1, c.value2, c.type), c.sum) << NameOf(c.type);
}

TEST(AttributeEntry, ReadsAsPlayersKnowIt)
{
    EXPECT_EQ(AttributeEntry::GetEntryListString(
                  {{AtkExtra, 12.7f}, {DmgAddition, 0.125f}, {DefAddition, -0.1f}, {RoleDmgWarrior, 0}}),
              "攻击   +12\n增伤   +12.5%\n防御   -10%\n对侠客造成伤害增加   +0%");
    EXPECT_EQ(AttributeEntry::GetEntryString(AttributeType(45)), "");
    EXPECT_EQ(AttributeEntry::GetEntryString(AttributeType(-1)), "");
}

TEST(AttributeEntry, RoundsNumbersWholeAndSharesToThreeDecimals)
{
    AttributeEntry attack{AtkExtra, 2.5f}, share{AtkAddition, 0.12345f};
    attack.MakeValueRoundToInt();
    share.MakeValueRoundToInt();
    EXPECT_EQ(attack.value, 2);
    EXPECT_FLOAT_EQ(share.value, 0.123f);
}

TEST(AttributeEntry, ListsCombineEntryByEntry)
{
    const std::vector<AttributeEntry> first = {{AtkExtra, 5}}, second = {{DefExtra, 2}, {AtkExtra, 3}};
    EXPECT_EQ(AttributeEntry::CombineAttributeList(first, second),
              (std::vector<AttributeEntry>{{DefExtra, 2}, {AtkExtra, 8}}));
}
