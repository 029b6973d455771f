#include "dungeon/screens/lots/ReforgeCompleteView.h"

#include "Button.h"
#include "Label.h"
#include "dungeon/screens/lots/ReforgeAtrributeEntryView.h"
#include "ui/items/ItemCell.h"

using namespace stage;

void ReforgeCompleteView::OnMade()
{
    OnClick(Owner(), "取消", [this] { Close(true); });
    OnClick(Owner(), "确定", [this] { Close(false); });
}

Reply<bool> ReforgeCompleteView::ShowWith(GameItemPtr item, std::vector<RandomAttrData> randomDatas,
                                          bool canRevert)
{
    const Reply<bool> closed;
    ReforgeCompleteView& view = GetInstance();
    view.reforged = item;
    view.oldRolls = std::move(randomDatas);
    view.asks = canRevert;
    view.callback = closed.Answer();
    view.Show();
    Bind<ItemCell>(view.Owner(), "成品").showItem(item);
    Bind<Label>(view.Owner(), "品名").SetText(item->Name());
    view.ShowEntryList("原属性", view.oldRolls);
    view.ShowEntryList("新属性", item->randomDatas);
    BindObject(view.Owner(), "取消").SetActive(canRevert);
    return closed;
}

void ReforgeCompleteView::ShowEntryList(std::string_view column, const std::vector<RandomAttrData>& rolls)
{
    Object& list = BindObject(Owner(), column);
    list.DestroyChildren();
    for (const std::string& line : AffixLines(*reforged->itemData, rolls))
        Templates::Make("Prefab/UI/副本界面/词条文本", list).Get<Label>().SetText(line);
}

void ReforgeCompleteView::Close(bool reverts)
{
    Hide();
    if (reverts)
        reforged->SetRandomDatas(oldRolls);
    Run(std::exchange(callback, nullptr), reverts);
}

bool ReforgeCompleteView::TakeAsRead()
{
    if (!asks)
        Close(false);
    return !asks;
}
