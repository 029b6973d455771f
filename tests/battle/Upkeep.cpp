#include "battle/Upkeep.h"

#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SoulStoneType.h"
#include "config/names/StarDiskIndex.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/SoulStoneSlot.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/progress/ExpItems.h"
#include "state/progress/StarDiskDraft.h"

#include <cmath>
#include <map>

double Upkeep::Force(const GameBattler& unit)
{
    const float kind = unit.role() == BattlerRole::术士 ? unit.GetMagDmgAddition() : unit.GetPhyDmgAddition();
    const double blow = unit.GetAtk() * (1. + unit.GetDmgAddition()) * (1 + kind) *
                        (1 + std::min(unit.GetCri(), 1.f) * (unit.GetCriDmg() - 1));
    return blow * unit.GetMaxHp() * (unit.GetDef() + 600) / (1 - unit.GetDmgReduce());
}

double Upkeep::Might(const GameActor& actor)
{
    const double armour =
        std::max(20 * actor.level * (1. - actor.GetIgnoreDefPercent()) - actor.GetIgnoreDefBase(), 0.);
    return Force(actor) / (armour + 600);
}

double Upkeep::Worth(const GameActor& actor)
{
    const double speed = actor.role() == BattlerRole::术士 ? 1 : (1 + actor.GetAtkSpd()) / 2;
    const double arts = (1 + actor.GetSkillDmgAddition()) * (1 + actor.GetRpRecover() / 40.);
    const double taken = 1 - 0.6 * actor.GetPhyDmgReduce() - 0.4 * actor.GetMagDmgReduce();
    return Might(actor) * speed * arts / taken;
}

double Upkeep::Mettle(const GameActor& actor)
{
    constexpr double blowsToFall = 6, roundsOfRecovery = 5;
    const double life = actor.GetMaxHp() * (actor.GetDef() + 600.) / (1 - actor.GetDmgReduce());
    const double blocked = std::min(blowsToFall * actor.GetDamageBlock() / actor.GetMaxHp(), 0.5);
    const double holdsOut =
        life / (1 - blocked) * (1 + roundsOfRecovery * actor.GetHpRecover() / actor.GetMaxHp());
    const double strikes = Worth(actor) / life;
    return std::sqrt(strikes * holdsOut);
}

double Upkeep::PartyMettle()
{
    double sum = 0;
    for (const GameActor* actor : GameParty::GetEmbattleActorList())
        sum += actor ? Mettle(*actor) : 0;
    return sum;
}

bool Upkeep::IsBetter(const GameItemPtr& piece, const GameActor& actor)
{
    return actor.CanEquipItem(*piece, false) && Might(*actor.CopyWearing(piece)) > Might(actor);
}

void Upkeep::WearTheBetterPieces(GameActor& actor)
{
    for (const GameItemPtr& piece : GameParty::GetItemListWithType(ItemType::装备))
        if (IsBetter(piece, actor))
            actor.EquipmentAdd(piece);
}

void Upkeep::OpenASocket(GameActor& actor)
{
    const auto socket = std::ranges::find(actor.SoulStoneSlotList(), false, &SoulStoneSlot::isOpen);
    if (socket == actor.SoulStoneSlotList().end())
        return;
    const GameItemList cost = actor.GetUnlockSoulStoneSlotItems();
    if (!GameParty::IsItemEnough(cost))
        return;
    GameParty::LoseItemList(cost);
    socket->isOpen = true;
}

void Upkeep::SetTheBetterStones(GameActor& actor)
{
    for (SoulStoneSlot& socket : actor.SoulStoneSlotList())
        for (const GameItemPtr& stone : GameParty::GetItemListWithType(ItemType::魂石))
        {
            if (!socket.isOpen)
                break;
            const double before = Might(actor);
            const GameItemPtr former = socket.soulStone;
            socket.SetSoulStone(stone);
            if (former && Might(actor) <= before)
                socket.SetSoulStone(former);
        }
}

