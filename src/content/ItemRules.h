#pragma once

#include "content/ItemData.h"

// The rules behind the tables of items.
namespace ItemRules
{

// Fills in what the number of a kind says: what it is, where it is worn, its level.
void Classify(ItemData& item);
// Fills in what level and grade say: prices, random attributes.
void Appraise(ItemData& item);

} // namespace ItemRules
