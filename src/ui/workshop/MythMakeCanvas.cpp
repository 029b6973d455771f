#include "ui/workshop/MythMakeCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "ScrollView.h"
#include "config/registries/ItemConfig.h"
#include "config/registries/MythMakeItem.h"
#include "foundation/telling/EventDisplayView.h"
#include "foundation/views/SegmentControl.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyBag.h"
#include "ui/items/ItemAtlasCell.h"
#include "ui/items/ItemNumCellView.h"
#include "ui/items/TooltipKeepOut.h"
#include "ui/workshop/BonusText.h"

using namespace stage;

void GameItem::ShowMythMake()
{
    MythMakeCanvas::ShowMythMake();
}

// Picture, name and type, in the list and on the paper alike.
static void ShowKind(Object& place, const ItemData& kind)
{
    Bind<ItemAtlasCell>(place, "图样").showItem(&kind);
    Bind<Label>(place, "名称").SetText(kind.Name());
    Bind<Label>(place, "类型").SetText(std::string(kind.GetTypeString()));
}

void MythMakeCanvas::OnMade()
{
    Object& list = Bind<ScrollView>(Owner(), "图谱").Content();
    for (const MythMakeItem& recipe : MythMakeItem::MythMakeItemList())
        ShowKind(Templates::Make("Prefab/UI/装备与魂石/神话图鉴Cell", list),
                 *ItemConfig::GetItemData(recipe.itemIndex));
    SegmentControl& segmentControl = Bind<SegmentControl>(Owner(), "图谱");
    segmentControl.AddButtonsOf(list);
    segmentControl.segmentCallback = [this](int index)
    {
        if (index >= 0)
            ShowMyth(MythMakeItem::MythMakeItemList()[static_cast<std::size_t>(index)]);
    };
    Owner().Get<TooltipKeepOut>().spared = Bind<Box>(Owner(), "图纸");
    // Get makes it a control: the arrow keys stop only at those.
    BindObject(BindObject(Owner(), "成品"), "图样").Get<Button>();
    OnClick(Owner(), "打造", [this] { OnClickMakeButton(); });
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

MythMakeCanvas& MythMakeCanvas::ShowMythMake()
{
    MythMakeCanvas& canvas = GetInstance();
    canvas.Show();
    Bind<SegmentControl>(canvas.Owner(), "图谱").SetSegmentIndex(0);
    Bind<ScrollView>(canvas.Owner(), "图谱").SetPosition({0, 1});
    return canvas;
}

void MythMakeCanvas::ShowMyth(const MythMakeItem& recipe)
{
    selectMakeItem = &recipe;
    const ItemData& kind = *ItemConfig::GetItemData(recipe.itemIndex);
    ShowKind(BindObject(Owner(), "成品"), kind);
    Bind<Label>(Owner(), "功效").SetText(BonusText(kind));
    Bind<ScrollView>(Owner(), "神效").SetPosition({0, 1});
    const bool enough =
        Bind<ItemNumCellView>(Owner(), "材料").LoadItemNumCell(MakeItemList(recipe.materialList), true);
    Bind<Button>(Owner(), "打造").SetInteractable(enough);
}

void MythMakeCanvas::OnClickMakeButton()
{
    if (!selectMakeItem)
        return ToastManager::ShowToast("请选择需要制作的神话装备！");
    const GameItemList materials = MakeItemList(selectMakeItem->materialList);
    if (!GameParty::IsItemEnough(materials))
        return ToastManager::ShowToast("所需材料不足！");
    GameParty::LoseItemList(materials);
    const GameItemPtr made = MakeItem(selectMakeItem->itemIndex);
    GameParty::GainItem(made);
    ShowMyth(*selectMakeItem);
    EventDisplayView::Show(made, {}, "制作成功！");
}

bool MythMakeCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel"));
}
