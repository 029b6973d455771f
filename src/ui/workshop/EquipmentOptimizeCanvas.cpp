#include "ui/workshop/EquipmentOptimizeCanvas.h"

#include "Button.h"
#include "Input.h"
#include "config/names/ShortcutType.h"
#include "config/names/VariableIndex.h"
#include "foundation/views/SegmentControl.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"
#include "ui/characters/ActorBaseInfoView.h"
#include "ui/characters/ActorEquipmentView.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/characters/CharacterListView.h"
#include "ui/items/BackpackManager.h"
#include "ui/items/TooltipKeepOut.h"
#include "ui/workshop/ClaspMasterView.h"
#include "ui/workshop/EquipmentStrengthenView.h"
#include "ui/workshop/MutantTransferView.h"
#include "ui/workshop/MythGrantView.h"
#include "ui/workshop/MythMakeCanvas.h"
#include "ui/workshop/ReforgeView.h"
#include "ui/workshop/SoulStoneSlotView.h"
#include "ui/workshop/SoulStoneView.h"

using namespace stage;

Script ShowEquipmentOptimize()
{
    std::vector<Story::Option> works{"强化装备", "装备认主", "装备重铸", "魔化转移", "神话赋予"};
    const auto tabs = std::ssize(works);
    if (Story::Get(VariableIndex::落霞山庄运货) > 4)
        works.push_back("神话打造");
    works.push_back("取消");
    const int chosen = co_await Story::Choose(works);
    if (chosen < tabs)
        EquipmentOptimizeCanvas::ShowOptimizeView(chosen);
    else if (chosen + 1 < std::ssize(works))
        MythMakeCanvas::ShowMythMake();
}

void EquipmentOptimizeCanvas::OnMade()
{
    Owner().Get<ActorInfoBaseView>().attributeChangeNotify = [this]
    {
        Bind<ActorBaseInfoView>(Owner(), "概况").ShowBaseInfo(Character());
    };
    Bind<CharacterListView>(Owner(), "队伍").callback =
        std::bind_front(&EquipmentOptimizeCanvas::ShowCharacter, this);
    Bind<ActorEquipmentView>(Owner(), "装备栏").callback =
        std::bind_front(&EquipmentOptimizeCanvas::ReloadView, this);
    soulStoneView = &Bind<SoulStoneView>(Owner(), "魂石页");
    soulStoneView->stoneSlotView->SetCellCanDrag(
        std::bind_front(&EquipmentOptimizeCanvas::DragEndCallback, this));
    OnClick(Owner(), "关闭", [this] { Hide(); });
    WireTabs();
    WireBackpack();
}

void EquipmentOptimizeCanvas::WireTabs()
{
    works = {&Bind<EquipmentStrengthenView>(Owner(), "强化页"), &Bind<ClaspMasterView>(Owner(), "认主页"),
             &Bind<ReforgeView>(Owner(), "重铸页"), &Bind<MutantTransferView>(Owner(), "魔化页"),
             &Bind<MythGrantView>(Owner(), "赋神页")};
    segmentControl = &Bind<SegmentControl>(Owner(), "页签");
    segmentControl->AddButtonsOf(segmentControl->Owner());
    for (WorkView* work : works)
    {
        segmentControl->segmentSubViews.emplace_back(work->Owner());
        work->callback = std::bind_front(&EquipmentOptimizeCanvas::ReloadView, this);
    }
    segmentControl->segmentCallback = [this](int)
    {
        if (WorkView* work = CurrentWork())
            work->Empty();
    };
}

void EquipmentOptimizeCanvas::WireBackpack()
{
    BackpackManager& backpack = Bind<BackpackManager>(Owner(), "行囊");
    backpack.UseWith([this](GameItemPtr item) { UseItem(item); });
    backpack.collectionView().dragEndCallback =
        std::bind_front(&EquipmentOptimizeCanvas::DragEndCallback, this);
    backpack.resolveCallback = [this](const GameItemList&)
    {
        ReloadView();
    };
}

void EquipmentOptimizeCanvas::ShowOptimizeView(int index)
{
    if (GameParty::GameCharacters().empty())
        return;
    EquipmentOptimizeCanvas& canvas = GetInstance();
    canvas.Open(false);
    canvas.segmentControl->SetSegmentIndex(index);
    if (WorkView* work = canvas.CurrentWork())
        KeyWalk::BeginAt(Bind<Button>(work->Owner(), "工位"));
}

