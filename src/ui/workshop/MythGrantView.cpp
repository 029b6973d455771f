#include "ui/workshop/MythGrantView.h"

#include "model/GameActor.h"
#include "model/Refuse.h"
#include "state/PartyBag.h"
#include "ui/workshop/BonusText.h"

static bool CanGrant(const GameItem& source, const GameItem& target, bool showToast)
{
    const auto& former = target.mythItem;
    return source.CanMythGrant(&target, showToast) &&
           (!former || BonusText(*former) != BonusText(*source.GetMythItem()) ||
            Refuse("目标装备已有同样的神话！", showToast));
}

bool MythGrantView::Accepts(Slot slot, const GameItemPtr& item, bool showToast) const
{
    return slot == Target ? CheckTargetItem(*item, showToast) : CheckMythItem(*item, showToast);
}

bool MythGrantView::CheckTargetItem(const GameItem& item, bool showToast) const
{
    if (source)
        return CanGrant(*source, item, showToast);
    if (!item.IsEquipment())
        return Refuse("神话赋予目标只能是装备！", showToast);
    return !item.IsMyth() || Refuse("神话赋予目标不能是神话装备！", showToast);
}

bool MythGrantView::CheckMythItem(const GameItem& item, bool showToast) const
{
    if (target)
        return CanGrant(item, *target, showToast);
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
