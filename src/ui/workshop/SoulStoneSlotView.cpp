#include "ui/workshop/SoulStoneSlotView.h"

#include "Button.h"
#include "Label.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "model/SoulStoneSlot.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemRequestCanvas.h"
#include "ui/items/ItemSelectView.h"

using namespace stage;

void SoulStoneSlotView::OnMade()
{
    for (const auto& cell : BindObject(Owner(), "魂石孔").Children())
    {
        const std::size_t socket = soulStoneSlots.size();
        soulStoneSlots.push_back(cell.get());
        Bind<ItemCell>(*cell, "已开")
            .ActAsSlot([this, socket] { Pick(socket); }, [this, socket] { SetSoulStone(socket, nullptr); });
        OnClick(*cell, "未开", [this, socket] { Unlock(socket); });
    }
}

GameActor& SoulStoneSlotView::Actor() const
{
    return *ActorInfoBaseView::CharacterOf(Owner())->actor();
}

void SoulStoneSlotView::ReloadView()
{
    for (std::size_t i = 0; const SoulStoneSlot& socket : Actor().SoulStoneSlotList())
    {
        Object& cell = *soulStoneSlots.at(i++);
        BindObject(cell, "未开").SetActive(!socket.isOpen);
        BindObject(cell, "已开").SetActive(socket.isOpen);
        Bind<ItemCell>(cell, "已开").showItem(socket.soulStone);
    }
    const int level = Actor().resonateLevel;
    Bind<Label>(Owner(), "共鸣等级").SetText("共鸣等级：" + (level > 4 ? "Max" : std::to_string(level + 1)));
}

void SoulStoneSlotView::SetCellCanDrag(const Action<ItemCell&, Vec2>& dragEndCallback)
{
    for (Object* cell : soulStoneSlots)
        Bind<ItemCell>(*cell, "已开").dragEndCallback = dragEndCallback;
}

bool SoulStoneSlotView::Drop(const GameItemPtr& item, Vec2 windowPixels)
{
    const auto there = std::ranges::find_if(soulStoneSlots, [&](Object* cell)
                                            { return cell->Get<Box>().UnderPoint(windowPixels); });
    if (there == soulStoneSlots.end() || item->itemType() != ItemType::魂石)
        return false;
    const auto socket = static_cast<std::size_t>(there - soulStoneSlots.begin());
    if (Actor().SoulStoneSlotList()[socket].isOpen)
        SetSoulStone(socket, item);
    return true;
}

void SoulStoneSlotView::PutIn(const GameItemPtr& stone)
{
    const auto& sockets = Actor().SoulStoneSlotList();
    const auto free = std::ranges::find_if(sockets, [](const SoulStoneSlot& socket)
                                           { return socket.isOpen && !socket.soulStone; });
    if (free == sockets.end())
        ToastManager::ShowToast("没有空着的魂石孔了！");
    else
        SetSoulStone(static_cast<std::size_t>(free - sockets.begin()), stone);
}

void SoulStoneSlotView::TakeOut(const GameItem& stone)
{
    for (std::size_t i = 0; i < soulStoneSlots.size(); i++)
        if (Actor().SoulStoneSlotList()[i].soulStone.get() == &stone)
            return SetSoulStone(i, nullptr);
}

void SoulStoneSlotView::Pick(std::size_t socket)
{
    const auto put = [this, socket](GameItemList chosen)
    {
        if (!chosen.empty())
            SetSoulStone(socket, chosen.front());
    };
    ItemSelectView::ShowSelectItem(GameParty::GetItemListWithType(ItemType::魂石), true,
                                   ActorInfoBaseView::CharacterOf(Owner()), put);
}

static void TakeFromWhoeverHasIt(const GameItemPtr& stone)
{
    for (GameActor* actor : GameParty::GameBattlers())
        for (SoulStoneSlot& socket : actor->SoulStoneSlotList())
            if (socket.soulStone == stone)
            {
                socket.SetSoulStone(nullptr);
                actor->RecoverAll(false);
            }
}

void SoulStoneSlotView::SetSoulStone(std::size_t socket, const GameItemPtr& stone)
{
    const int life = Actor().GetHp(), mana = Actor().GetMp();
    if (stone)
        TakeFromWhoeverHasIt(stone);
    Actor().SoulStoneSlotList()[socket].SetSoulStone(stone);
    // HP and MP are kept: while a stone changes its socket, their maximum drops for a moment.
    Actor().SetHp(life);
    Actor().SetMp(mana);
    Actor().RecoverAll(false);
    ReloadView();
    Run(callback);
}

void SoulStoneSlotView::Unlock(std::size_t socket)
{
    const GameItemList cost = Actor().GetUnlockSoulStoneSlotItems();
    const auto unlock = [this, socket, cost]
    {
        if (!GameParty::IsItemEnough(cost))
            return ToastManager::ShowToast("需要的材料不足！");
        GameParty::LoseItemList(cost);
        Actor().SoulStoneSlotList()[socket].isOpen = true;
        const bool byKeys = Control::UnderKeys() != nullptr;
        ReloadView();
        if (byKeys)
            Control::PutKeysOn(&Bind<Button>(*soulStoneSlots[socket], "已开"));
        AudioPlayer::PlayBGS("UI音效/按钮音效");
    };
    ItemRequestCanvas::ShowCanvas("解锁需要如下材料", cost, unlock);
}
