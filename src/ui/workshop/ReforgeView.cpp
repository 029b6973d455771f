#include "ui/workshop/ReforgeView.h"

#include "Label.h"
#include "foundation/views/AlertViewManager.h"
#include "foundation/views/SegmentControl.h"
#include "model/Refuse.h"
#include "state/PartyBag.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemSelectView.h"

using namespace stage;

static std::size_t AffixCount(const GameItemPtr& piece)
{
    return piece ? piece->randomAttrList.size() : 0;
}

static void ShowAffix(SegmentButton& button, const GameItemPtr& piece, std::size_t place)
{
    button.Owner().SetActive(place < AffixCount(piece));
    if (place >= AffixCount(piece))
        return;
    const AttributeEntry& affix = piece->randomAttrList[place];
    Bind<Label>(button.Owner(), "词条").SetText(std::string(affix.GetEntryString()));
    Bind<Label>(button.Owner(), "数值").SetText(affix.GetEntryValueString());
}

bool ReforgeView::Accepts(Slot slot, const GameItemPtr& item, bool showToast) const
{
    if (slot == Target)
        return item->CanReforge() || Refuse("该物品不能重铸！", showToast);
    if (!target)
        return Refuse("请先放入需要重铸的装备！", showToast);
    if (item->locked)
        return Refuse("已锁定的装备无法作为重铸材料！", showToast);
    if (item == target)
        return Refuse("无法将待重铸装备本身作为重铸材料！", showToast);
    if (GameParty::GetEquipmentOwner(*item))
        return Refuse("已穿戴的装备无法作为重铸材料！", showToast);
    return target->CanReforgeWithItem(item) || Refuse("重铸材料必须与重铸的物品一致！", showToast);
}

void ReforgeView::Pick(Slot slot)
{
    if (slot == Target)
        return WorkView::Pick(slot);
    if (!target)
        return ToastManager::ShowToast("请先放入需要重铸的装备");
    // Locked ones are listed too, so that the picker can say why they won't do.
    GameItemList alike = GameParty::ItemList();
    std::erase_if(alike, [this](const GameItemPtr& item) { return !target->CanReforgeWithItem(item); });
    ItemSelectView::ShowSelectItem(std::move(alike), false, ActorInfoBaseView::CharacterOf(Owner()),
                                   PutInto(Source));
}

SegmentControl& ReforgeView::GetSegmentControl(std::size_t index)
{
    while (segmentControls.size() <= index)
    {
        Object& keep = Templates::Make("Prefab/UI/装备与魂石/重铸词条", BindObject(Owner(), "原有词条"));
        Object& take = Templates::Make("Prefab/UI/装备与魂石/重铸词条", BindObject(Owner(), "材料词条"));
        SegmentControl& row = keep.Add<SegmentControl>();
        row.AddSegmentButton(keep.Get<SegmentButton>());
        row.AddSegmentButton(take.Get<SegmentButton>());
        segmentControls.push_back(&row);
    }
    return *segmentControls[index];
}

bool ReforgeView::ShowWork()
{
    if (!target || !target->CanReforgeWithItem(source) || !GameParty::Has(*source))
        source = nullptr;
    const std::pair pieces(target, source);
    const bool choosesAnew = std::exchange(compared, pieces) != pieces;
    for (std::size_t place = 0; place < std::max(AffixCount(target), segmentControls.size()); place++)
    {
        SegmentControl& row = GetSegmentControl(place);
        ShowAffix(*row.segmentButtons[0], target, place);
        ShowAffix(*row.segmentButtons[1], place < AffixCount(target) ? source : nullptr, place);
        if (choosesAnew)
            row.SetSegmentIndex(0);
    }
    BindObject(Owner(), "无词条").SetActive(target && AffixCount(target) == 0);
    return AffixCount(target) > 0 && AffixCount(source) > 0;
}

// What is lost with the material besides its affixes; "" for a plain piece.
static std::string WhatMeltsAlong(const GameItem& material)
{
    std::string text;
    for (const auto& [has, what] : {std::pair{material.strengthenLevel > 0, "强化"},
                                    {material.mutantAtrribute.has_value(), "异变"},
                                    {material.claspMasterIndex != none<CharacterIndex>, "认主"},
                                    {material.extraValue > 0, "杀敌积下的威力"}})
        if (has)
            text += (text.empty() ? "" : "、") + std::string(what);
    return text;
}

void ReforgeView::Work()
{
    std::vector<int> choices;
    bool changes = false;
    for (std::size_t place = 0; place < AffixCount(target); place++)
    {
        choices.push_back(segmentControls[place]->SegmentIndex());
        changes |= choices.back() == 1 && place < AffixCount(source) &&
                   source->randomAttrList[place] != target->randomAttrList[place];
    }
    if (!changes)
        return AlertViewManager::ShowAlertView(
            "提示", "请选择重铸需要保留的属性词条，否则重铸后装备属性将不会有任何变化！", "确定", {});
    // The material may have been locked in the bag since it was put here.
    if (!Accepts(Source, source, true))
        return;
    const auto reforge = [view = Handle<ReforgeView>(this), piece = target, material = source, choices]
    {
        if (!piece->DidReforge(material, choices))
            return;
        RestoreWearer(*piece);
        if (view)
            Run(view->callback);
    };
    const std::string lost = WhatMeltsAlong(*source);
    if (lost.empty())
        return reforge();
    AlertViewManager::ShowAlertView("提示", "材料上的" + lost + "会一并熔去，确定重铸？", "确定", reforge,
                                    "取消");
}