void Upkeep::EatPellets(GameCharacter& member)
{
    for (const GameItemPtr& pellets : GameParty::GetItemListWithType(ItemType::丹药))
        pellets->Use(&member, {});
}

void Upkeep::EatFood()
{
    for (const GameItemPtr& food : GameParty::GetItemListWithType(ItemType::消耗品))
        for (int left = food->count; left > 0; left--)
            food->Use(nullptr, {});
}

static float OnAverage(float (GameBattler::*share)() const)
{
    float sum = 0;
    for (const GameActor* actor : GameParty::GetEmbattleActorList())
        sum += actor ? (actor->*share)() : 0;
    return sum / static_cast<float>(GameParty::GetEmbattleCount());
}

float Upkeep::LifeLeft()
{
    return OnAverage(&GameBattler::GetHpRate);
}

float Upkeep::ManaLeft()
{
    return OnAverage(&GameBattler::GetMpRate);
}

const std::array<ItemIndex, 5> Upkeep::herbs{ItemIndex::止血草, ItemIndex::血浆果, ItemIndex::血参,
                                             ItemIndex::琼浆果, ItemIndex::菩提果};

const std::array<ItemIndex, 5> Upkeep::cures{ItemIndex::续命丹, ItemIndex::紫金丹, ItemIndex::培元丹,
                                             ItemIndex::凝血丹, ItemIndex::金疮药};
const std::array<ItemIndex, 3> Upkeep::tonics{ItemIndex::玄灵丹, ItemIndex::聚神丸, ItemIndex::凝神丹};

void Upkeep::BindUpWounds(int kept)
{
    const auto take =
        [](GameCharacter* member, ItemIndex medicine, float (GameBattler::*share)() const, int spared = 0)
    {
        for (int left = GameParty::GetCountOfItem(medicine) - spared;
             left > 0 && (member->actor()->*share)() < 0.7f; left--)
            MakeItem(medicine)->Use(member, {});
    };
    for (GameCharacter* member : GameParty::GameCharacters())
    {
        for (const ItemIndex medicine : herbs)
            take(member, medicine, &GameBattler::GetHpRate);
        for (const ItemIndex medicine : tonics)
            take(member, medicine, &GameBattler::GetMpRate, kept);
    }
}

void Upkeep::TakeApart(const GameItemList& pieces)
{
    GameParty::LoseItemList(pieces);
    for (const GameItemPtr& piece : pieces)
        GameParty::GainItemList(piece->GetResolveMaterials());
}

void Upkeep::Bind(GameActor& actor)
{
    for (const GameItemPtr& piece : actor.equipmentSlots.GetEquipmmentList())
        if (piece->CanClaspMaster() && piece->claspMasterIndex == CharacterIndex::Null &&
            GameParty::IsItemEnough(piece->GetClaspMasterMaterials()))
            piece->DidClaspMaster(actor.index);
}

void Upkeep::EatPills()
{
    std::vector<GameActor*> actors = GameParty::GameBattlers();
    for (GameActor* actor : actors)
        if (actor->level == actor->GetMaxLevel() && GameParty::IsItemEnough(actor->GetBreachMaterials()))
            actor->DidBreach();
    while (!ExpItems::Owned(ExpItems::pills).empty())
    {
        std::erase_if(actors, [](const GameActor* actor) { return actor->GetMaxAvailableExp() == 0; });
        if (actors.empty())
            return;
        const GameItemList pill = ExpItems::Choose(ExpItems::Owned(ExpItems::pills), 1);
        GameParty::LoseItemList(pill);
        std::ranges::min(actors, {}, &GameActor::level)->GainExp(ExpItems::ExpOf(pill));
    }
}

void Upkeep::ReadBooks(GameActor& actor)
{
    for (const GameSkillPtr& art : actor.GetActiveSkill())
    {
        const GameItemList books =
            ExpItems::Choose(ExpItems::Owned(ExpItems::books), art->GetMaxAvailableExp());
        GameParty::LoseItemList(books);
        art->GainSkillExp(static_cast<float>(ExpItems::ExpOf(books)), false);
    }
}

