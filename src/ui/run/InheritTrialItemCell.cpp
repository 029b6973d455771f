#include "ui/run/InheritTrialItemCell.h"

#include "Label.h"
#include "Templates.h"
#include "ui/items/ItemCell.h"

void InheritTrialItemCell::ShowOffer(const InheritObject& offer)
{
    ItemCell& itemCell = stage::Bind<ItemCell>(Owner(), "物品");
    itemCell.showItem(offer.gameItem);
    itemCell.mouseDownLeftCallback = [this](ItemCell&)
    {
        Toggle();
    };
    stage::Bind<stage::Label>(Owner(), "品名").SetText(offer.gameItem->ColorName());
}
