#pragma once

#include "battle/Arena.h"
#include "battle/Upkeep.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/StateIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/ExpandMethod.h"
#include "model/GameActor.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"

#include <ranges>

// A stretch of the road, and the party that is ready to leave it. See docs/balance.md.
struct Region
{
    std::string_view name;
    EnemyIndex lastFoe;                      // the kinds of a region follow one another
    std::span<const CharacterIndex> company; // the fighters, front row first; up to three more assist
    int fighters, stars, favor;
    int level, skillLevel;
    int tier, bestGrade, strengthened; // of its equipment
    int bestSets;                      // so many have a whole set of the best grade, the others of the next
    int draws;                         // what they wear is the best of so many draws of its affixes
    int sockets;
    SoulStoneType stones; // all of one element, for the sake of their resonance
    int myths;            // in the weapon, then the coat, then the jewel
    int pelletPrice;      // everybody has had their fill of the pellets up to this
};

// Companions who can be had by then, and from 关中 on chosen for their bonds.
namespace Company
{
using enum CharacterIndex;
inline constexpr CharacterIndex ofFrontier[] = {zud, 顾梦瑶, 洛羽, 牛半山, 凛月};
inline constexpr CharacterIndex ofPass[] = {zud, 牛半山, 杨成, 凛月, 唐果, 洛羽, 顾梦瑶};
inline constexpr CharacterIndex ofPlains[] = {zud, 牛半山, 杨成, 凛月, 黎暮芸, 洛羽, 顾梦瑶, 封玲露};
inline constexpr CharacterIndex ofSouth[] = {zud,    封玲露, 萧凌云, 凛月, 黎暮芸, 洛羽,
                                             顾梦瑶, 沈清雨, 紫夜,   杨成, 戒空,   付轻歌};
inline constexpr CharacterIndex ofWest[] = {zud,    封玲露, 萧凌云, 凛月, 黎暮芸, 洛羽,
                                            顾梦瑶, 沈清雨, 紫夜,   啸天, 苏七七, 付轻歌};
} // namespace Company

// clang-format off
inline constexpr Region regions[] = {
    {"关外", EnemyIndex::一阶分隔线,  Company::ofFrontier, 5,  12, 100, 12,  2,  1, 3,  5, 5, 1,  1, SoulStoneType::Fire,  0,    0},
    {"关中", EnemyIndex::二阶分割线,  Company::ofPass,     7,  45, 300, 26,  4,  2, 4,  8, 3, 3,  3, SoulStoneType::Fire,  0, 1000},
    {"中原", EnemyIndex::三阶分割线,  Company::ofPlains,   8,  95, 600, 44,  7,  3, 4, 10, 4, 3,  3, SoulStoneType::Fire,  0, 1800},
    {"江南", EnemyIndex::四阶分割线,  Company::ofSouth,    9, 150, 999, 60,  9,  4, 5, 12, 4, 6,  4, SoulStoneType::Water, 1, 3000},
    {"西蜀", EnemyIndex::正派长老_魔, Company::ofWest,     9, 190, 999, 72, 10,  5, 5, 13, 0, 6,  4, SoulStoneType::Water, 1, 3200},
    {"魔劫", EnemyIndex::五阶分割线,  Company::ofWest,     9, 250, 999, 90, 11,  5, 5, 15, 9, 6,  5, SoulStoneType::Water, 3, 4000},
};
// clang-format on

// The foes of the trials count with the last one.
inline const Region& RegionOf(const EnemyData& foe)
{
    const auto home = std::ranges::lower_bound(regions, foe.originIndex, {}, &Region::lastFoe);
    return *std::min(home, std::end(regions) - 1);
}

// Gives a companion the level, skills and equipment of a region's party. What they have found is drawn by
// chance.
class Outfitter
{
public:
    Outfitter(const Region& region_, GameActor& actor_) : region(region_), actor(actor_) {}

