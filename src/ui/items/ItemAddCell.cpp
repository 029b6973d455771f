#include "ui/items/ItemAddCell.h"

#include "Button.h"
#include "Label.h"
#include "foundation/views/ToastManager.h"
#include "ui/items/ItemCell.h"

using namespace stage;

void ItemAddCell::OnMade()
{
    OnClick(Owner(), "加", [this] { OnClickAddButton(); });
    OnClick(Owner(), "减", [this] { ChangeCountValue(count > 0 ? -1 : 0); });
}

void ItemAddCell::ShowItem(const GameItemPtr& gameItem, Action<> changed)
{
    item = gameItem;
    count = 0;
    callback = std::move(changed);
    Bind<ItemCell>(Owner(), "物品").showItem(item);
    Bind<Label>(Owner(), "用量").SetText("0");
}

void ItemAddCell::OnClickAddButton()
{
    if (count >= item->count)
        return;
    if (flagExpFull)
        ToastManager::ShowToast("技能经验已超出上限！");
    else
        ChangeCountValue(1);
}

void ItemAddCell::ChangeCountValue(int value)
{
    count += value;
    Bind<Label>(Owner(), "用量").SetText(std::to_string(count));
    Run(callback);
}
