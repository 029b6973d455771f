#include "ui/workshop/ClaspMasterView.h"

#include "Label.h"
#include "Templates.h"
#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/registries/ActorConfig.h"
#include "foundation/views/AlertViewManager.h"
#include "model/Refuse.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/workshop/BonusText.h"

static bool IsWornAndBound(const GameItem& item)
{
    return item.claspMasterIndex != CharacterIndex::Null && GameParty::GetEquipmentOwner(item);
}

// Empty if nothing speaks against it.
static std::string Objection(const GameItem& item, const GameActor& master)
{
    const std::string name = GameConfig::GetConspicuousText(master.Name());
    if (IsWornAndBound(item))
        return "已认主装备，卸下之后才可以重新认主！";
    if (item.claspMasterIndex == master.index)
        return "该装备已认" + name + "为主！";
    if (!master.CanEquipItem(item, false, true))
        return name + "无法使用该装备，请对能使用该装备的角色认主！";
    return "";
}

bool ClaspMasterView::Accepts(Slot, const GameItemPtr& item, bool showToast) const
{
    if (!item->CanClaspMaster())
        return Refuse("该物品不能认主！", showToast);
    return !IsWornAndBound(*item) || Refuse("已认主装备，卸下后方可重新认主！", showToast);
}

bool ClaspMasterView::ShowWork()
{
    const bool bound = target && target->claspMasterIndex != CharacterIndex::Null;
    const GameActor* master = bound ? ActorConfig::GetGameActor(target->claspMasterIndex) : nullptr;
    const char* change = master && GameParty::GetEquipmentOwner(*target) ? "卸下后可改认他人" : "可改认他人";
    stage::Bind<stage::Label>(Owner(), "主人")
        .SetText(master ? "已认" + master->Name() + "为主，" + change : "");
    ShowText(target ? BonusText(target->itemData->claspMasterData) : "");
    return ShowMaterials(target ? target->GetClaspMasterMaterials() : GameItemList{});
}

void ClaspMasterView::Work()
{
    const GameActor* wearer = GameParty::GetEquipmentOwner(*target);
    const GameActor& master = wearer ? *wearer : *ActorInfoBaseView::CharacterOf(Owner())->actor();
    if (const std::string objection = Objection(*target, master); !objection.empty())
        return AlertViewManager::ShowAlertView("", objection, "确定", {});

    const auto bind = [view = stage::Handle<ClaspMasterView>(this), piece = target, index = master.index]
    {
        if (!view || !piece->DidClaspMaster(index))
            return;
        RestoreWearer(*piece);
        Run(view->callback);
    };
    AlertViewManager::ShowAlertView("", "确定认" + GameConfig::GetConspicuousText(master.Name()) + "为主吗？",
                                    "确定", bind, "取消");
}
