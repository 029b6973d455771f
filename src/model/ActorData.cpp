#include "model/ActorData.h"

#include "config/Table.h"

#include <algorithm>

int ActorData::GetLevelUpExp(int level)
{
    return 50 * level + 80;
}

float ActorData::GetGrowUpValue(int level, float value1, float value2)
{
    const auto steps = static_cast<float>(level - 1);
    return steps * value1 + steps * value2 * steps;
}
