#pragma once

#include "config/Names.h"
#include "foundation/FunctionRef.h"
#include "foundation/Listeners.h"

#include <memory>
#include <vector>

class GameActor;
class GameItem;
using GameItemPtr = std::shared_ptr<GameItem>;
using GameItemList = std::vector<GameItemPtr>;
struct ItemData;

namespace GameParty
{

// The bag. Gold, prestige and star stones that are gained go to the party's counters instead.
GameItemList& ItemList();
GameItemList GetItemList(FunctionRef<bool(const ItemData&)> filter);
// Of one or several kinds, from this level and grade on.
GameItemList GetItemListWithType(ItemType itemType, int level, int grade);
GameItemList GetItemListWithType(ItemType itemType, int grade = 0);
GameItemList GetItemListWithType(const std::vector<ItemType>& itemTypes, int level, int grade);
GameItemList GetItemListWithType(EquipmentType type, int level, int grade);
GameItemList GetItemListWithType(const std::vector<EquipmentType>& types, int level, int grade);
GameItemList GetItemListWithType(WeaponType type, int level, int grade);
GameItemList GetItemListWithType(const std::vector<WeaponType>& types, int grade);
bool Has(const GameItem& item);
int GetCountOfItem(ItemIndex index);
// Whether the party has all of them. With `checkIndependent` a single piece must be that very object;
// without, any of its kind will do.
bool IsItemEnough(const GameItemList& items, bool checkIndependent = true);
bool IsItemEnough(const GameItemPtr& item, bool checkIndependent = true);
void GainItem(const GameItemPtr& item);
void GainItem(ItemIndex index, int count);
void GainItemList(const GameItemList& items);
void LoseItem(const GameItemPtr& item);
void LoseItem(ItemIndex index, int count);
void LoseItemList(const GameItemList& items);
// To be called before pieces are lost for good: puts the myths that were granted to them back into the bag.
void TakeBackMyths(const GameItemList& leaving);
GameActor* GetEquipmentOwner(const GameItem& item);
// A new item for each quick slot, with the bag's count of that kind; Item_null for an empty slot.
GameItemList GetQuickItems();
void SetQuickItem(ItemIndex itemIndex, int index);
void SendItemChangeAction();
extern Listeners<> itemChangeActions;

} // namespace GameParty
