#include "foundation/Numbers.h"

#include <gtest/gtest.h>

#include <limits>

TEST(Numbers, RoundsHalvesToEvenAndStaysWithinInt)
{
    const struct
    {
        float value;
        int rounded, truncated;
    } cases[] = {
        {0.5f, 0, 0},
        {1.5f, 2, 1},
        {2.5f, 2, 2},
        {-1.5f, -2, -1},
        {2.51f, 3, 2},
        {1e20f, std::numeric_limits<int>::max(), std::numeric_limits<int>::max()},
        {-1e20f, std::numeric_limits<int>::min(), std::numeric_limits<int>::min()},
        {std::numeric_limits<float>::quiet_NaN(), 0, 0},
    };
    for (const auto& c : cases)
    {
        EXPECT_EQ(Round(c.value), c.rounded) << c.value;
        EXPECT_EQ(Truncate(c.value), c.truncated) << c.value;
    }
}

TEST(Numbers, ReadAsPeopleWriteThem)
{
    EXPECT_EQ(NumberText(0.15f), "0.15");
    EXPECT_EQ(NumberText(120.f), "120");
    EXPECT_EQ(NumberText(0.1f + 0.2f), "0.3");
    EXPECT_EQ(NumberText(-7), "-7");
}
