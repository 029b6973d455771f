#include "tale/Strength.h"

#include "config/registries/ItemConfig.h"
#include "state/DebugTools.h"
#include "tale/Player.h"

namespace
{

constexpr int level = 5, grade = 4;

// Into the bag; null if they wear as good a piece, or there is none for them.
GameItemPtr PieceFor(const GameActor& fighter, EquipmentType slot)
{
    if (const GameItemPtr& worn = fighter.equipmentSlots.GetEquipment(slot); worn && worn->level() >= level)
        return nullptr;
    for (const ItemIndex kind : ItemConfig::GetEquipmentListIndex(level, grade, {slot}))
        if (fighter.CanEquipItem(*MakeItem(kind), false))
        {
            DebugTools::GiveItem(NameOf(kind), 1);
            return *std::ranges::find(GameParty::ItemList(), kind, &GameItem::itemIndex);
        }
    return nullptr;
}

} // namespace

void GrowStrong(Player& you)
{
    using enum EquipmentType;
    DebugTools::SetBreachCount(GameActor::GetMaxBreach());
    DebugTools::SetSkillLevel(GameActor::GetMaxLevel(GameActor::GetMaxBreach()));
    for (const GameActor* fighter : GameParty::GetEmbattleActorList())
    {
        GameItemList pieces;
        for (const EquipmentType slot : {武器, 副手, 上衣, 下装, 鞋子, 饰品})
            if (GameItemPtr piece = fighter ? PieceFor(*fighter, slot) : nullptr)
                pieces.push_back(std::move(piece));
        if (!pieces.empty())
            you.Use(fighter->index, pieces);
    }
    DebugTools::SetStrengthenLevel(GameItem::GetMaxStrengthenLevel());
}
