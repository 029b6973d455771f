#include "state/PartyBag.h"

#include "config/names/ItemIndex.h"
#include "content/ItemData.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "model/GameItem.h"
#include "state/GamePartyData.h"
#include "state/PartyMembers.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"

#include <algorithm>

Listeners<> GameParty::itemChangeActions;

GameItemList& GameParty::ItemList()
{
    return partyData->itemList;
}

void GameParty::GainItem(const GameItemPtr& item)
{
    GainItemList({item});
}

void GameParty::GainItem(ItemIndex index, int count)
{
    GainItem(MakeItem(index, count));
}

void GameParty::LoseItem(const GameItemPtr& item)
{
    LoseItemList({item});
}

void GameParty::LoseItem(ItemIndex index, int count)
{
    LoseItem(MakeItem(index, count));
}

GameItemList GameParty::GetItemList(FunctionRef<bool(const ItemData&)> filter)
{
    GameItemList found;
    std::ranges::copy_if(ItemList(), std::back_inserter(found),
                         [&](const GameItemPtr& item) { return filter(*item->itemData); });
    return found;
}

template <class Kind>
static bool Among(const std::vector<Kind>& kinds, Kind kind)
{
    return std::ranges::find(kinds, kind) != kinds.end();
}

GameItemList GameParty::GetItemListWithType(ItemType itemType, int grade)
{
    return GetItemListWithType(itemType, 0, grade);
}

GameItemList GameParty::GetItemListWithType(ItemType itemType, int level, int grade)
{
    return GetItemListWithType(std::vector{itemType}, level, grade);
}

GameItemList GameParty::GetItemListWithType(const std::vector<ItemType>& itemTypes, int level, int grade)
{
    return GetItemList([&](const ItemData& item)
                       { return Among(itemTypes, item.type) && item.level >= level && item.grade >= grade; });
}

GameItemList GameParty::GetItemListWithType(EquipmentType type, int level, int grade)
{
    return GetItemListWithType(std::vector{type}, level, grade);
}

GameItemList GameParty::GetItemListWithType(const std::vector<EquipmentType>& types, int level, int grade)
{
    return GetItemList(
        [&](const ItemData& item)
        { return Among(types, item.equipmentType) && item.level >= level && item.grade >= grade; });
}

GameItemList GameParty::GetItemListWithType(WeaponType type, int level, int grade)
{
    return GetItemList([&](const ItemData& item)
                       { return item.weaponType == type && item.level >= level && item.grade >= grade; });
}

GameItemList GameParty::GetItemListWithType(const std::vector<WeaponType>& types, int grade)
{
    return GetItemList([&](const ItemData& item)
                       { return Among(types, item.weaponType) && item.grade >= grade; });
}

bool GameParty::Has(const GameItem& item)
{
    return std::ranges::any_of(ItemList(), [&](const GameItemPtr& held) { return held.get() == &item; });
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

bool GameParty::IsItemEnough(const GameItemPtr& item, bool checkIndependent)
{
    return IsItemEnough(GameItemList{item}, checkIndependent);
}

bool GameParty::IsItemEnough(const GameItemList& items, bool checkIndependent)
{
    return std::ranges::all_of(items,
                               [&](const GameItemPtr& item)
                               {
                                   if (!item || item->itemIndex == ItemIndex::Item_null)
                                       return true;
                                   if (checkIndependent && item->independent())
                                       return Has(*item);
                                   return GetCountOfItem(item->itemIndex) >= item->count;
                               });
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
        else if (item->itemIndex == ItemIndex::声望)
            GainPrestige(item->count);
        else if (item->itemIndex == ItemIndex::星石)
            StartPoint() += item->count;
        else if (item->isUnique)
            carried.push_back(item);
        else // a new stack, so that the giver's doesn't grow with the bag's
            carried.push_back(MakeItem(item->itemIndex, item->count));
    }
    GameItem::GainItemList(ItemList(), carried);
    SendItemChangeAction();
}

void GameParty::LoseItemList(const GameItemList& items)
{
    GameItemList carried;
    for (const GameItemPtr& item : items)
        if (item && item->itemIndex == ItemIndex::金钱)
            GainGold(-item->count);
        else
            carried.push_back(item);
    GameItem::LoseItemList(ItemList(), carried);
    SendItemChangeAction();
}

void GameParty::TakeBackMyths(const GameItemList& leaving)
{
    GameItemList myths;
    for (const GameItemPtr& item : leaving)
        if (item && item->mythItem)
            myths.push_back(std::exchange(item->mythItem, nullptr));
    if (myths.empty())
        return;
    GainItemList(myths);
    ToastManager::ShowToast("所赋的神话装备已退回背包！");
}

void GameParty::SendItemChangeAction()
{
    itemChangeActions.Call();
}

GameActor* GameParty::GetEquipmentOwner(const GameItem& item)
{
    for (GameActor* actor : GameBattlers())
        if (actor && item.IsEquipment() && actor->equipmentSlots.Wears(item))
            return actor;
    return nullptr;
}

GameItemList GameParty::GetQuickItems()
{
    GameItemList items;
    for (const ItemIndex index : partyData->quickItemIndexes)
    {
        items.push_back(MakeItem(index, 0));
        items.back()->count = GetCountOfItem(index);
    }
    return items;
}

void GameParty::SetQuickItem(ItemIndex itemIndex, int index)
{
    std::vector<ItemIndex>& slots = partyData->quickItemIndexes;
    const auto slot = static_cast<std::size_t>(index);
    slots.resize(std::max(slots.size(), slot + 1), ItemIndex::Item_null);
    std::ranges::replace(slots, itemIndex, ItemIndex::Item_null);
    slots[slot] = itemIndex;
}
