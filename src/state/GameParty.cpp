#include "state/GameParty.h"

#include "config/ActorConfig.h"
#include "config/GameConfig.h"

#include <algorithm>
#include <cstdint>

void GameParty::GainGold(int value)
{
    const std::int64_t gold = std::int64_t{partyData->gold} + value;
    partyData->gold = static_cast<int>(std::clamp<std::int64_t>(gold, 0, GameConfig::IntMax));
    goldChangeActions.Call(partyData->gold);
}

float GameParty::GetPrestigeDiscount()
{
    return 1 - 0.02f * static_cast<float>(partyData->prestigeLevel - 1);
}

void GameParty::GainStamina(int value)
{
    partyData->stamina = std::min(partyData->stamina + value, GetMaxStamina());
}

bool GameParty::Has(const GameItem& item)
{
    return std::ranges::any_of(ItemList(), [&](const GameItemPtr& held) { return held.get() == &item; });
}

void GameParty::GainItemList(const GameItemList& items)
{
    GameItemList carried;
    for (const GameItemPtr& item : items)
    {
        if (!item)
            continue;
        item->tempPrice = 0;
        if (item->itemIndex == ItemIndex::金钱)
            GainGold(item->count);
        else
            carried.push_back(item);
    }
    GameItem::GainItemList(ItemList(), carried);
    itemChangeActions.Call();
}

void GameParty::LoseItemList(const GameItemList& items)
{
    for (const GameItemPtr& item : items)
        if (item && item->itemIndex == ItemIndex::金钱)
            GainGold(-item->count);
        else
            GameItem::LoseItem(ItemList(), item);
    itemChangeActions.Call();
}

int GameParty::GetCountOfItem(ItemIndex index)
{
    if (index == ItemIndex::金钱)
        return Gold();
    int count = 0;
    for (const GameItemPtr& item : ItemList())
        if (item->itemIndex == index)
            count += item->count;
    return count;
}

bool GameParty::IsItemEnough(const GameItemList& items)
{
    return std::ranges::all_of(items,
                               [](const GameItemPtr& item)
                               {
                                   if (!item || item->itemIndex == ItemIndex::Item_null)
                                       return true;
                                   if (item->itemData->independent)
                                       return Has(*item);
                                   return GetCountOfItem(item->itemIndex) >= item->count;
                               });
}

GameActor* GameParty::GetEquipmentOwner(const GameItem& item)
{
    for (const auto& [index, actor] : ActorConfig::GetInstance().actorDic)
        if (item.itemType() == ItemType::装备 && actor->equipmentSlots.Wears(item))
            return actor.get();
    return nullptr;
}