void EquipmentOptimizeCanvas::ShowSoulStoneCanvas()
{
    if (GameParty::GameCharacters().empty())
        return;
    EquipmentOptimizeCanvas& canvas = GetInstance();
    canvas.Open(true);
    KeyWalk::BeginAt(Bind<Button>(canvas.soulStoneView->Owner(), "已开"));
}

void EquipmentOptimizeCanvas::Open(bool forSoulStones)
{
    Show();
    BindObject(Owner(), "工坊").SetActive(!forSoulStones);
    soulStoneView->Owner().SetActive(forSoulStones);
    Owner().Get<TooltipKeepOut>().spared = Bind<Box>(Owner(), forSoulStones ? "魂石页" : "工坊");
    CharacterListView& list = Bind<CharacterListView>(Owner(), "队伍");
    list.LoadCharacterList(GameParty::GameCharacters());
    list.SelectCharacter(0);
    ShowCharacter(*GameParty::GameCharacters().front());
    Bind<BackpackManager>(Owner(), "行囊").ReloadView(0);
}

GameCharacter& EquipmentOptimizeCanvas::Character() const
{
    return *ActorInfoBaseView::CharacterOf(Owner());
}

WorkView* EquipmentOptimizeCanvas::CurrentWork() const
{
    const int tab = segmentControl->SegmentIndex();
    return tab < 0 || soulStoneView->Owner().Active() ? nullptr : works[static_cast<std::size_t>(tab)];
}

void EquipmentOptimizeCanvas::ShowCharacter(GameCharacter& character)
{
    Owner().Get<ActorInfoBaseView>().SetCurrentCharacter(&character);
    Bind<ActorEquipmentView>(Owner(), "装备栏")
        .ReloadEquipment(std::bind_front(&EquipmentOptimizeCanvas::DragEndCallback, this));
    Bind<ActorBaseInfoView>(Owner(), "概况").ShowBaseInfo(character);
    if (soulStoneView->Owner().Active())
        soulStoneView->ReloadView();
}

void EquipmentOptimizeCanvas::ReloadView()
{
    ShowCharacter(Character());
    Bind<BackpackManager>(Owner(), "行囊").ReloadView();
    if (WorkView* work = CurrentWork())
        work->ReloadView();
}

void EquipmentOptimizeCanvas::UseItem(const GameItemPtr& item)
{
    if (!CurrentWork() && item->itemType() == ItemType::魂石)
        soulStoneView->stoneSlotView->PutIn(item);
    else
        Bind<BackpackManager>(Owner(), "行囊").Use(item, [this] { ReloadView(); });
}

void EquipmentOptimizeCanvas::DragEndCallback(ItemCell& itemCell, Vec2 pos)
{
    const GameItemPtr item = itemCell.gameItem();
    const bool isWorn = itemCell.type == ItemCellType::Equipment;
    const auto isOver = [&](std::string_view name)
    {
        return Bind<Box>(Owner(), name).UnderPoint(pos);
    };
    if (Bind<CharacterListView>(Owner(), "队伍")
            .GiveAt(pos, item, std::bind_front(&EquipmentOptimizeCanvas::UseItem, this)))
        return;
    if (isWorn && isOver("行囊"))
        return TakeOff(*item);
    WorkView* work = CurrentWork();
    if (work && isOver("工坊"))
        return work->Drop(item, pos);
    if ((!work && soulStoneView->stoneSlotView->Drop(item, pos)) || isWorn)
        return;
    if (isOver("概况") || (!work && isOver("魂石页")))
        UseItem(item);
}

void EquipmentOptimizeCanvas::TakeOff(const GameItem& item)
{
    if (!item.IsEquipment())
        return soulStoneView->stoneSlotView->TakeOut(item);
    Character().actor()->EquipmentRemove(item);
    ReloadView();
}

bool EquipmentOptimizeCanvas::OnInput()
{
    if (Input::ActionDown("Tab") && CurrentWork())
    {
        segmentControl->SetSegmentIndex((segmentControl->SegmentIndex() + 1) %
                                        static_cast<int>(works.size()));
        KeyWalk::BeginAt(Bind<Button>(CurrentWork()->Owner(), "工位"));
    }
    return HideOrWalk(Input::ActionDown("Cancel") ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::SoulStone));
}
