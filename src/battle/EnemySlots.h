#pragma once

#include "config/Names.h"

#include <span>
#include <vector>

struct BattlerPosition;
struct EnemyData;

// Which enemy stands on which marker. Those of a kind stand together in the middle of a row, the strongest
// choose first, and 游侠 and 术士 begin with the hindmost row. A map's index says how its markers form rows.
// On a 自行设置 map there are no rows: each takes a marker with its name, or else any that is left.
namespace EnemySlots
{

// How many enemy markers a map of this index must have at least.
int MarkersNeeded(BattleGridIndex index);

// The marker of each enemy, in their order; nullptr for one that finds none. There must be at least as many
// markers as the index needs.
std::vector<const BattlerPosition*> Assign(BattleGridIndex index, std::span<const BattlerPosition> markers,
                                           std::span<const EnemyData* const> enemies);

} // namespace EnemySlots
