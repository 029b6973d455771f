#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"

// What these rolls come to on an item of this kind: a line for each affix, in the colour of its luck.
std::vector<std::string> AffixLines(const ItemData& itemData, const std::vector<RandomAttrData>& randomDatas);

// One affix with its lock, which a click turns.
class ReforgeAtrributeEntryCell : public stage::Component
{
public:
    void SetAttributeEntry(const std::string& line, bool locked);

    Action<> callback;

private:
    void OnMade() override;
};

// The affixes of the item on the anvil, each of which the player may lock. It sits on a column.
class ReforgeAtrributeEntryView : public stage::Component
{
public:
    // Nothing for no item. The locks stay as long as it is the same one.
    void ShowEntryList(const GameItemPtr& gameItem);
    const std::vector<bool>& LockDataList() const { return locks; }

    Action<> lockDataChangeAction;

private:
    void OnMade() override;
    void OnClickLock(std::size_t affix);

    CellList<ReforgeAtrributeEntryCell> attributeCellList;
    GameItemPtr item;
    std::vector<bool> locks;
};
