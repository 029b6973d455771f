#include "config/ItemCount.h"

#include "config/Table.h"

bool ReadCell(std::string_view cell, ItemCount& value)
{
    const std::size_t times = cell.rfind('x');
    return ReadCell(cell.substr(0, times), value.index) &&
           (times == cell.npos || (ReadCell(cell.substr(times + 1), value.count) && value.count > 0));
}
