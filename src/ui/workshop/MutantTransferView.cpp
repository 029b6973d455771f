#include "ui/workshop/MutantTransferView.h"

#include "model/Refuse.h"

static bool GoTogether(const GameItem& source, const GameItem& target)
{
    // A source whose mutation has moved still lies there. It hinders no other target.
    const bool suits = source.level() == target.level() && source.mutantAtrribute != target.mutantAtrribute;
    return &source != &target && (suits || !source.mutantAtrribute);
}

bool MutantTransferView::Accepts(Slot slot, const GameItemPtr& item, bool showToast) const
{
    return slot == Target ? CheckTargetItem(*item, showToast) : CheckMutantItem(*item, showToast);
}

bool MutantTransferView::CheckTargetItem(const GameItem& item, bool showToast) const
{
    if (!source)
        return item.IsEquipment() || Refuse("该物品无法作为异变转移目标！", showToast);
    return (item.IsEquipment() && GoTogether(*source, item)) ||
           Refuse("无法将当前异变转移到此目标！", showToast);
}

bool MutantTransferView::CheckMutantItem(const GameItem& item, bool showToast) const
{
    if (!item.IsEquipment() || !item.mutantAtrribute)
        return Refuse("该物品没有异变属性！", showToast);
    return !target || GoTogether(item, *target) ||
           Refuse("该物品无法将异变属性转移到目标装备上！", showToast);
}

bool MutantTransferView::ShowWork()
{
    const auto mutation = source ? source->GetMutantAttribute() : std::nullopt;
    ShowText(mutation ? AttributeEntry::GetEntryListString({*mutation}) : "");
    return ShowMaterials(mutation && target ? source->GetMutantTransferMaterials(*target) : GameItemList{});
}

void MutantTransferView::Work()
{
    if (!source->DidMutantTransfer(*target))
        return;
    RestoreWearer(*target);
    RestoreWearer(*source);
    Run(callback);
}
