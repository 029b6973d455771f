#include "ui/run/InheritItemsViewCell.h"

#include "ui/run/InheritItemCell.h"

void InheritItemsViewCell::OnMade()
{
    InheritToggleCell::OnMade();
    itemCellList = {stage::BindObject(Owner(), "所含"), "Prefab/UI/难度选择/继承物品图标"};
}

void InheritItemsViewCell::ShowOffer(const InheritObject& offer)
{
    itemCellList.Show(offer.items, [](InheritItemCell& cell, const ItemCount& item) { cell.Show(item); });
}
