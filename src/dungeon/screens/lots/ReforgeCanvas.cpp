#include "dungeon/screens/lots/ReforgeCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "dungeon/Reforge.h"
#include "dungeon/screens/lots/ReforgeAtrributeEntryView.h"
#include "dungeon/screens/lots/ReforgeItemView.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyMembers.h"
#include "ui/characters/ActorBaseInfoView.h"
#include "ui/characters/ActorEquipmentView.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/characters/CharacterListView.h"
#include "ui/items/BackpackManager.h"
#include "ui/workshop/SoulStoneSlotView.h"

using namespace stage;

void ReforgeCanvas::OnMade()
{
    const auto reload = std::bind_front(&ReforgeCanvas::ReloadView, this);
    Owner().Get<ActorInfoBaseView>().attributeChangeNotify = [this]
    {
        if (!soulStoneSlotView->Showing())
            Bind<ActorBaseInfoView>(Owner(), "概况").ShowBaseInfo(Character());
    };
    Bind<CharacterListView>(Owner(), "队伍").callback = std::bind_front(&ReforgeCanvas::ShowCharacter, this);
    Bind<ActorEquipmentView>(Owner(), "装备栏").callback = reload;
    soulStoneSlotView = &Bind<SoulStoneSlotView>(Owner(), "魂石盘");
    soulStoneSlotView->callback = reload;
    soulStoneSlotView->SetCellCanDrag(std::bind_front(&ReforgeCanvas::DragEndCallback, this));
    reforgeItemView = &Bind<ReforgeItemView>(Owner(), "重铸台");
    reforgeItemView->callback = [this]
    {
        Character().actor()->RecoverAll(false);
        ReloadView();
    };
    OnClick(Owner(), "关闭", [this] { Hide(); });
    WireBackpack();
}

void ReforgeCanvas::WireBackpack()
{
    BackpackManager& backpack = Bind<BackpackManager>(Owner(), "行囊");
    backpack.UseWith([this](GameItemPtr item) { UseItem(item); });
    backpack.collectionView().dragEndCallback = std::bind_front(&ReforgeCanvas::DragEndCallback, this);
    backpack.resolveCallback = [this](const GameItemList&)
    {
        ReloadView();
    };
}

void ReforgeCanvas::Open(SecretPlaceLotType station, std::optional<SecretPlaceLot> lot)
{
    if (GameParty::GameCharacters().empty())
        return;
    ReforgeCanvas& canvas = GetInstance();
    Object& screen = canvas.Owner();
    canvas.Show();
    const bool forSoulStones = ReforgedAt(station) == ItemType::魂石;
    BindObject(screen, "概况").SetActive(!forSoulStones);
    BindObject(screen, "魂石页").SetActive(forSoulStones);

    CharacterListView& list = Bind<CharacterListView>(screen, "队伍");
    list.LoadCharacterList(GameParty::GameCharacters());
    list.SelectCharacter(0);
    canvas.ShowCharacter(*GameParty::GameCharacters().front());
    Bind<BackpackManager>(screen, "行囊").ReloadView(0);
    canvas.reforgeItemView->ResetView(station, lot);
    KeyWalk::BeginAt(Bind<Button>(screen, "工位"));
}

GameCharacter& ReforgeCanvas::Character() const
{
    return *ActorInfoBaseView::CharacterOf(Owner());
}

void ReforgeCanvas::ShowCharacter(GameCharacter& character)
{
    Owner().Get<ActorInfoBaseView>().SetCurrentCharacter(&character);
    if (soulStoneSlotView->Showing())
        return ShowSoulStones();
    Bind<ActorEquipmentView>(Owner(), "装备栏")
        .ReloadEquipment(std::bind_front(&ReforgeCanvas::DragEndCallback, this));
    Bind<ActorBaseInfoView>(Owner(), "概况").ShowBaseInfo(character);
}

void ReforgeCanvas::ShowSoulStones()
{
    Object& stones = ContentOf(BindObject(Owner(), "所嵌"));
    stones.DestroyChildren();
    bool empty = true;
    for (const SoulStoneSlot& socket : Character().actor()->SoulStoneSlotList())
        if (const GameItemPtr& stone = socket.soulStone)
        {
            empty = false;
            Object& row = Templates::Make("Prefab/UI/副本界面/嵌石", stones);
            Bind<Label>(row, "石名").SetText(stone->ColorName());
            for (const std::string& line : AffixLines(*stone->itemData, stone->randomDatas))
            {
                Object& affix = Templates::Make("Prefab/UI/副本界面/嵌石词条", BindObject(row, "诸词条"));
                auto& words = affix.Get<Label>();
                words.SetText(line);
                words.FitSize(40, 32);
            }
        }
    soulStoneSlotView->ReloadView();
    Bind<Label>(Owner(), "石主").SetText(Character().Name());
    BindObject(Owner(), "未嵌").SetActive(empty);
}

void ReforgeCanvas::ReloadView()
{
    ShowCharacter(Character());
    Bind<BackpackManager>(Owner(), "行囊").ReloadView();
    reforgeItemView->ReloadView();
}

void ReforgeCanvas::UseItem(const GameItemPtr& item)
{
    if (soulStoneSlotView->Showing() && item->itemType() == ItemType::魂石)
        soulStoneSlotView->PutIn(item);
    else
        Bind<BackpackManager>(Owner(), "行囊").Use(item, [this] { ReloadView(); });
}

void ReforgeCanvas::DragEndCallback(ItemCell& itemCell, Vec2 pos)
{
    const GameItemPtr item = itemCell.gameItem();
    const bool isInBag = itemCell.type == ItemCellType::Backpack;
    const auto isOver = [&](std::string_view name)
    {
        return Bind<Box>(Owner(), name).UnderPoint(pos);
    };
    if (isOver("重铸台"))
        return reforgeItemView->Drop(item, pos);
    if (Bind<CharacterListView>(Owner(), "队伍")
            .GiveAt(pos, item, std::bind_front(&ReforgeCanvas::UseItem, this)))
        return;
    if (!isInBag)
    {
        if (isOver("行囊"))
            TakeOff(*item);
        return;
    }
    const bool forSoulStones = soulStoneSlotView->Showing();
    if (!(forSoulStones && soulStoneSlotView->Drop(item, pos)) && isOver(forSoulStones ? "魂石页" : "概况"))
        UseItem(item);
}

void ReforgeCanvas::TakeOff(const GameItem& item)
{
    if (!item.IsEquipment())
        return soulStoneSlotView->TakeOut(item);
    Character().actor()->EquipmentRemove(item);
    ReloadView();
}

bool ReforgeCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel"));
}
