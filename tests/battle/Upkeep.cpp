#include "battle/Upkeep.h"

#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/StarDiskIndex.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/SoulStoneSlot.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/progress/ExpItems.h"
#include "state/progress/StarDiskDraft.h"

#include <cmath>

double Upkeep::Force(const GameBattler& unit)
{
    const float kind = unit.role() == BattlerRole::术士 ? unit.GetMagDmgAddition() : unit.GetPhyDmgAddition();
    const double speed = unit.role() == BattlerRole::术士 ? 1 : (1 + unit.GetAtkSpd()) / 2;
    const double blow = unit.GetAtk() * speed * (1. + unit.GetDmgAddition()) * (1 + kind) *
                        (1 + std::min(unit.GetCri(), 1.f) * (unit.GetCriDmg() - 1));
    return blow * unit.GetMaxHp() * (unit.GetDef() + 600) / (1 - unit.GetDmgReduce());
}

double Upkeep::ForceAgainstArmour(const GameActor& actor)
{
    const double armour =
        std::max(20 * actor.level * (1. - actor.GetIgnoreDefPercent()) - actor.GetIgnoreDefBase(), 0.);
    return Force(actor) / (armour + 600);
}

double Upkeep::Worth(const GameActor& actor)
{
    const double arts = (1 + actor.GetSkillDmgAddition()) * (1 + actor.GetRpRecover() / 40.);
    const double taken = 1 - 0.6 * actor.GetPhyDmgReduce() - 0.4 * actor.GetMagDmgReduce();
    return ForceAgainstArmour(actor) * arts / taken;
}

std::vector<GameActor*> Upkeep::OnTheField()
{
    std::vector<GameActor*> fighters = GameParty::GetEmbattleActorList();
    std::erase(fighters, nullptr);
    return fighters;
}

double Upkeep::FightingWorth(const GameActor& actor)
{
    constexpr double blowsToFall = 6, roundsOfRecovery = 5;
    const double life = actor.GetMaxHp() * (actor.GetDef() + 600.) / (1 - actor.GetDmgReduce());
    const double blocked = std::min(blowsToFall * actor.GetDamageBlock() / actor.GetMaxHp(), 0.5);
    const double holdsOut =
        life / (1 - blocked) * (1 + roundsOfRecovery * actor.GetHpRecover() / actor.GetMaxHp());
    const double strikes = Worth(actor) / life;
    double fire = 1;
    actor.equipmentSlots.Each([&](const GameItem& piece) { fire *= FireOf(piece); });
    return fire * std::sqrt(strikes * holdsOut);
}

double Upkeep::FireOf(const GameItem& piece)
{
    constexpr double weapon = 1.5, coat = 1.25;
    const auto burns = [](const GameSkillPtr& skill)
    {
        return skill->skillData->description.find("层灼烧状态") != std::string::npos;
    };
    return std::ranges::none_of(piece.GetSkillList(), burns)      ? 1
           : piece.itemData->equipmentType == EquipmentType::武器 ? weapon
                                                                  : coat;
}

double Upkeep::PartyWorth()
{
    double sum = 0;
    for (const GameActor* actor : OnTheField())
        sum += FightingWorth(*actor);
    return sum;
}

bool Upkeep::IsBetter(const GameItemPtr& piece, const GameActor& actor)
{
    return actor.CanEquipItem(*piece, false) &&
           ForceAgainstArmour(*actor.CopyWearing(piece)) > ForceAgainstArmour(actor);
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
            const double before = ForceAgainstArmour(actor);
            const GameItemPtr former = socket.soulStone;
            socket.SetSoulStone(stone);
            if (former && ForceAgainstArmour(actor) <= before)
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
const std::array<ItemIndex, 5> Upkeep::charmsOfMight{
    ItemIndex::神力符_5, ItemIndex::神力符_4, ItemIndex::神力符_3, ItemIndex::神力符_2, ItemIndex::神力符_1};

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

void Upkeep::BindPieces(GameActor& actor)
{
    for (const GameItemPtr& piece : actor.equipmentSlots.GetEquipmmentList())
        if (piece->CanClaspMaster() && piece->claspMasterIndex == CharacterIndex::Null &&
            GameParty::IsItemEnough(piece->GetClaspMasterMaterials()))
            piece->DidClaspMaster(actor.index);
}

void Upkeep::RaiseLevels()
{
    std::vector<GameActor*> actors = OnTheField();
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
