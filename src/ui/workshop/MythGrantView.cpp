#include "ui/workshop/MythGrantView.h"

#include "model/GameActor.h"
#include "model/Refuse.h"
#include "state/PartyBag.h"
#include "ui/workshop/BonusText.h"

bool MythGrantView::Accepts(Slot slot, const GameItemPtr& item, bool showToast) const
{
    return slot == Target ? CheckTargetItem(*item, showToast) : CheckMythItem(*item, showToast);
}

bool MythGrantView::CheckTargetItem(const GameItem& item, bool showToast) const
{
    if (source)
        return source->CanMythGrant(&item, showToast);
    if (!item.IsEquipment())
        return Refuse("神话赋予目标只能是装备！", showToast);
    return !item.IsMyth() || Refuse("神话赋予目标不能是神话装备！", showToast);
}

bool MythGrantView::CheckMythItem(const GameItem& item, bool showToast) const
{
    if (target)
        return item.CanMythGrant(target.get(), showToast);
    return item.GetMythItem() || Refuse("只能放入神话装备或赋予过神话属性的装备！", showToast);
}

bool MythGrantView::ShowWork()
{
    const GameItemPtr myth = source ? source->GetMythItem() : nullptr;
    ShowText(myth ? BonusText(*myth) : "");
    return ShowMaterials(myth && target ? GameItem::GetMythGrantMaterials(target.get()) : GameItemList{});
}

void MythGrantView::Work()
{
    source->MythGrant(target, true,
                      [view = stage::Handle<MythGrantView>(this)](bool granted)
                      {
                          if (granted && view)
                              view->OnGranted();
                      });
}

void MythGrantView::OnGranted()
{
    if (GameActor* wearer = GameParty::GetEquipmentOwner(*target))
    {
        if (!wearer->CanEquipItem(*target, false))
            wearer->EquipmentRemove(*target);
        wearer->RecoverAll(false);
    }
    RestoreWearer(*std::exchange(source, nullptr));
    Run(callback);
}
