#include "ui/characters/ActorEquipmentView.h"

#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "ui/characters/ActorInfoBaseView.h"
#include "ui/items/ItemSelectView.h"

using enum EquipmentType;

static constexpr EquipmentType slots[] = {武器, 副手, 上衣, 下装, 鞋子, 饰品};

void ActorEquipmentView::OnMade()
{
    for (const EquipmentType slot : slots)
        CellOf(slot).ActAsSlot([this, slot] { Pick(slot); }, [this, slot] { TakeOff(slot); });
}

GameActor& ActorEquipmentView::Actor() const
{
    return *ActorInfoBaseView::CharacterOf(Owner())->actor();
}

ItemCell& ActorEquipmentView::CellOf(EquipmentType slot) const
{
    return stage::Bind<ItemCell>(Owner(), NameOf(slot));
}

void ActorEquipmentView::ReloadEquipment(const Action<ItemCell&, stage::Vec2>& dragEndCallback)
{
    for (const EquipmentType slot : slots)
    {
        CellOf(slot).dragEndCallback = dragEndCallback;
        CellOf(slot).showItem(Actor().equipmentSlots.GetEquipment(slot));
    }
}

void ActorEquipmentView::Pick(EquipmentType slot)
{
    const std::vector<WeaponType>& weapons = Actor().actorData().weaponTypes;
    const auto fits = [&](const ItemData& piece)
    {
        return piece.equipmentType == slot && (slot != 武器 || std::ranges::count(weapons, piece.weaponType));
    };
    const auto wear = [this](GameItemList chosen)
    {
        if (!chosen.empty() && Actor().EquipmentAdd(chosen.front()))
            Run(callback);
    };
    const char* verb = Actor().equipmentSlots.GetEquipment(slot) ? "更换" : "选择";
    ItemSelectView::ShowSelectItem(GameParty::GetItemList(fits), true,
                                   ActorInfoBaseView::CharacterOf(Owner()), wear,
                                   verb + std::string(NameOf(slot)));
}

void ActorEquipmentView::TakeOff(EquipmentType slot)
{
    Actor().EquipmentRemove(slot);
    Run(callback);
}
