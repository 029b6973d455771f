#include "tale/Strength.h"

#include "config/registries/ItemConfig.h"
#include "npc/GameCharacter.h"
#include "state/DebugTools.h"
#include "state/progress/StarDiskDraft.h"
#include "state/progress/StarDiskManager.h"
#include "tale/Player.h"

namespace
{

// With the star stones that the party has earned.
void FieldAllWhoMay(Player& you)
{
    using enum StarDiskIndex;
    for (const StarDiskIndex star : {出战人数Ⅰ, 出战人数Ⅱ, 出战人数Ⅲ, 出战人数Ⅳ})
        while (StarDiskDraft().CanRaise(StarDiskManager::StarItemDic().at(star)))
            you.RaiseStar(star);
    for (const GameCharacter* member : GameParty::GameCharacters())
        if (GameParty::GetEmbattleCount() < GameParty::GetMaxEmbattleCount() &&
            std::ranges::count(GameParty::EmbattleIndexList(), member->index) == 0)
            you.Field(member->index);
}

// A set, and a weapon of the highest grade.
std::vector<ItemIndex> OutfitFor(const GameActor& fighter)
{
    constexpr int level = 5, grade = 5;
    std::vector<ItemIndex> outfit = ItemConfig::GetSuitParts(SuitType::极乐无忧套);
    for (const ItemIndex weapon : ItemConfig::GetEquipmentListIndex(level, grade, {EquipmentType::武器}))
        if (ItemConfig::GetItemData(weapon)->CheckEquipConditions(fighter.AsWearer()))
        {
            outfit.push_back(weapon);
            break;
        }
    return outfit;
}

void Equip(Player& you, const GameActor& fighter)
{
    const GameItemList worn = fighter.equipmentSlots.GetEquipmmentList();
    GameItemList pieces;
    for (const ItemIndex kind : OutfitFor(fighter))
        if (std::ranges::count(worn, kind, &GameItem::itemIndex) == 0)
        {
            DebugTools::GiveItem(NameOf(kind), 1);
            pieces.push_back(*std::ranges::find(GameParty::ItemList(), kind, &GameItem::itemIndex));
        }
    if (!pieces.empty())
        you.Use(fighter.index, pieces);
}

} // namespace

void GrowStrong(Player& you)
{
    DebugTools::SetBreachCount(GameActor::GetMaxBreach());
    DebugTools::SetSkillLevel(GameActor::GetMaxLevel(GameActor::GetMaxBreach()));
    FieldAllWhoMay(you);
    for (const GameActor* fighter : GameParty::GetEmbattleActorList())
        if (fighter)
            Equip(you, *fighter);
    DebugTools::SetStrengthenLevel(GameItem::GetMaxStrengthenLevel());
    DebugTools::ClaspMaster();
}
