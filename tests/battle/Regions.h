#pragma once

#include "Arena.h"
#include "Upkeep.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"

#include <ranges>

// A stretch of the road, and the party that is ready to leave it. See docs/balance.md.
struct Region
{
    std::string_view name;
    EnemyIndex lastFoe; // the kinds of a region follow one another
    int fighters, stars, favor;
    int level, skillLevel;
    int tier, bestGrade, strengthened; // of its equipment
    int sockets;
    int myths;       // in the weapon, then the coat, then the jewel
    int pelletPrice; // everybody has had their fill of the pellets up to this
};

// clang-format off
inline constexpr Region regions[] = {
    {"关外", EnemyIndex::一阶分隔线,       5,  12, 100,  12,  2,  1, 3,  5,  1, 0,    0},
    {"关中", EnemyIndex::二阶分割线,       7,  55, 300,  28,  5,  2, 4, 10,  3, 0, 1000},
    {"中原", EnemyIndex::三阶分割线,       8, 130, 600,  48,  8,  3, 4, 14,  4, 1, 1800},
    {"江南", EnemyIndex::四阶分割线,       9, 210, 999,  65, 10,  4, 5, 15,  5, 2, 3000},
    {"西蜀", EnemyIndex::灵汐派杀手弓精英, 9, 290, 999,  80, 12,  5, 5, 18,  5, 3, 3200},
    {"魔劫", EnemyIndex::五阶分割线,       9, 400, 999, 100, 13,  5, 5, 20,  5, 3, 4000},
};
// clang-format on

// The foes of the trials count with the last one.
inline const Region& RegionOf(const EnemyData& foe)
{
    const auto home = std::ranges::lower_bound(regions, foe.originIndex, {}, &Region::lastFoe);
    return *std::min(home, std::end(regions) - 1);
}

// Makes somebody what a region makes them, with finds that are drawn by chance.
class Outfitter
{
public:
    Outfitter(const Region& region_, GameActor& actor_) : region(region_), actor(actor_) {}

    void Outfit()
    {
        actor.level = region.level;
        actor.breachCount = (region.level - 1) / 10;
        for (const GameSkillPtr& skill : actor.GetActiveSkill())
            skill->level = std::min(region.skillLevel, skill->skillData->maxLevel);
        CharacterConfig::GetGameCharacter(actor.index)->favorability = region.favor;
        EatPellets();
        SetStones();
        WearFinds();
        WearASet();
        GrantMyths();
        GameParty::ItemList().clear();
        actor.RecoverAll();
    }

private:
    template <class Wanted>
    static std::vector<const ItemData*> Kinds(Wanted wanted)
    {
        std::vector<const ItemData*> kinds;
        for (const ItemIndex index : Members<ItemIndex>())
            if (const ItemData* kind = ItemConfig::GetItemData(index); kind && wanted(*kind))
                kinds.push_back(kind);
        return kinds;
    }

    GameItemPtr Forged(ItemIndex kind) const
    {
        const GameItemPtr piece = MakeItem(kind);
        piece->strengthenLevel = region.strengthened;
        if (piece->CanClaspMaster())
            piece->claspMasterIndex = actor.index;
        return piece;
    }

    void EatPellets()
    {
        for (const ItemData* pellet : Kinds([](const ItemData& kind) { return kind.type == ItemType::丹药; }))
            if (pellet->price <= region.pelletPrice)
                actor.pelletList.push_back(MakeItem(pellet->index, pellet->dataValue1));
    }

    // All of fire, for the sake of their resonance.
    void SetStones()
    {
        const auto stones = Kinds(
            [this](const ItemData& kind)
            {
                return kind.soulStoneType == SoulStoneType::Fire && kind.level == region.tier &&
                       kind.grade == region.bestGrade - 1;
            });
        actor.resonateLevel = region.sockets - 1;
        for (SoulStoneSlot& socket : actor.SoulStoneSlotList() | std::views::take(region.sockets))
            socket = {true, MakeItem(stones.at(0)->index)};
    }

    // The better of six of the best grade, twelve of the next and twenty-four of the third.
    void WearFinds()
    {
        for (int grade = region.bestGrade, count = 6; count <= 24; grade--, count *= 2)
        {
            const std::vector<ItemIndex> kinds = ItemConfig::GetEquipmentIndexList(region.tier, grade);
            for (int i = 0; i < count && !kinds.empty(); i++)
                GameParty::GainItem(Forged(ExpandMethod::RandomValue(kinds)));
        }
        Upkeep::WearTheBetterPieces(actor);
    }

    // The best whole set of the region that suits them, if it is better than their single finds.
    void WearASet()
    {
        const EquipmentSlots single = actor.equipmentSlots;
        for (const SuitType suit : Members<SuitType>())
        {
            const EquipmentSlots best = actor.equipmentSlots;
            const double might = Upkeep::Might(actor);
            actor.equipmentSlots = single;
            for (const ItemIndex part : ItemConfig::GetSuitParts(suit))
                if (const GameItemPtr piece = Forged(part); piece->level() == region.tier &&
                                                            piece->grade() <= region.bestGrade &&
                                                            actor.CanEquipItem(*piece, false))
                    actor.equipmentSlots.addEquipment(piece);
            if (Upkeep::Might(actor) <= might)
                actor.equipmentSlots = best;
        }
    }

    void GrantMyths()
    {
        using enum EquipmentType;
        for (const EquipmentType slot : std::array{武器, 上衣, 饰品} | std::views::take(region.myths))
            if (const GameItemPtr& piece = actor.equipmentSlots.GetEquipment(slot))
            {
                const auto myths = Kinds(
                    [&](const ItemData& kind)
                    {
                        return !kind.mythData.IsEmpty() && kind.equipmentType == slot &&
                               kind.weaponType == piece->itemData->weaponType &&
                               kind.CheckEquipConditions(actor.AsWearer());
                    });
                piece->mythItem = MakeItem(ExpandMethod::RandomValue(myths)->index);
            }
    }

    const Region& region;
    GameActor& actor;
};

// The region's party, out of these. The first ones fight.
inline void Muster(const Region& region, Arena& arena, std::span<const CharacterIndex> people)
{
    for (const CharacterIndex who : people)
        Outfitter(region, arena.Join(who)).Outfit();
    GameParty::StarPartyDic().clear();
    GameParty::StartPoint() = region.stars;
    Upkeep::LightStars(region.fighters);
}

// Of companions who can be had by then, chosen with no eye to their bonds.
inline void Muster(const Region& region, Arena& arena)
{
    using enum CharacterIndex;
    static constexpr CharacterIndex people[] = {zud, 顾梦瑶, 洛羽, 牛半山, 凛月, 啸天, 沈清雨, 戒空, 萧凌云};
    Muster(region, arena, std::span(people).first(static_cast<std::size_t>(region.fighters)));
}
