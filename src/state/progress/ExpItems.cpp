#include "state/progress/ExpItems.h"

#include "config/GameConfig.h"
#include "state/PartyBag.h"

GameItemList ExpItems::Owned(std::span<const ItemIndex> kinds)
{
    GameItemList owned;
    for (const ItemIndex kind : kinds)
        if (const int count = GameParty::GetCountOfItem(kind); count > 0)
            owned.push_back(MakeItem(kind, count));
    return owned;
}

int ExpItems::ExpOf(const GameItemList& stacks)
{
    std::int64_t exp = 0;
    for (const GameItemPtr& stack : stacks)
        exp += std::int64_t{stack->count} * stack->itemData->dataValue1;
    return static_cast<int>(std::min<std::int64_t>(exp, GameConfig::IntMax));
}

GameItemList ExpItems::Choose(GameItemList owned, int need)
{
    GameItemList taken;
    while (need > 0 && !owned.empty())
    {
        const GameItemPtr stack = owned.back();
        owned.pop_back();
        const int worth = std::max(stack->itemData->dataValue1, 1);
        int count = std::min(need / worth, stack->count);
        const bool lesserFallShort = ExpOf(owned) < need - count * worth;
        if (lesserFallShort && count < stack->count)
            count++;
        need -= count * worth;
        if (count > 0)
            taken.push_back(MakeItem(stack->itemIndex, count));
    }
    return taken;
}
