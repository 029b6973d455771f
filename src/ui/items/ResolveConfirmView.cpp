#include "ui/items/ResolveConfirmView.h"

#include "Button.h"
#include "Label.h"
#include "config/GameConfig.h"
#include "state/PartyBag.h"
#include "ui/items/ItemCollectionView.h"

using namespace stage;

void ResolveConfirmView::OnMade()
{
    OnClick(Owner(), "确定", [this] { Answer(true); });
    OnClick(Owner(), "取消", [this] { Answer(false); });
}

void ResolveConfirmView::ShowResolveConfirmView(GameItemList items, Action<bool> callback)
{
    ResolveConfirmView& view = GetHidden();
    view.items = std::move(items);
    view.callback = std::move(callback);
    view.ShowView();
}

void ResolveConfirmView::ShowView()
{
    Show();
    resolveMaterials.clear();
    for (const GameItemPtr& item : items)
        GameItem::GainItemList(resolveMaterials, item->GetResolveMaterials());
    for (const auto& [name, list] : {std::pair{"待分解", &items}, {"所得", &resolveMaterials}})
    {
        ItemCollectionView& grid = Bind<ItemCollectionView>(Owner(), name);
        grid.LoadItemCollectionList(*list);
        grid.ScrollToTop();
    }
    const bool myth =
        std::ranges::any_of(items, [](const GameItemPtr& item) { return item->GetMythItem() != nullptr; });
    Bind<Label>(Owner(), "提醒")
        .SetText(myth ? GameConfig::GetConspicuousText("待分解的物品中有神话装备，确定分解？")
                      : "分解将获得以下物品");
}

void ResolveConfirmView::Answer(bool sure)
{
    Hide();
    if (sure)
    {
        GameParty::LoseItemList(items);
        GameParty::GainItemList(resolveMaterials);
    }
    Run(std::exchange(callback, nullptr), sure);
}
