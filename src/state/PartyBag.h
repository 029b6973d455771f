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

// The bag. What somebody wears isn't in it. Gold, prestige and star stones that are gained go to the party's
// counters instead.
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
// Whether this very object is in the bag.
bool Has(const GameItem& item);
// In the bag; for 金钱 the party's gold.
int GetCountOfItem(ItemIndex index);
// Whether GetCountOfItem finds enough of each. With `checkIndependent` a single piece must be that very
// object; without, any of its kind will do.
bool IsItemEnough(const GameItemList& items, bool checkIndependent = true);
bool IsItemEnough(const GameItemPtr& item, bool checkIndependent = true);
// The bag gets a single piece itself, but a copy of a stack.
void GainItem(const GameItemPtr& item);
// A kind that doesn't stack always gives one, whatever `count` is.
void GainItem(ItemIndex index, int count);
void GainItemList(const GameItemList& items);
// Takes `item->count` of its kind out of the bag, or that much of the party's gold. If there is less, all of
// it goes. A single piece goes only if it is that very object, never by its index.
void LoseItem(const GameItemPtr& item);
void LoseItem(ItemIndex index, int count);
void LoseItemList(const GameItemList& items);
// To be called before pieces are lost for good: puts the myths that were granted to them back into the bag.
void TakeBackMyths(const GameItemList& leaving);
GameActor* GetEquipmentOwner(const GameItem& item);
// A new item for each quick slot, with the bag's count of that kind; Item_null for an empty slot. Slots after
// the last one ever set are missing.
GameItemList GetQuickItems();
// Puts a kind into this slot, and out of any other; Item_null empties the slot.
void SetQuickItem(ItemIndex itemIndex, int index);
// Tells the listeners. Gaining and losing do so by themselves.
void SendItemChangeAction();
// The bag has changed, or a piece that the party has.
extern Listeners<> itemChangeActions;

} // namespace GameParty