void Upkeep::ReadBooks()
{
    const auto left = [](const GameSkillPtr& art)
    {
        return art->IsMaxLevel() ? std::numeric_limits<float>::max()
                                 : static_cast<float>(art->LevelUpExp()) - art->exp;
    };
    std::vector<GameSkillPtr> arts;
    for (const GameActor* actor : GameParty::GetEmbattleActorList())
        if (actor)
            std::ranges::copy(actor->GetActiveSkill(), std::back_inserter(arts));
    while (!ExpItems::Owned(ExpItems::books).empty() && !std::ranges::all_of(arts, &GameSkill::IsMaxLevel))
    {
        const GameSkillPtr& art = *std::ranges::min_element(arts, {}, left);
        const GameItemList books =
            ExpItems::Choose(ExpItems::Owned(ExpItems::books), Truncate(left(art)) + 1);
        GameParty::LoseItemList(books);
        art->GainSkillExp(static_cast<float>(ExpItems::ExpOf(books)), false);
    }
}

GameItemList Upkeep::PiecesToStrengthen()
{
    GameItemList pieces;
    for (const GameActor* actor : GameParty::GameBattlers())
        for (const GameItemPtr& piece : actor->equipmentSlots.GetEquipmmentList())
            if (piece->grade() > 1 && piece->strengthenLevel < GameItem::GetMaxStrengthenLevel())
                pieces.push_back(piece);
    std::ranges::stable_sort(pieces, std::less(), [](const GameItemPtr& piece)
                             { return std::pair(piece->strengthenLevel / 5, -piece->grade()); });
    return pieces;
}

void Upkeep::Strengthen()
{
    const auto strengthens = [](const GameItemPtr& piece)
    {
        return GameParty::IsItemEnough(piece->GetStrengthenMaterials()) && piece->DidStrengthen();
    };
    while (std::ranges::any_of(PiecesToStrengthen(), strengthens))
        ;
}

std::vector<StarDiskIndex> Upkeep::StarsThatCountInBattle()
{
    using enum StarDiskIndex;
    return {攻击Ⅰ, 防御Ⅰ, 生命Ⅰ, 基础攻击Ⅰ, 基础防御Ⅰ, 基础生命Ⅰ, 百分比攻击,     百分比防御, 百分比生命,
            增伤,  减伤,  暴击,  物理增伤,  法术增伤,  无视防御Ⅰ, 百分比无视防御, 技能增伤};
}

void Upkeep::LightStars(int fighters, const std::vector<StarDiskIndex>& wanted)
{
    StarDiskDraft chart;
    const auto& stars = StarDiskManager::StarItemDic();
    int places = GameParty::GetMaxEmbattleCount();
    using enum StarDiskIndex;
    for (const StarDiskIndex place : {出战人数Ⅰ, 出战人数Ⅱ, 出战人数Ⅲ, 出战人数Ⅳ})
        for (; places < fighters && chart.CanRaise(stars.at(place)); places++)
            chart.Raise(stars.at(place));
    for (bool raised = places >= fighters; std::exchange(raised, false);)
        for (const StarDiskIndex star : wanted)
        {
            raised |= chart.CanRaise(stars.at(star));
            chart.Raise(stars.at(star));
        }
    chart.Save();
}

namespace
{

using enum StarDiskIndex;

constexpr std::array rowsOfPlaces{出战人数Ⅰ, 出战人数Ⅱ, 出战人数Ⅲ, 出战人数Ⅳ};

// What one level of each star adds to the party, as a share of what it has.
std::map<StarDiskIndex, double> WorthOfStars()
{
    // Experience pays in the long run.
    constexpr double worthOfExp = 0.3;
    std::map<StarDiskIndex, double> worth;
    const double whole = Upkeep::PartyMettle();
    for (const auto& [index, star] : StarDiskManager::StarItemDic())
        for (const auto& [type, value] : star.attributeEntries)
        {
            const auto before = StarDiskManager::attributeDic;
            float& total = StarDiskManager::attributeDic[static_cast<std::size_t>(type)];
            total = AttributeEntry::Addition(total, value, type);
            worth[index] +=
                type == AttributeType::ExpAddition ? worthOfExp * value : Upkeep::PartyMettle() / whole - 1;
            StarDiskManager::attributeDic = before;
        }
    return worth;
}

// The levels that are missing until this star has so many, those that it needs first.
struct StarPath
{
    std::vector<const StarDiskItem*> levels;
    int cost = 0;
    double worth = 0;

