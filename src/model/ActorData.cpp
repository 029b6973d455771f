#include "model/ActorData.h"

#include "config/Table.h"

#include <algorithm>

namespace
{

// A run of levels for which the same formula gives the experience needed.
struct Levels
{
    int to = 0;
    int perLevel = 0;
    int extra = 0;
};

} // namespace

int ActorData::GetLevelUpExp(int level)
{
    static const auto curve = ReadTable<Levels>(
        "levels", {{Key("to"), &Levels::to}, {"perLevel", &Levels::perLevel}, {"extra", &Levels::extra}});
    const auto levels = std::ranges::lower_bound(curve, level, {}, &Levels::to);
    return levels == curve.end() ? 0 : levels->perLevel * level + levels->extra;
}

static const ReadAtStart atStart([] { ActorData::GetLevelUpExp(1); });

float ActorData::GetGrowUpValue(int level, float value1, float value2)
{
    const auto steps = static_cast<float>(level - 1);
    return steps * value1 + steps * value2 * steps;
}

bool ReadCell(std::string_view cell, ActorFetter& value)
{
    const std::size_t sign = cell.find('=');
    return sign != cell.npos && ReadCell(cell.substr(0, sign), value.fetterIndex) &&
           ReadCell(cell.substr(sign + 1), value.skillIndex);
}
