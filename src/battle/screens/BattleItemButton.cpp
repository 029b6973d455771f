#include "battle/screens/BattleItemButton.h"

#include "Button.h"
#include "Label.h"
#include "Templates.h"
#include "foundation/views/Hover.h"
#include "ui/items/ItemCell.h"
#include "ui/items/ItemInfoView.h"

using namespace stage;

void BattleItemButton::OnMade()
{
    cell = &Bind<ItemCell>(Owner(), "格子");
    cell->mouseDownLeftCallback = [this](ItemCell&)
    {
        Run(callback, gameItem());
    };
    cell->dragEndCallback = [this](ItemCell&, Vec2 point)
    {
        Run(dragEndCallback, point);
    };
    // Beside the cell, the tooltip would cover the other slots.
    Hover& hover = cell->Owner().Get<Hover>();
    hover.entered = [this]
    {
        if (gameItem())
            ItemInfoView::ShowInfoView(gameItem(), nullptr, &cell->Owner()).PlaceAbove(Owner());
    };
    hover.left = ItemInfoView::HideInfo;
}

void BattleItemButton::ShowItem(const GameItemPtr& item)
{
    // The bar brings new items whenever anything about its unit changes. If the kind is the same, the cell
    // keeps its item: given another one, it would ignore a click that has begun.
    GameItemPtr kept = gameItem();
    if (kept && item && kept->itemIndex == item->itemIndex)
        kept->count = item->count;
    else
        kept = item;
    cell->showItem(kept);
    if (!gameItem())
        return;
    Bind<Label>(Owner(), "数量").SetText(std::to_string(item->count));
    cell->Owner().Get<Button>().SetInteractable(item->count > 0);
}

const GameItemPtr& BattleItemButton::gameItem() const
{
    return cell->gameItem();
}

void BattleItemButton::ShowKey(const std::string& key)
{
    BindObject(Owner(), "按键").SetActive(!key.empty());
    Bind<Label>(Owner(), "键名").SetText(key);
}
