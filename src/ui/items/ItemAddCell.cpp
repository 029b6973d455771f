#include "ui/items/ItemAddCell.h"

#include "Button.h"
#include "Label.h"
#include "foundation/views/ToastManager.h"
#include "ui/items/ItemCell.h"

using namespace stage;

void ItemAddCell::OnMade()
{
    OnClick(Owner(), "加", [this] { OnClickAddButton(); });
    OnClick(Owner(), "减", [this] { SetCount(count - 1); });
}

void ItemAddCell::ShowItem(const GameItemPtr& gameItem, Action<> changed)
{
    item = gameItem;
    callback = {};
    SetCount(0);
    callback = std::move(changed);
    Bind<ItemCell>(Owner(), "物品").showItem(item);
}

void ItemAddCell::OnClickAddButton()
{
    if (flagExpFull)
        ToastManager::ShowToast("技能经验已超出上限！");
    else
        SetCount(count + 1);
}

void ItemAddCell::SetCount(int value)
{
    count = value;
    Bind<Label>(Owner(), "用量").SetText(std::to_string(count));
    Bind<Button>(Owner(), "减").SetInteractable(count > 0);
    Bind<Button>(Owner(), "加").SetInteractable(count < item->count);
    Run(callback);
}
