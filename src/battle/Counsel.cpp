#include "battle/Counsel.h"

#include "battle/BattleCrtl.h"
#include "battle/Odds.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/EnemyIndex.h"
#include "config/names/FetterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemType.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/SkillIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/DifficultySetting.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/progress/ExpItems.h"
#include "state/progress/GameFetterData.h"
#include "state/progress/StarDiskDraft.h"
#include "story/CityPeople.h"

#include <algorithm>
#include <span>

using Counsel::Defeat;

namespace
{

// A party that lost by no more than this may win the next time.
constexpr float near = 0.4f;
// Unless a place is free, another fighter is advised only if they add more than this share to the party's
// worth. An equal gain isn't enough: if nobody can even scratch the foes, both are 0.
constexpr float worthwhile = 0.1f;

// By the odds they should have lasted long, so they lost by the way they fought.
bool FoughtBadly(const Defeat& defeat)
{
    constexpr float ample = 12;
    return Odds::RoundsOfParty(defeat.fighters, defeat.foes) >= ample;
}

// They may win without growing stronger. Of the parties that took medicine and still lost by more than
// `mostBehind`, only one in six wins by following the plan.
bool MayWinTheNextTime(const Defeat& defeat)
{
    constexpr float mostBehind = 0.3f;
    return defeat.behind <= mostBehind || defeat.roundsAlone > 0 || FoughtBadly(defeat);
}

// Fighters of a low level have little silver for medicine, and soon grow stronger.
bool ShouldGrow(const Defeat& defeat)
{
    constexpr int grown = 10; // levels
    const auto isYoung = [](const GameActor* fighter)
    {
        return fighter->level < grown;
    };
    return std::ranges::all_of(defeat.fighters, isYoung) && !MayWinTheNextTime(defeat);
}

// Whether any fighter can hold out alone for as long as this ground asks. If none can, armour and a level
// are cheaper than the medicine that it would take.
bool CanHoldTheGap(const Defeat& defeat)
{
    return std::ranges::any_of(defeat.fighters, [&](GameActor* fighter)
                               { return Odds::RoundsOfParty({fighter}, defeat.foes) >= defeat.roundsAlone; });
}

bool StandsBy(const Defeat& defeat, CharacterIndex who)
{
    const auto is = [who](const GameActor* actor)
    {
        return actor && actor->index == who;
    };
    return std::ranges::any_of(defeat.fighters, is) || std::ranges::any_of(defeat.helpers, is);
}

const std::vector<CharacterIndex>& Firebrands()
{
    return GameFetterData::GetFetterData(FetterIndex::风火燎原).members;
}

// Foes who last two hundred rounds against blades are beaten by fire, which burns away a share of any life.
// On the higher levels of 地狱 it burns too little.
bool IsForFire(const Defeat& defeat)
{
    constexpr float beyondBlades = 200, smothered = 0.5f;
    return Odds::RoundsOfFoes(defeat.fighters, defeat.foes) >= beyondBlades &&
           DifficultySetting::BurnDmgReudce(GameParty::partyData->level) < smothered;
}

// The most by which a party may have lost if medicine is to save it. Beyond `byBlades` it saved one party in
// a thousand, but half of those that had set 万年玄土龟 on fire.
float Savable(const Defeat& defeat)
{
    constexpr float byBlades = 0.6f, byFire = 0.8f;
    const bool burns =
        IsForFire(defeat) && std::ranges::count(defeat.foes, EnemyIndex::万年玄土龟) > 0 &&
        std::ranges::all_of(Firebrands(), [&](CharacterIndex who) { return StandsBy(defeat, who); });
    return burns ? byFire : byBlades;
}

float Worth(const Defeat& defeat)
{
    float sum = 0;
    for (const GameActor* fighter : defeat.fighters)
        sum += Odds::Worth(*fighter, defeat.foes);
    return sum;
}

bool Fought(const Defeat& defeat, const GameActor* actor)
{
    return std::ranges::count(defeat.fighters, actor) > 0;
}

// Of those who looked on or assisted; nullptr if everybody fought.
const GameActor* BestOfTheOthers(const Defeat& defeat)
{
    std::vector<GameActor*> others = GameParty::GameBattlers();
    std::erase_if(others, [&](const GameActor* actor) { return Fought(defeat, actor); });
    const auto best = std::ranges::max_element(others, {}, [&](const GameActor* actor)
                                               { return Odds::Worth(*actor, defeat.foes); });
    return best == others.end() ? nullptr : *best;
}

// Nobody leaves a rift before its end, and inside there is neither a chemist nor anybody to call on.
bool CanGoAway()
{
    return !GameParty::partyData->IsInRift();
}
constexpr const char* wayBack = "读取进入副本之前的存档";

std::string TendTheWounds(const Defeat& defeat)
{
    constexpr float hale = 0.7f;
    return defeat.lifeBrought < hale && (CanGoAway() || Counsel::Doses(defeat.fighters) > 0)
               ? "这一仗是带着伤打的，先把伤养好再来"
               : "";
}

// The party's silver, with what the pieces that nobody wears would bring.
int Silver()
{
    int silver = GameParty::Gold();
    for (const GameItemPtr& spare : GameParty::GetItemListWithType(ItemType::装备))
        silver += spare->itemData->salesPrice;
    return silver;
}

std::string WardOffPoison(const Defeat& defeat)
{
    constexpr float deadly = 0.15f; // of their life in each round
    if (defeat.poison < deadly || ShouldGrow(defeat))
        return "";
    const int pills = GameParty::GetCountOfItem(ItemIndex::御毒丹),
              missing = static_cast<int>(defeat.fighters.size()) - pills;
    if (CanGoAway() && missing > 0 && missing * MakeItem(ItemIndex::御毒丹)->GetPrice() <= Silver())
        return "毒越积越深，这才是要命的。药铺有御毒丹，一人备一颗";
    return pills > 0 ? "毒越积越深，这才是要命的。包里的御毒丹，开战便服" : "";
}

// Whether a medicine restores a large enough share of a life to be worth a turn.
bool Helps(const GameItemPtr& medicine, const std::vector<GameActor*>& fighters)
{
    constexpr float helpful = 0.2f;
    float life = 0;
    for (const GameActor* fighter : fighters)
        life += static_cast<float>(fighter->GetMaxHp()) / static_cast<float>(fighters.size());
    return std::ranges::any_of(medicine->GetSkillList(),
                               [life](const GameSkillPtr& remedy)
                               {
                                   return SkillIndex::回血低级1 <= remedy->index &&
                                          remedy->index <= SkillIndex::回血高级5 &&
                                          remedy->Value1() + remedy->Value2() * life >= helpful * life;
                               });
}

// What these shops sell in the towns that the party knows.
GameItemList OnSale(const GamePartyData::Shops& shops)
{
    GameItemList goods;
    for (const CityIndex town : GameParty::ExploredCity())
        if (const auto shop = shops.find(town); shop != shops.end())
            goods.insert(goods.end(), shop->second.begin(), shop->second.end());
    return goods;
}

int DosesTheyCanBuy(const Defeat& defeat)
{
    const int silver = Silver();
    int doses = 0;
    for (const GameItemPtr& medicine : OnSale(GameParty::partyData->shopItemDicChemists))
        if (Helps(medicine, defeat.fighters))
            doses = std::max(doses, silver / std::max(medicine->GetPrice(), 1));
    return CanGoAway() ? doses : 0;
}

int DosesTaken(const Defeat& defeat)
{
    return defeat.dosesBrought - Counsel::Doses(defeat.fighters);
}

// Those who fled before they were hurt didn't lose for want of medicine.
bool CouldMedicineWin(const Defeat& defeat)
{
    constexpr float hurt = 0.5f;
    return defeat.behind <= Savable(defeat) && defeat.lifeLeft < hurt;
}

// One dose for each fighter can turn a close defeat, three for each a clear one.
int DosesNeeded(const Defeat& defeat)
{
    return static_cast<int>(defeat.fighters.size()) * (defeat.behind <= near ? 1 : 3);
}

std::string DrinkWhatThereIs(const Defeat& defeat)
{
    if (!CouldMedicineWin(defeat) || Counsel::Doses(defeat.fighters) < DosesNeeded(defeat) ||
        2 * DosesTaken(defeat) >= std::ssize(defeat.fighters))
        return "";
    return BattleCrtl::AutoBattle() ? "自动战斗从不用药，包里的药要自己动手才用得上"
                                    : "包里的伤药没怎么动。谁的血少了一半，便先吃上一颗，别等人倒了";
}

std::string BuyMedicine(const Defeat& defeat)
{
    const int bag = Counsel::Doses(defeat.fighters), fighters = static_cast<int>(defeat.fighters.size()),
              needed = DosesNeeded(defeat);
    const bool hadEnough = bag >= fighters && defeat.dosesBrought >= needed;
    if (!CouldMedicineWin(defeat) || hadEnough || ShouldGrow(defeat) || DosesTaken(defeat) >= 2 * fighters ||
        bag + DosesTheyCanBuy(defeat) < std::max(needed, 2 * fighters))
        return "";
    return BattleCrtl::AutoBattle() ? "自动战斗从不用药。卖些用不着的，到药铺备足了，亲自来打"
                                    : "伤药没带够。卖些用不着的，到药铺一人备上两三颗，打的时候轮着吃";
}

bool CanOpenAPlace()
{
    using enum StarDiskIndex;
    const StarDiskDraft chart;
    return std::ranges::any_of(std::array{出战人数Ⅰ, 出战人数Ⅱ, 出战人数Ⅲ, 出战人数Ⅳ}, [&](StarDiskIndex star)
                               { return chart.CanRaise(StarDiskManager::StarItemDic().at(star)); });
}

std::string FillThePlaces(const Defeat& defeat)
{
    const GameActor* idle = BestOfTheOthers(defeat);
    if (!idle || defeat.fighters.size() >= defeat.places)
        return "";
    // Filling an empty place costs nothing, so there a tenth of the others' average worth is enough.
    const bool isFree = std::ssize(defeat.fighters) < GameParty::GetMaxEmbattleCount();
    const float least =
        worthwhile * Worth(defeat) / (isFree ? static_cast<float>(defeat.fighters.size()) : 1);
    if (Odds::Worth(*idle, defeat.foes) <= least)
        return "";
    if (isFree)
        return "阵上还有空位，布阵时叫上" + idle->Name();
    return CanOpenAPlace() ? "星石还有富余，到星图里点亮「出战人数」，让" + idle->Name() + "也上阵" : "";
}

std::string Listed(const std::vector<std::string>& things)
{
    std::string list;
    for (const std::string& thing : things)
        list += (list.empty() ? "" : "、") + thing;
    return list;
}

// It takes all four of 风火燎原, the only bond that was seen to decide fights.
std::string LightTheFire(const Defeat& defeat)
{
    constexpr std::size_t mostInvitations = 2;
    std::vector<CharacterIndex> missing = Firebrands();
    std::erase_if(missing, [&](CharacterIndex who) { return StandsBy(defeat, who); });
    if (missing.empty() || !IsForFire(defeat))
        return "";
    std::vector<std::string> idle, invitations;
    std::string presents; // without which somebody would refuse
    for (const CharacterIndex who : missing)
    {
        if (GameParty::IsCharacterInTeam(who))
            idle.push_back(GameCharacter::GetName(who));
        else if (const auto home = WhereToMeet(who))
        {
            invitations.push_back("去" + std::string(NameOf(*home)) + "请" + GameCharacter::GetName(who));
            if (!CharacterConfig::GetGameCharacter(who)->IsWonOver())
                presents = "带上礼物，";
        }
        else
            return "";
    }
    if (invitations.size() > mostInvitations || (!invitations.empty() && !CanGoAway()))
        return "";
    std::string steps = presents + Listed(invitations);
    if (!idle.empty())
        steps += (steps.empty() ? "叫" : "，叫") + Listed(idle) + "也上阵或助战";
    return "这等对手，刀不如火。" + steps + "，凑齐风火燎原";
}

// Where the party has been, and where it can go without a fight against an elite or a leader.
std::vector<SecretPlaceLot> LotsWithinReach(SecretPlace place)
{
    std::vector<SecretPlaceLot> reached;
    for (const auto& [pos, data] : place.Info().lotDatas)
        if (const SecretPlaceLot lot{place, pos}; lot.Explored())
            reached.push_back(lot);
    const auto isOpen = [&](const SecretPlaceLot& lot)
    {
        return lot.FoesGrade().value_or(EnemyGrade::Minion) == EnemyGrade::Minion &&
               std::ranges::count(reached, lot.pos, &SecretPlaceLot::pos) == 0;
    };
    for (std::size_t i = 0; i < reached.size(); i++)
        for (const SecretPlaceLot& next : reached[i].GetAdjcentLots())
            if (isOpen(next))
                reached.push_back(next);
    return reached;
}

std::string GatherBoons(const Defeat&)
{
    constexpr int few = 2;
    if (!GameParty::InSecretPlace())
        return "";
    const auto isLeft = [](const SecretPlaceLot& lot)
    {
        return lot.LotType() == SecretPlaceLotType::增益 && !lot.Explored();
    };
    const SecretPlace place(GameParty::SecretPlaceData()->index);
    return std::ranges::count_if(LotsWithinReach(place), isLeft) < few
               ? ""
               : "这里还有几处增益没取，有伤先治，走上一圈，取齐了再来";
}

// Never replaces the hero or, if IsForFire, a member of 风火燎原. Says nothing if the ground had no room for
// the whole line-up, since such a ground is meant for certain fighters.
std::string SendTheStronger(const Defeat& defeat)
{
    const GameActor* idle = BestOfTheOthers(defeat);
    std::vector<GameActor*> replaceable = defeat.fighters;
    std::erase_if(replaceable,
                  [&](const GameActor* actor)
                  {
                      return actor->index == CharacterIndex::zud ||
                             (IsForFire(defeat) && std::ranges::count(Firebrands(), actor->index) > 0);
                  });
    if (!idle || replaceable.empty() || std::ssize(defeat.fighters) < GameParty::GetEmbattleCount())
        return "";
    const auto worth = [&](const GameActor* actor)
    {
        return Odds::Worth(*actor, defeat.foes);
    };
    const GameActor* weakest = *std::ranges::min_element(replaceable, {}, worth);
    if (worth(idle) - worth(weakest) <= worthwhile * Worth(defeat))
        return "";
    return idle->Name() + "比" + weakest->Name() + "强得多，换上阵去";
}

// The finest piece for a slot, of no lower grade and level than the worn one, since attributes don't tell
// all that a piece can do.
GameItemPtr FinestFor(const GameActor& fighter, EquipmentType slot, const GameItemList& pieces)
{
    const auto rank = [](const GameItemPtr& piece)
    {
        return std::tuple(piece->grade(), piece->level(), piece->strengthenLevel);
    };
    const GameItemPtr worn = fighter.equipmentSlots.GetEquipment(slot);
    GameItemPtr finest;
    for (const GameItemPtr& piece : pieces)
        if (piece->itemData->equipmentType == slot && fighter.CanEquipItem(*piece, false) &&
            (!worn || (piece->level() >= worn->level() && piece->grade() >= worn->grade())) &&
            (!finest || rank(piece) > rank(finest)))
            finest = piece;
    return finest;
}

// What somebody would gain, and the piece that matters most.
struct Outfit
{
    float gain = 0;
    std::string words;
};

Outfit BetterOutfit(const GameActor& fighter, const GameItemList& pieces, const Defeat& defeat)
{
    const float worth = Odds::Worth(fighter, defeat.foes);
    Outfit outfit;
    float most = 0;
    for (const EquipmentType slot : Members<EquipmentType>())
    {
        const GameItemPtr piece = slot == EquipmentType::Null ? nullptr : FinestFor(fighter, slot, pieces);
        const float gain = piece ? Odds::Worth(*fighter.CopyWearing(piece), defeat.foes) - worth : 0;
        outfit.gain += std::max(gain, 0.f);
        if (gain > most)
            outfit.words = fighter.Name() + "换上" + piece->Name();
        most = std::max(most, gain);
    }
    return outfit;
}

std::string WearTheFiner(const Defeat& defeat)
{
    constexpr float clearly = 0.25f; // of a fighter's worth
    const GameItemList pieces = GameParty::GetItemListWithType(ItemType::装备);
    Outfit best;
    for (const GameActor* fighter : defeat.fighters)
        if (const Outfit outfit = BetterOutfit(*fighter, pieces, defeat); outfit.gain > best.gain)
            best = outfit;
    const float average = Worth(defeat) / static_cast<float>(defeat.fighters.size());
    return best.gain <= clearly * average ? "" : "包里有更好的装备闲着，先给" + best.words;
}

std::string LightTheStars(const Defeat&)
{
    constexpr int few = 3, share = 6;
    const int idle = StarDiskDraft().FreePoints();
    return idle >= few && share * idle >= GameParty::StartPoint()
               ? "还有" + std::to_string(idle) + "颗星石没用上，先到星图里点亮"
               : "";
}

std::string IfThatFails()
{
    return std::string("还是不成，便") + (CanGoAway() ? "先去历练" : wayBack);
}

std::string FollowThePlan(const Defeat& defeat)
{
    return defeat.plan.empty() || !MayWinTheNextTime(defeat) ? "" : defeat.plan + "\n" + IfThatFails();
}

std::string MindTheGround(const Defeat& defeat)
{
    if (!MayWinTheNextTime(defeat))
        return "";
    if (!SystemConfig::EmbattlePrepare())
        return "到设置里打开「战斗前总是先布阵」，看准地形再打";
    if (defeat.behind <= near)
        return "看准地形，重排人马，未必会输";
    return "换个打法再试一回；" + IfThatFails();
}

std::string BreakThrough(const Defeat& defeat)
{
    const auto stuck = std::ranges::count_if(defeat.fighters, &GameActor::NeedsBreach);
    return 2 * stuck >= std::ssize(defeat.fighters) ? "多半人功力已到关口，先突破" : "";
}

// Whether so many pellets bring each fighter a level. Those who have to break through first don't count.
bool BringALevel(const GameItemPtr& pellets, const Defeat& defeat)
{
    const int exp = ExpItems::ExpOf({pellets});
    return std::ranges::all_of(defeat.fighters, [exp](const GameActor* fighter)
                               { return fighter->NeedsBreach() || fighter->GetLevelUpValue(exp) > 0; });
}

// The halls sell pellets for prestige.
bool CouldBuyALevel(const Defeat& defeat)
{
    return std::ranges::any_of(OnSale(GameParty::partyData->shopItemDicPrestige),
                               [&](const GameItemPtr& item)
                               {
                                   const int pellets = GameParty::Prestige() /
                                                       std::max(item->GetPrestigePrice(), 1) /
                                                       static_cast<int>(defeat.fighters.size());
                                   return std::ranges::count(ExpItems::pills, item->itemIndex) > 0 &&
                                          BringALevel(MakeItem(item->itemIndex, pellets), defeat);
                               });
}

std::string Train(const Defeat& defeat)
{
    if (!CanGoAway())
        return std::string("眼下还不是对手。") + wayBack + "，练强了再来";
    for (const auto advise : {FillThePlaces, WearTheFiner, SendTheStronger, LightTheStars, BreakThrough})
        if (const std::string first = advise(defeat); !first.empty())
            return "眼下还不是对手。" + first + "，再去历练";
    return CouldBuyALevel(defeat) ? "眼下还不是对手。先去历练，添置衣甲，攒下的声望可到声望阁换经验丹"
                                  : "眼下还不是对手。先四处历练，接些委托，再添置衣甲";
}

using Advice = std::string (*)(const Defeat&);

// What can win without growing stronger, if anything can.
std::span<const Advice> WhatMayTurnIt(const Defeat& defeat)
{
    // Each of `much` has turned fights that were lost by far. The rest of `all` adds only a little, and
    // turns only a close one.
    static constexpr Advice much[] = {TendTheWounds, FillThePlaces, DrinkWhatThereIs,
                                      LightTheFire,  BuyMedicine,   WardOffPoison},
                            all[] = {TendTheWounds, FillThePlaces,   DrinkWhatThereIs, LightTheFire,
                                     WearTheFiner,  SendTheStronger, GatherBoons,      LightTheStars,
                                     BuyMedicine,   WardOffPoison,   FollowThePlan,    MindTheGround},
                            theGap[] = {TendTheWounds, FillThePlaces, FollowThePlan};
    if (!CanHoldTheGap(defeat))
        return {};
    if (defeat.behind <= near || FoughtBadly(defeat))
        return all;
    if (defeat.roundsAlone > 0) // whoever gives up the gap loses by far, but may win by holding it
        return theGap;
    if (defeat.behind <= Savable(defeat))
        return much;
    return {};
}

} // namespace

int Counsel::Doses(const std::vector<GameActor*>& fighters)
{
    int doses = 0;
    for (const GameItemPtr& medicine : GameParty::GetItemListWithType(ItemType::药品))
        doses += Helps(medicine, fighters) ? medicine->count : 0;
    return doses;
}

std::string Counsel::After(const Defeat& defeat)
{
    for (const Advice advise : WhatMayTurnIt(defeat))
        if (const std::string words = advise(defeat); !words.empty())
            return words;
    // If the party could hardly stand when the fight began, all that the fight shows is that it was wounded.
    constexpr float spent = 0.35f;
    const std::string wounds = defeat.lifeBrought < spent ? TendTheWounds(defeat) : "";
    return wounds.empty() ? Train(defeat) : wounds;
}