    // A whole set is of this grade at most. Empties the party's bag.
    void Outfit(int setGrade)
    {
        actor.level = region.level;
        actor.breachCount = (region.level - 1) / 10;
        for (const GameSkillPtr& skill : actor.GetActiveSkill())
            skill->level = std::min(region.skillLevel, skill->skillData->maxLevel);
        CharacterConfig::GetGameCharacter(actor.index)->favorability = region.favor;
        EatPellets();
        SetStones();
        WearFinds();
        WearASet(setGrade);
        GrantMyths();
        for (const GameItemPtr& piece : actor.equipmentSlots.GetEquipmmentList())
            Reforge(*piece);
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

    void Reforge(GameItem& worn) const
    {
        for (int draw = 1; draw < region.draws; draw++)
        {
            const double before = Upkeep::Worth(actor);
            const auto affixes = worn.randomDatas;
            worn.refreshRandomDatas({});
            if (Upkeep::Worth(actor) <= before)
                worn.SetRandomDatas(affixes);
        }
    }

    void EatPellets()
    {
        for (const ItemData* pellet : Kinds([](const ItemData& kind) { return kind.type == ItemType::丹药; }))
            if (pellet->price <= region.pelletPrice)
                actor.pelletList.push_back(MakeItem(pellet->index, pellet->dataValue1));
    }

    void SetStones()
    {
        const auto stones = Kinds(
            [this](const ItemData& kind)
            {
                return kind.soulStoneType == region.stones && kind.level == region.tier &&
                       kind.grade == region.bestGrade - 1;
            });
        actor.resonateLevel = region.sockets - 1;
        for (SoulStoneSlot& socket : actor.SoulStoneSlotList() | std::views::take(region.sockets))
        {
            socket = {true, MakeItem(stones.at(0)->index)};
            Reforge(*socket.soulStone);
        }
    }

    // Wears the best of what is found: two pieces of the best grade, eight of the next and thirty-two of the
    // third. The party shares its finds, so there is a weapon of the next grade for everybody.
    void WearFinds()
    {
        for (int grade = region.bestGrade, count = 2; count <= 32; grade--, count *= 4)
        {
            const std::vector<ItemIndex> kinds = ItemConfig::GetEquipmentIndexList(region.tier, grade);
            for (int i = 0; i < count && !kinds.empty(); i++)
                GameParty::GainItem(Forged(ExpandMethod::RandomValue(kinds)));
        }
        for (const ItemIndex weapon :
             ItemConfig::GetEquipmentListIndex(region.tier, region.bestGrade - 1, {EquipmentType::武器}))
            GameParty::GainItem(Forged(weapon));
        Upkeep::WearTheBetterPieces(actor);
    }

    // Red pieces are too rare for more than two whole sets of one kind.
    static bool IsUsedUp(SuitType suit)
    {
        const auto wearsIt = [suit](const GameActor* other)
        {
            const GameItemPtr& coat = other->equipmentSlots.GetEquipment(EquipmentType::上衣);
            return coat && coat->grade() == 5 && coat->itemData->suitType == suit;
        };
        return std::ranges::count_if(GameParty::GameBattlers(), wearsIt) >= 2;
    }

    // The best whole set up to this grade that suits them, if it is better than their single finds.
    void WearASet(int grade)
    {
        const EquipmentSlots single = actor.equipmentSlots;
        for (const SuitType suit : Members<SuitType>())
        {
            if (IsUsedUp(suit))
                continue;
            const EquipmentSlots best = actor.equipmentSlots;
            const double worth = Upkeep::Worth(actor);
            actor.equipmentSlots = single;
            for (const ItemIndex part : ItemConfig::GetSuitParts(suit))
                if (const GameItemPtr piece = Forged(part); piece->level() == region.tier &&
                                                            piece->grade() <= grade &&
                                                            actor.CanEquipItem(*piece, false))
                    actor.equipmentSlots.addEquipment(piece);
            if (Upkeep::Worth(actor) <= worth)
                actor.equipmentSlots = best;
        }
    }

    // Myths are crafted, not found: the weapon that is theirs alone, and a plain choice for the rest.
    void GrantMyths()
    {
        const GameItemPtr& weapon = actor.equipmentSlots.GetEquipment(EquipmentType::武器);
        const auto theirs = Kinds(
            [&](const ItemData& kind)
            {
                return !kind.mythData.IsEmpty() && kind.equipmentType == EquipmentType::武器 &&
                       kind.weaponType == weapon->itemData->weaponType &&
                       kind.CheckEquipConditions(actor.AsWearer());
            });
        const std::array myths{theirs.back()->index, ItemIndex::圣煌袍, ItemIndex::彩羽项链};
        for (const ItemIndex kind : myths | std::views::take(region.myths))
            if (const auto& piece =
                    actor.equipmentSlots.GetEquipment(ItemConfig::GetItemData(kind)->equipmentType))
                piece->mythItem = MakeItem(kind);
    }

    const Region& region;
    GameActor& actor;
};

// The region's party. Places for those who assist are paid for with its stars.
inline void Muster(const Region& region, Arena& arena)
{
    for (int joined = 0; const CharacterIndex who : region.company)
        Outfitter(region, arena.Join(who)).Outfit(region.bestGrade - (joined++ < region.bestSets ? 0 : 1));
    const auto assists = region.company | std::views::drop(region.fighters) | std::views::take(3);
    GameParty::StarPartyDic() = {{StarDiskIndex::助战位, static_cast<int>(assists.size())}};
    GameParty::StartPoint() = region.stars;
    Upkeep::LightStars(region.fighters);
    GameParty::AssistIndexList().assign(assists.begin(), assists.end());
}

// As Arena::PlayOut, but with the chemists' better medicine. Whoever is badly hurt spends their turn on a
// dose, for as long as doses still do them some good. So does whoever has no mana left for their arts.
inline void PlayOutWithMedicine(const Region& region, Arena& arena)
{
    using enum ItemIndex;
    const ItemIndex cure = std::array{金疮药, 凝血丹, 培元丹, 紫金丹, 续命丹}.at(region.tier - 1),
                    tonic = std::array{凝神丹, 聚神丸, 玄灵丹, 天香玉露, 九花玉露丸}.at(region.tier - 1);
    const auto isHurt = [](const GameBattler& actor)
    {
        return actor.GetHpRate() < 0.5f && actor.GetStateCount(StateIndex::耐药性) < 8;
    };
    const auto needsIt = [&](const GameBattler* actor)
    {
        return (isHurt(*actor) || actor->GetMpRate() < 0.1f) && actor->actionState == ActionState::Standby &&
               actor->CanAct() && actor->Controllable();
    };
    const stage::Handle<BattleCrtl> battle = arena.battle;
    const auto listening = battle->roundStarted.Add([] { BattleCrtl::AutoBattle() = false; });
    battle->BattleStart();
    while (arena.AwaitPlayer() && battle && !battle->battleEnd)
        if (const auto patient = std::ranges::find_if(battle->aliveActorList, needsIt);
            patient != battle->aliveActorList.end())
        {
            const ItemIndex medicine = isHurt(**patient) ? cure : tonic;
            GameParty::GainItem(medicine, 1);
            battle->SelectBattler(**patient);
            battle->ChooseItem(MakeItem(medicine));
            battle->OnClick((*patient)->currentPos);
        }
        else
        {
            BattleCrtl::AutoBattle() = true;
            battle->AutoBattleSwitch();
        }
    BattleCrtl::AutoBattle() = false;
    Arena::WaitFor([&] { return !battle; });
}
