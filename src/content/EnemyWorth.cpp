#include "content/EnemyWorth.h"

#include "config/Table.h"

bool ReadCell(std::string_view cell, EnemyWorth& worth)
{
    const std::size_t slash = cell.find('/');
    return slash != cell.npos && ReadCell(cell.substr(0, slash), worth.exp) &&
           ReadCell(cell.substr(slash + 1), worth.gold);
}
