#include "ui/items/ItemRequestCanvas.h"

#include "Button.h"
#include "Label.h"
#include "ui/items/ItemNumCellView.h"

using stage::Bind;

void ItemRequestCanvas::OnMade()
{
    stage::OnClick(Owner(), "确定", [this] { OnClickConfirmButton(); });
    stage::OnClick(Owner(), "取消", [this] { Hide(); });
}

void ItemRequestCanvas::ShowCanvas(const std::string& title, const GameItemList& gameItems, Action<> callback)
{
    ItemRequestCanvas& view = GetHidden();
    view.Show();
    view.callback = std::move(callback);
    Bind<stage::Label>(view.Owner(), "标题").SetText(title);
    const bool enough = Bind<ItemNumCellView>(view.Owner(), "物品列").LoadItemNumCell(gameItems, true);
    Bind<stage::Button>(view.Owner(), "确定").SetInteractable(enough);
}

void ItemRequestCanvas::OnClickConfirmButton()
{
    Hide();
    const Action<> confirmed = std::exchange(callback, nullptr);
    Run(confirmed);
}