    void Add(const StarDiskDraft& chart, const StarDiskItem& star, int level,
             const std::map<StarDiskIndex, double>& worths)
    {
        for (const StarDiskIndex previous : star.previousIndexList)
            Add(chart, StarDiskManager::StarItemDic().at(previous), star.RequiredLevel(previous), worths);
        for (auto lit = chart.Level(star) + std::ranges::count(levels, &star); lit < level; lit++)
        {
            levels.push_back(&star);
            cost += star.starPointCost;
            const auto own = worths.find(star.index);
            worth += own == worths.end() ? 0 : own->second;
        }
    }
};

} // namespace

// Whichever brings most for each stone: a node with all that it takes to reach it, or another place on the
// field. What is too dear is begun.
static void Extend(StarDiskDraft& chart, int fighters, const std::map<StarDiskIndex, double>& worths)
{
    const auto& stars = StarDiskManager::StarItemDic();
    int places = GameParty::GetMaxEmbattleCount();
    for (const StarDiskIndex row : rowsOfPlaces)
        places += chart.Level(stars.at(row)) - StarDiskManager::LevelOf(row, GameParty::StarPartyDic());
    while (true)
    {
        StarPath best;
        const auto consider = [&](const StarPath& path)
        {
            if (path.cost > 0 && path.worth * best.cost >= best.worth * path.cost)
                best = path;
        };
        for (const auto& [index, star] : stars)
            for (int level = chart.Level(star) + 1; worths.contains(index) && level <= star.maxLevel; level++)
            {
                StarPath path;
                path.Add(chart, star, level, worths);
                consider(path);
            }
        const auto isOpen = [&](StarDiskIndex place)
        {
            return chart.IsOpen(stars.at(place)) && chart.Level(stars.at(place)) < stars.at(place).maxLevel;
        };
        const auto place = std::ranges::find_if(rowsOfPlaces, isOpen);
        if (places < fighters && place != rowsOfPlaces.end())
            consider({{&stars.at(*place)}, stars.at(*place).starPointCost, 0.8 / places});
        const bool isPaid = best.cost <= chart.FreePoints();
        for (const StarDiskItem* star : best.levels)
            chart.Raise(*star);
        if (!isPaid || best.levels.empty())
            return;
        places += place != rowsOfPlaces.end() && best.levels.front() == &stars.at(*place);
    }
}

static double WorthOf(const StarDiskDraft& chart, const std::map<StarDiskIndex, double>& worths)
{
    double worth = 0;
    for (const auto& [index, ofOneLevel] : worths)
        worth += ofOneLevel * chart.Level(StarDiskManager::StarItemDic().at(index));
    return worth;
}

void Upkeep::LightTheBestStars(int fighters)
{
    const auto worths = WorthOfStars();
    StarDiskDraft chart;
    Extend(chart, fighters, worths);

    StarDiskDraft anew;
    anew.Reset();
    for (const StarDiskIndex row : rowsOfPlaces)
        for (const StarDiskItem& star = StarDiskManager::StarItemDic().at(row);
             anew.Level(star) < chart.Level(star);)
            anew.Raise(star);
    Extend(anew, fighters, worths);
    const int price = anew.GetGoldCost();
    if (price <= GameParty::Gold() && WorthOf(anew, worths) > WorthOf(chart, worths) + worthOfSilver * price)
        chart = anew;
    if (chart.CheckNeedSave())
        chart.Save();
}
