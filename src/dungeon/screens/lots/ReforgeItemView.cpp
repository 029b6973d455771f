#include "dungeon/screens/lots/ReforgeItemView.h"

#include "Label.h"
#include "Toggle.h"
#include "config/GameConfig.h"
#include "dungeon/Reforge.h"
#include "dungeon/screens/lots/ReforgeAtrributeEntryView.h"
#include "dungeon/screens/lots/ReforgeCompleteView.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/StoryGains.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemSelectView.h"

using namespace stage;

void ReforgeItemView::OnMade()
{
    WorkView::OnMade();
    atrributeEntryView = &Bind<ReforgeAtrributeEntryView>(Owner(), "诸词条");
    atrributeEntryView->lockDataChangeAction = [this]
    {
        ReloadView();
    };
    Bind<Toggle>(Owner(), "保留").changed.Add([this](bool) { ReloadView(); });
}

void ReforgeItemView::ResetView(SecretPlaceLotType station, std::optional<SecretPlaceLot> stationLot)
{
    things = ReforgedAt(station);
    lot = stationLot;
    Bind<Label>(Owner(), "题")
        .SetText("请放入需要重铸的" + GameConfig::GetConspicuousText(std::string(NameOf(things))));
    Bind<Toggle>(Owner(), "保留").Set(false, true);
    Empty();
}

bool ReforgeItemView::Accepts(Slot, const GameItemPtr& item, bool showToast) const
{
    const bool isOfKind = item->itemType() == things;
    if (isOfKind && !item->itemData->randomAttrTypeList.empty())
        return true;
    const std::string word(NameOf(things));
    if (showToast)
        ToastManager::ShowToast(isOfKind ? "该" + word + "无随机属性，无法重铸！"
                                         : "需要放入" + word + "，才能进行重铸！");
    return false;
}

void ReforgeItemView::Pick(Slot slot)
{
    if (things != ItemType::魂石)
        return WorkView::Pick(slot);
    GameCharacter* character = ActorInfoBaseView::CharacterOf(Owner());
    GameItemList stones;
    for (const SoulStoneSlot& socket : character->actor()->SoulStoneSlotList())
        stones.push_back(socket.soulStone);
    std::ranges::copy(GameParty::ItemList(), std::back_inserter(stones));
    std::erase_if(stones, [&](const GameItemPtr& stone) { return !stone || !Accepts(slot, stone, false); });
    ItemSelectView::ShowSelectItem(std::move(stones), true, character, PutInto(slot));
}

bool ReforgeItemView::PartyHas(const GameItem& piece) const
{
    for (GameActor* actor : GameParty::GameBattlers())
        for (const SoulStoneSlot& socket : actor->SoulStoneSlotList())
            if (socket.soulStone.get() == &piece)
                return true;
    return WorkView::PartyHas(piece);
}

bool ReforgeItemView::CanRevert() const
{
    return Bind<Toggle>(Owner(), "保留").On();
}

GameItemList ReforgeItemView::Cost() const
{
    if (!target || !lot)
        return {};
    return GetReforgeCost(*target, lot->Data().dataValue1, CanRevert(), atrributeEntryView->LockDataList());
}

bool ReforgeItemView::ShowWork()
{
    atrributeEntryView->ShowEntryList(target);
    const GameItemList cost = Cost();
    return ShowMaterials(cost) || cost.empty();
}

void ReforgeItemView::Work()
{
    if (!target)
        return ToastManager::ShowToast("请先放入需要重铸的" + std::string(NameOf(things)) + "！");
    const std::vector<bool>& locks = atrributeEntryView->LockDataList();
    if (!locks.empty() && std::ranges::count(locks, false) == 0)
        return ToastManager::ShowToast("词条都锁住了，没有可重铸的！");
    if (!GameParty::IsItemEnough(Cost()))
        return ToastManager::ShowToast("材料不足！");
    const StoryGains::Subject theStation(lot ? lot->pos : GridPos{});
    Reforge(this).Start();
}

// A script, so that the run goes back to before the reforge if the game is closed during the choice.
Script ReforgeItemView::Reforge(Handle<ReforgeItemView> view)
{
    const GameItemPtr item = view->target;
    const std::vector<RandomAttrData> oldRolls = item->randomDatas;
    const bool canRevert = view->CanRevert();
    GameParty::LoseItemList(view->Cost());
    StoryGains::DrawAsBefore();
    item->refreshRandomDatas(view->atrributeEntryView->LockDataList());
    if (view->lot)
        ++view->lot->Data().dataValue1;
    view->ReloadView();
    co_await ReforgeCompleteView::ShowWith(item, oldRolls, canRevert);
    if (view)
        Run(view->callback);
}
