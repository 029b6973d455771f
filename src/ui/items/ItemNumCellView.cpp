#include "ui/items/ItemNumCellView.h"

#include "Label.h"
#include "config/GameConfig.h"
#include "foundation/CommonTools.h"
#include "state/PartyBag.h"

using stage::Bind;

void ItemNumCell::ShowItem(const GameItemPtr& item, const std::string& text)
{
    Bind<ItemCell>(Owner(), "物品").showItem(item);
    Bind<stage::Label>(Owner(), "数量").SetText("");
    Bind<stage::Label>(Owner(), "所需").SetText(text);
}

void ItemNumCellView::OnMade()
{
    itemCells = {Owner(), "Prefab/UI/物品相关/ItemNumCell"};
}

bool ItemNumCellView::LoadItemNumCell(const GameItemList& items, bool showHaveCount)
{
    bool enough = true;
    itemCells.Show(items,
                   [&](ItemNumCell& cell, const GameItemPtr& item)
                   {
                       std::string text = std::to_string(item->count);
                       if (showHaveCount)
                       {
                           const int owned = GameParty::GetCountOfItem(item->itemIndex);
                           text = std::to_string(owned) + "/" + text;
                           if (owned < item->count)
                           {
                               enough = false;
                               text = CommonTools::GetColorTextString(GameConfig::NotEnoughColor, text);
                           }
                       }
                       cell.ShowItem(item, text);
                       if (ink)
                           Bind<stage::Label>(cell.Owner(), "所需").SetColor(*ink);
                   });
    return enough;
}
