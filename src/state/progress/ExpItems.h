#pragma once

#include "config/names/ItemIndex.h"
#include "model/GameItem.h"

#include <span>

// Pills and books, which are used up for experience. The lists here hold copies, not the bag's own stacks.
namespace ExpItems
{

// From the least worth to the most.
inline constexpr ItemIndex pills[] = {ItemIndex::经验丹_1, ItemIndex::经验丹_2, ItemIndex::经验丹_3,
                                      ItemIndex::经验丹_4};
inline constexpr ItemIndex books[] = {ItemIndex::技能书_1, ItemIndex::技能书_2, ItemIndex::技能书_3,
                                      ItemIndex::技能书_4, ItemIndex::技能书_5};

// A stack for each of these kinds that the party has any of.
GameItemList Owned(std::span<const ItemIndex> kinds);
int ExpOf(const GameItemList& stacks);
// Chooses enough for `need` experience, or everything if that isn't enough. `owned` goes from the least worth
// to the most. The most valuable are taken first, and at most one piece too many, of the cheapest kind that
// closes the gap.
GameItemList Choose(GameItemList owned, int need);

} // namespace ExpItems
