#include "tale/Strength.h"

#include "battle/Upkeep.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/ItemConfig.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/DebugTools.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/progress/StarDiskDraft.h"
#include "state/progress/StarDiskManager.h"
#include "tale/BareNames.h"
#include "tale/Player.h"

using namespace bare;

namespace
{

struct Piece
{
    ItemIndex kind, myth;
};

// With these, nine who are led by the computer win the last battles with room to spare.
constexpr Piece armour[] = {{蛮荒兽王护手, 天诛劫灭护手},
                            {蛮荒兽王甲, 圣煌袍},
                            {蛮荒兽王胫甲, 天诛劫灭护腿},
                            {蛮荒兽王战靴, 天诛劫灭长靴},
                            {蛮荒兽王吊坠, 星月耳环}};
constexpr int mostFighters = 9;
constexpr int spares = 30; // of each piece, for their affixes

template <class Wanted>
std::vector<ItemIndex> Kinds(Wanted wanted)
{
    std::vector<ItemIndex> kinds;
    for (const ItemIndex index : Members<ItemIndex>())
        if (const ItemData* kind = ItemConfig::GetItemData(index); kind && wanted(*kind))
            kinds.push_back(index);
    return kinds;
}

// Out of the developer menu into the bag.
GameItemPtr Conjure(ItemIndex kind, int count = 1)
{
    const GameItemList before = GameParty::ItemList();
    DebugTools::GiveItem(NameOf(kind), count);
    for (const GameItemPtr& item : GameParty::ItemList())
        if (item->itemIndex == kind && (!item->independent() || std::ranges::count(before, item) == 0))
            return item;
    throw Stuck(Named("the developer menu has no", kind));
}

// With the star stones that he has earned: places on the field first.
void LightStars(Player& you)
{
    using enum StarDiskIndex;
    for (const StarDiskIndex place : {出战人数Ⅰ, 出战人数Ⅱ, 出战人数Ⅲ, 出战人数Ⅳ})
        while (StarDiskDraft().CanRaise(StarDiskManager::StarItemDic().at(place)))
            you.RaiseStar(place);
    Upkeep::LightStars(mostFighters);
}

void FillTheLineUp(Player& you)
{
    for (const GameCharacter* member : GameParty::GameCharacters())
        if (GameParty::GetEmbattleCount() < GameParty::GetMaxEmbattleCount() &&
            std::ranges::count(GameParty::EmbattleIndexList(), member->index) == 0)
            you.Field(member->index);
}

// The first of the highest grade that suits them, and the myth that is theirs alone.
Piece WeaponFor(const GameActor& fighter)
{
    const auto theirs = [&](const ItemData& kind)
    {
        return std::ranges::count(fighter.actorData().weaponTypes, kind.weaponType) > 0 && kind.grade == 5 &&
               kind.CheckEquipConditions(fighter.AsWearer());
    };
    return {Kinds([&](const ItemData& kind) { return theirs(kind) && kind.level == 5; }).front(),
            Kinds([&](const ItemData& kind) { return theirs(kind) && kind.level > 5; }).back()};
}

GameItemPtr Forge(Piece piece)
{
    const GameItemPtr forged = Conjure(piece.kind);
    for (const GameItemPtr& material : GameItem::GetMythGrantMaterials(forged.get()))
        Conjure(material->itemIndex, material->count);
    Conjure(piece.myth)->MythGrant(forged, false, {});
    return forged;
}

bool HasBetterAffix(const GameItem& other, std::size_t place, GameItem& worn, const GameActor& fighter)
{
    const double before = Upkeep::Worth(fighter);
    const std::vector<RandomAttrData> own = worn.randomDatas;
    std::vector<RandomAttrData> mixed = own;
    mixed[place] = other.randomDatas[place];
    worn.SetRandomDatas(mixed);
    const double after = Upkeep::Worth(fighter);
    worn.SetRandomDatas(own);
    return after > before;
}

} // namespace

std::vector<int> BetterAffixes(const GameItem& spare, GameItem& worn, const GameActor& fighter)
{
    std::vector<int> choices;
    for (std::size_t place = 0; place < worn.randomDatas.size(); place++)
        choices.push_back(HasBetterAffix(spare, place, worn, fighter));
    return choices;
}

namespace
{

// With the better affixes of more pieces of its kind.
void Reforge(GameItem& worn, const GameActor& fighter)
{
    for (int i = 0; i < spares; i++)
    {
        const GameItemPtr spare = Conjure(worn.itemIndex);
        worn.DidReforge(spare, BetterAffixes(*spare, worn, fighter));
    }
}

bool IsOutfitted(const GameActor& fighter)
{
    const GameItemPtr& weapon = fighter.equipmentSlots.GetEquipment(EquipmentType::武器);
    return weapon && weapon->mythItem;
}

void Outfit(Player& you, const GameActor& fighter)
{
    GameItemList pieces{Forge(WeaponFor(fighter))};
    std::ranges::transform(armour, std::back_inserter(pieces), Forge);
    you.Use(fighter.index, pieces);
    DebugTools::SetStrengthenLevel(GameItem::GetMaxStrengthenLevel());
    DebugTools::ClaspMaster();
    for (const GameItemPtr& piece : pieces)
        Reforge(*piece, fighter);
}

} // namespace

void GrowStrong(Player& you)
{
    DebugTools::SetBreachCount(GameActor::GetMaxBreach());
    DebugTools::SetSkillLevel(GameActor::GetMaxLevel(GameActor::GetMaxBreach()));
    LightStars(you);
    FillTheLineUp(you);
    for (const GameActor* fighter : GameParty::GetEmbattleActorList())
        if (!IsOutfitted(*fighter))
            Outfit(you, *fighter);
}
