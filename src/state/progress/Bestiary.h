#pragma once

#include "config/Names.h"

#include <vector>

struct EnemyData;
struct ItemData;

// What the party can look up about its enemies.
namespace Bestiary
{

bool IsMet(const EnemyData& kind);
// By their numbers. Secret ones are among them once this run has met them.
std::vector<const EnemyData*> ListedKinds();
// The skills of every enemy of this kind, then those that only some have.
std::vector<SkillIndex> SkillsOf(const EnemyData& kind);
// All that it can leave behind, each once, from its last drop to its first.
std::vector<const ItemData*> DropsOf(const EnemyData& kind);

} // namespace Bestiary
