#include "model/TierValue.h"

#include "config/Table.h"

bool ReadCell(std::string_view cell, TierValue& value)
{
    constexpr std::string_view everyOther = "(t-1)/2+";
    value = {};
    value.everyOther = cell.starts_with(everyOther);
    if (value.everyOther)
        return ReadCell(cell.substr(everyOther.size()), value.base);

    const std::size_t t = cell.find("t+");
    if (t == cell.npos)
        return ReadCell(cell, value.base);
    value.perTier = 1;
    return (t == 0 || ReadCell(cell.substr(0, t), value.perTier)) && ReadCell(cell.substr(t + 2), value.base);
}
