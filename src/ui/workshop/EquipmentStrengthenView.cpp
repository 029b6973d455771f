#include "ui/workshop/EquipmentStrengthenView.h"

#include "Label.h"
#include "Templates.h"
#include "config/GameConfig.h"
#include "foundation/CommonTools.h"
#include "model/Refuse.h"
#include "state/PartyPurse.h"

static std::string ValueAt(int strengthenLevel, AttributeEntry entry)
{
    entry.value += GameItem::GetStrengthenAdditionValue(strengthenLevel, entry);
    return entry.GetEntryValueString();
}

static std::string BeforeAndAfter(const GameItem& item)
{
    const int level = item.strengthenLevel;
    if (level >= GameItem::GetMaxStrengthenLevel())
        return "已到达最高的能级，无法继续强化";
    std::string text;
    for (const AttributeEntry& entry : item.itemData->baseAttr)
        text += (text.empty() ? "" : "\n") + std::string(entry.GetEntryString()) + ValueAt(level, entry) +
                "   —>   " + ValueAt(level + 1, entry);
    return text;
}

bool EquipmentStrengthenView::Accepts(Slot, const GameItemPtr& item, bool showToast) const
{
    // A piece of myth has no base attributes that could grow.
    return (item->CanStrengthen() && !item->itemData->baseAttr.empty()) ||
           Refuse("该物品无法被强化", showToast);
}

bool EquipmentStrengthenView::ShowWork()
{
    ShowText(target ? BeforeAndAfter(*target) : "");
    const int gold = target ? target->GetStrengthenGold() : 0;
    const bool affordable = GameParty::Gold() >= gold;
    const std::string warning = affordable ? "" : CommonTools::GetColorTextString(GameConfig::NotEnoughColor);
    stage::Bind<stage::Label>(Owner(), "工钱")
        .SetText(target ? "需要：" + warning + std::to_string(gold) : "0");
    return ShowMaterials(target ? target->GetStrengthenMaterials() : GameItemList{}) && affordable;
}

void EquipmentStrengthenView::Work()
{
    const bool done = target->DidStrengthen();
    RestoreWearer(*target);
    if (done)
        Run(callback);
}
