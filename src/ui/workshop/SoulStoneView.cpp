#include "ui/workshop/SoulStoneView.h"

#include "Button.h"
#include "Label.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemRequestCanvas.h"
#include "ui/workshop/SoulStoneSlotView.h"

using namespace stage;

void SoulStoneView::OnMade()
{
    stoneSlotView = &Bind<SoulStoneSlotView>(Owner(), "魂石盘");
    stoneSlotView->callback = [this]
    {
        ReloadView();
    };
    OnClick(Owner(), "提升共鸣", [this] { RaiseResonance(); });
}

GameActor& SoulStoneView::Actor() const
{
    return *ActorInfoBaseView::CharacterOf(Owner())->actor();
}

void SoulStoneView::ReloadView()
{
    stoneSlotView->ReloadView();
    const GameActor& actor = Actor();
    const auto affixes = actor.GetSoulStoneEntryList(), resonance = actor.GetResonateEntryList();
    Bind<Label>(Owner(), "魂石属性").SetText(AttributeEntry::GetEntryListString(affixes));
    Bind<Label>(Owner(), "共鸣属性").SetText(AttributeEntry::GetEntryListString(resonance));
    BindObject(Owner(), "未嵌").SetActive(affixes.empty());
    BindObject(Owner(), "未鸣").SetActive(resonance.empty());

    const bool highest = actor.resonateLevel > 4;
    Button& resonateButton = Bind<Button>(Owner(), "提升共鸣");
    resonateButton.SetInteractable(!highest);
    Bind<Label>(resonateButton.Owner(), "Text").SetText(highest ? "共鸣等级Max" : "提升共鸣等级");
}

void SoulStoneView::RaiseResonance()
{
    const GameItemList cost = Actor().GetResonateLevelUpItems();
    const auto raise = [this, cost]
    {
        if (!GameParty::IsItemEnough(cost))
            return ToastManager::ShowToast("出现异常，材料不足！");
        Actor().resonateLevel++;
        GameParty::LoseItemList(cost);
        Actor().RecoverAll(false);
        ReloadView();
    };
    ItemRequestCanvas::ShowCanvas("提升魂石共鸣等级需要如下材料", cost, raise);
}
