#include "tale/Strength.h"

#include "config/registries/ItemConfig.h"
#include "npc/GameCharacter.h"
#include "state/DebugTools.h"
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

// With these, nine who are led by the computer win the last battle whatever the dice.
constexpr Piece armour[] = {{蛮荒兽王护手, 追风逐影护手},
                            {蛮荒兽王甲, 圣煌袍},
                            {蛮荒兽王胫甲, 流云断刃长裤},
                            {蛮荒兽王战靴, 追风逐影长靴},
                            {蛮荒兽王吊坠, 星月耳环}};
constexpr ItemIndex soulStone = 迅风魂石_5_4;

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

void LightAllStars(Player& you)
{
    constexpr int enough = 1200;
    const auto& stars = StarDiskManager::StarItemDic();
    if (GameParty::StartPoint() >= enough)
        return;
    DebugTools::GiveItem("星石", enough);
    you.RaiseStar(StarDiskIndex::出战人数Ⅰ);
    StarDiskDraft chart;
    for (int free = 0; std::exchange(free, chart.FreePoints()) != chart.FreePoints();)
        for (const auto& [index, star] : stars)
            chart.Raise(star);
    chart.Save();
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

void SetSoulStones(GameActor& fighter)
{
    fighter.resonateLevel = 5;
    for (SoulStoneSlot& socket : fighter.SoulStoneSlotList())
    {
        socket.isOpen = true;
        socket.SetSoulStone(Conjure(soulStone));
    }
}

// Those that the chemists sell, as many as anybody may.
void EatPills(GameCharacter& fighter)
{
    for (const ItemIndex pill :
         Kinds([](const ItemData& kind) { return kind.type == ItemType::丹药 && kind.dataValue1 > 1; }))
        for (int eaten = 0; eaten < ItemConfig::GetItemData(pill)->dataValue1; ++eaten)
            Conjure(pill)->Use(&fighter, {});
}

void Outfit(Player& you, GameCharacter& fighter)
{
    GameItemList pieces{Forge(WeaponFor(*fighter.actor()))};
    std::ranges::transform(armour, std::back_inserter(pieces), Forge);
    you.Use(fighter.index, pieces);
    SetSoulStones(*fighter.actor());
    EatPills(fighter);
}

} // namespace

void GrowStrong(Player& you)
{
    DebugTools::SetBreachCount(GameActor::GetMaxBreach());
    DebugTools::SetSkillLevel(GameActor::GetMaxLevel(GameActor::GetMaxBreach()));
    LightAllStars(you);
    FillTheLineUp(you);
    for (GameCharacter* member : GameParty::GameCharacters())
        if (std::ranges::count(GameParty::EmbattleIndexList(), member->index) > 0 &&
            member->actor()->resonateLevel == 0)
            Outfit(you, *member);
    DebugTools::SetStrengthenLevel(GameItem::GetMaxStrengthenLevel());
    DebugTools::ClaspMaster();
}
