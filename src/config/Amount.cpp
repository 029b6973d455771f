#include "config/Amount.h"

#include "Random.h"
#include "config/Table.h"

int Amount::Draw() const
{
    return least + step * stage::Random::Int((most - least) / step + 1);
}

bool ReadCell(std::string_view cell, Amount& amount)
{
    const std::size_t slash = cell.find('/');
    if (slash != cell.npos && !ReadCell(cell.substr(slash + 1), amount.step))
        return false;
    const std::string_view range = cell.substr(0, slash);
    const std::size_t dash = range.find('-');
    return ReadCell(range.substr(0, dash), amount.least) &&
           ReadCell(dash == range.npos ? range : range.substr(dash + 1), amount.most) &&
           amount.least <= amount.most && amount.step > 0;
}
