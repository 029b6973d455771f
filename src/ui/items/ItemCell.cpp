#include "ui/items/ItemCell.h"

#include "Button.h"
#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "ui/pictures/ItemPlates.h"

using stage::Bind;
using stage::BindObject;

void ItemCell::OnMade()
{
    Owner().Get<stage::Button>().clicked.Add([this] { Run(mouseDownLeftCallback, *this); });
}

void ItemCell::showItem(const GameItemPtr& item, bool selected)
{
    shown = item;
    stage::Button& button = Owner().Get<stage::Button>();
    button.selected = selected;
    button.SetInteractable(item != nullptr);
    BindObject(Owner(), "图标").SetActive(item != nullptr);
    BindObject(Owner(), "锁定").SetActive(item && item->locked);
    Bind<stage::Label>(Owner(), "数量").SetText(item ? item->GetCountString() : "");
    const int strength = item ? item->strengthenLevel : 0;
    Bind<stage::Label>(Owner(), "强化").SetText(strength > 0 ? "+" + std::to_string(strength) : "");
    if (item)
        Bind<stage::PictureBox>(Owner(), "图标").Show(ItemPlates::PathOf(*item->itemData));
}
