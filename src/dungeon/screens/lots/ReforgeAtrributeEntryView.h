#pragma once

#include "foundation/views/View.h"
#include "model/GameItem.h"

// The affixes that these rolls give an item of this kind: a line for each, in the colour of the roll's
// grade.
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

// The affixes of the item on the anvil, each of which the player may lock. Its object is the column that
// holds them.
class ReforgeAtrributeEntryView : public stage::Component
{
public:
    // Shows nothing for nullptr. Keeps the locks while the item stays the same.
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
