#include "tasks/GameRewards.h"

#include "model/GameItem.h"

GameRewards operator+(const GameRewards& a, const GameRewards& b)
{
    GameRewards sum{a.gold + b.gold, a.exp + b.exp, a.prestige + b.prestige, {}};
    for (const GameRewards* part : {&a, &b})
        for (const GameItemPtr& item : part->items)
            // A stack of its own, to which more can be added.
            GameItem::GainItem(
                sum.items,
                item->isUnique ? item
                               : std::make_shared<GameItem>(item->itemIndex, item->count, item->tempPrice),
                true);
    return sum;
}
