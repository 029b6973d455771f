#include "ui/workshop/WorkView.h"

#include "Button.h"
#include "Label.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemNumCellView.h"
#include "ui/items/ItemSelectView.h"

using namespace stage;

void WorkView::OnMade()
{
    for (const Slot slot : {Target, Source})
        if (Object* area = Owner().Search(slot == Target ? "目标" : "来源"))
        {
            areas.push_back(area);
            Bind<ItemCell>(*area, "工位")
                .ActAsSlot([this, slot] { Pick(slot); }, [this, slot] { Put(slot, nullptr); });
        }
    OnClick(Owner(), "开工",
            [this]
            {
                Pointer::IgnoreUntilSeen(Owner()); // a double click must not pay twice
                Work();
            });
    itemChangeAction = GameParty::itemChangeActions.Add(*this, [this] { bagChanged = true; });
}

// Not at once: a work that takes its materials still needs what lies in the slots.
void WorkView::OnLateFrame()
{
    if (std::exchange(bagChanged, false))
        ReloadView();
}

void WorkView::ReloadView()
{
    for (GameItemPtr* piece : {&target, &source})
        if (*piece && !PartyHas(**piece))
            piece->reset();
    Bind<Button>(Owner(), "开工").SetInteractable(ShowWork());
    ShowSlots();
}

bool WorkView::PartyHas(const GameItem& piece) const
{
    return GameParty::Has(piece) || GameParty::GetEquipmentOwner(piece);
}

void WorkView::ShowSlots()
{
    for (std::size_t i = 0; i < areas.size(); i++)
    {
        const GameItemPtr& piece = PieceIn(static_cast<Slot>(i));
        Bind<ItemCell>(*areas[i], "工位").showItem(piece);
        Bind<Label>(*areas[i], "所放").SetText(piece ? piece->Name() : "");
        BindObject(*areas[i], "待放").SetActive(!piece);
    }
}

void WorkView::Empty()
{
    target = source = nullptr;
    ReloadView();
}

void WorkView::Put(Slot slot, const GameItemPtr& item)
{
    PieceIn(slot) = item;
    ReloadView();
}

void WorkView::Drop(const GameItemPtr& item, Vec2 windowPixels)
{
    for (std::size_t i = 0; i < areas.size(); i++)
    {
        // A single slot takes what is dropped anywhere on the tab.
        Object& area = areas.size() == 1 ? Owner() : *areas[i];
        if (const auto slot = static_cast<Slot>(i);
            area.Get<Box>().UnderPoint(windowPixels) && Accepts(slot, item, true))
            return Put(slot, item);
    }
}

void WorkView::Pick(Slot slot)
{
    GameCharacter* character = ActorInfoBaseView::CharacterOf(Owner());
    GameItemList pieces = character->actor()->equipmentSlots.GetEquipmmentList();
    std::ranges::copy(GameParty::ItemList(), std::back_inserter(pieces));
    std::erase_if(pieces, [&](const GameItemPtr& piece) { return !Accepts(slot, piece, false); });
    ItemSelectView::ShowSelectItem(std::move(pieces), true, character, PutInto(slot));
}

Action<GameItemList> WorkView::PutInto(Slot slot)
{
    return [this, slot](GameItemList chosen)
    {
        if (!chosen.empty())
            Put(slot, chosen.front());
    };
}

void WorkView::ShowText(const std::string& text)
{
    Bind<Label>(Owner(), "功效").SetText(text);
    Bind<ScrollView>(Owner(), "所得").SetPosition({0, 1});
}

bool WorkView::ShowMaterials(const GameItemList& materials)
{
    return Bind<ItemNumCellView>(Owner(), "材料").LoadItemNumCell(materials, true) && !materials.empty();
}

void WorkView::RestoreWearer(const GameItem& item)
{
    if (GameActor* wearer = GameParty::GetEquipmentOwner(item))
        wearer->RecoverAll(false);
}
