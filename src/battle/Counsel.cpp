#include "battle/Counsel.h"

#include "battle/BattleCrtl.h"
#include "battle/Odds.h"
#include "config/SystemConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/FetterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemType.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/SkillIndex.h"
#include "config/names/StarDiskIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/DifficultySetting.h"
#include "dungeon/SecretPlace.h"
#include "dungeon/SecretPlaceData.h"
#include "model/GameActor.h"
#include "npc/GameCharacter.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/progress/GameFetterData.h"
#include "state/progress/StarDiskDraft.h"
#include "story/CityPeople.h"

#include <algorithm>

using Counsel::Defeat;

namespace
{

// Whoever lost by less than this may win the next time.
constexpr float near = 0.4f;
// A party must gain by more than this for a piece of advice to be worth its while. Those who can't even
// scratch their foes are worth nothing.
constexpr float worthwhile = 0.1f;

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

std::string TendTheWounds(const Defeat& defeat)
{
    constexpr float hale = 0.7f;
    return defeat.lifeBrought < hale ? "这一仗是带着伤打的，先用药把伤养好再来" : "";
}

std::string WardOffPoison(const Defeat& defeat)
{
    constexpr float deadly = 0.15f; // of their life in each round
    if (defeat.poison < deadly)
        return "";
    return GameParty::GetCountOfItem(ItemIndex::御毒丹) > 0
               ? "毒越积越深，这才是要命的。包里的御毒丹，开战便服"
               : "毒越积越深，这才是要命的。药铺有御毒丹，一人备一颗";
}

// Those who drank won every other fight that they had lost by less than this without a drop. Two or three
// doses for each do all that medicine can.
constexpr float hopeless = 0.7f;

// Of the story's fights whoever would stand for less than three rounds wins hardly any, wherever they stand.
// In 黄土村 half a dozen doses still save them, which no such party can pay for.
bool IsCrushed(const Defeat& defeat)
{
    constexpr float enough = 3;
    return defeat.behind > near && Odds::RoundsOfParty(defeat.fighters, defeat.foes) < enough;
}

// Nobody needs it who fled before they were hurt.
bool CouldMedicineWin(const Defeat& defeat)
{
    constexpr float hurt = 0.5f;
    return defeat.behind <= hopeless && defeat.lifeLeft < hurt;
}

int DosesTaken(const Defeat& defeat)
{
    return defeat.dosesBrought - Counsel::Doses(defeat.fighters);
}

std::string DrinkWhatThereIs(const Defeat& defeat)
{
    const auto fighters = static_cast<int>(defeat.fighters.size());
    if (!CouldMedicineWin(defeat) || Counsel::Doses(defeat.fighters) < fighters ||
        2 * DosesTaken(defeat) >= fighters)
        return "";
    return BattleCrtl::AutoBattle() ? "自动战斗从不用药，包里的药要自己动手才用得上"
                                    : "包里的伤药没怎么动。谁的血少了一半，便先吃上一颗，别等人倒了";
}

// There is neither a shop nor a way out.
std::string StartBeforeTheRift(const Defeat&)
{
    const SecretPlaceData* dungeon = GameParty::SecretPlaceData();
    return dungeon && SecretPlace(dungeon->index).IsRift()
               ? "裂缝里退不出去。读取进入副本之前的存档，备足了药，练强了再来"
               : "";
}

std::string BuyMedicine(const Defeat& defeat)
{
    const auto fighters = static_cast<int>(defeat.fighters.size());
    if (!CouldMedicineWin(defeat) || IsCrushed(defeat) || Counsel::Doses(defeat.fighters) >= fighters ||
        DosesTaken(defeat) >= 2 * fighters)
        return "";
    return BattleCrtl::AutoBattle() ? "自动战斗从不用药。到药铺备足了，这一仗亲自来打"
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
    if (!idle || defeat.fighters.size() >= defeat.places ||
        Odds::Worth(*idle, defeat.foes) <= worthwhile * Worth(defeat))
        return "";
    if (std::ssize(defeat.fighters) < GameParty::GetMaxEmbattleCount())
        return "阵上还有空位，布阵时叫上" + idle->Name();
    return CanOpenAPlace() ? "星石还有富余，到星图里添一个出战人数，让" + idle->Name() + "也上阵" : "";
}

bool StandsBy(const Defeat& defeat, CharacterIndex who)
{
    const auto is = [who](const GameActor* actor)
    {
        return actor && actor->index == who;
    };
    return std::ranges::any_of(defeat.fighters, is) || std::ranges::any_of(defeat.helpers, is);
}

std::string Listed(const std::vector<std::string>& things)
{
    std::string list;
    for (const std::string& thing : things)
        list += (list.empty() ? "" : "、") + thing;
    return list;
}

const std::vector<CharacterIndex>& Firebrands()
{
    return GameFetterData::GetFetterData(FetterIndex::风火燎原).members;
}

// Whom blades alone would take two hundred rounds is beaten by fire, which burns away a share of any life.
// The deeper hells smother it.
bool IsForFire(const Defeat& defeat)
{
    constexpr float beyondBlades = 200, smothered = 0.5f;
    return Odds::RoundsOfFoes(defeat.fighters, defeat.foes) >= beyondBlades &&
           DifficultySetting::BurnDmgReudce(GameParty::partyData->level) < smothered;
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
    if (invitations.size() > mostInvitations)
        return "";
    std::string steps = presents + Listed(invitations);
    if (!idle.empty())
        steps += (steps.empty() ? "叫" : "，叫") + Listed(idle) + "也上阵或助战";
    return "这等对手，刀不如火。" + steps + "，凑齐风火燎原";
}

std::string GatherBoons(const Defeat&)
{
    constexpr int few = 2;
    const SecretPlaceInfo* dungeon = GameParty::GetSecretPlaceInfo();
    if (!dungeon)
        return "";
    const auto isLeft = [](const auto& lot)
    {
        return lot.second.type == SecretPlaceLotType::增益 && lot.second.exploreState < 2;
    };
    return std::ranges::count_if(dungeon->lotDatas, isLeft) < few
               ? ""
               : "这里还有几处增益没取，先走上一圈，取齐了再来";
}

// Neither the hero nor a firebrand makes room, and a ground that hasn't room for all is for those whom it
// wants.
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

// No worse in kind than what they wear, since attributes don't tell all that a piece can do.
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
               ? "还有" + std::to_string(idle) + "颗星石没用上，到星图里点亮了再来"
               : "";
}

std::string FollowThePlan(const Defeat& defeat)
{
    return IsCrushed(defeat) ? "" : defeat.plan;
}

std::string MindTheGround(const Defeat& defeat)
{
    // Who hardly got at the foes wins none either, unless they should have stood for long.
    constexpr float enough = 3, ample = 12, crushed = 0.55f;
    const bool wasNear = defeat.behind <= near;
    const float rounds = Odds::RoundsOfParty(defeat.fighters, defeat.foes);
    if (!wasNear && (rounds < enough || (defeat.behind >= crushed && rounds < ample)))
        return "";
    if (!SystemConfig::EmbattlePrepare())
        return "备好药，再到设置里打开「战斗前总是先布阵」";
    return wasNear ? "看准地形，重排人马，备足了药，未必会输"
                   : "换个打法，带足了药再试一回；还是不成，便先去历练";
}

std::string BreakThrough(const Defeat& defeat)
{
    const auto stuck = std::ranges::count_if(defeat.fighters, &GameActor::NeedsBreach);
    return 2 * stuck >= std::ssize(defeat.fighters) ? "眼下还不是对手。多半人功力已到关口，先突破，再去历练"
                                                    : "";
}

// A pellet for each, from the hall of a town that they know.
bool CouldBuyExperience(const Defeat& defeat)
{
    const auto isWithinReach = [&](const GameItemPtr& item)
    {
        return ItemIndex::经验丹_1 <= item->itemIndex && item->itemIndex <= ItemIndex::经验丹_5 &&
               item->GetPrestigePrice() * std::ssize(defeat.fighters) <= GameParty::Prestige();
    };
    return std::ranges::any_of(GameParty::ExploredCity(),
                               [&](CityIndex town)
                               {
                                   const auto& halls = GameParty::partyData->shopItemDicPrestige;
                                   const auto hall = halls.find(town);
                                   return hall != halls.end() &&
                                          std::ranges::any_of(hall->second, isWithinReach);
                               });
}

std::string Train(const Defeat& defeat)
{
    return CouldBuyExperience(defeat) ? "眼下还不是对手。先去历练，强化兵刃，攒下的声望可到声望阁换经验丹"
                                      : "眼下还不是对手。先四处历练，接些委托，再强化兵刃";
}

} // namespace

int Counsel::Doses(const std::vector<GameActor*>& fighters)
{
    constexpr float helpful = 0.2f; // of a life
    float life = 0;
    for (const GameActor* fighter : fighters)
        life += static_cast<float>(fighter->GetMaxHp()) / static_cast<float>(fighters.size());
    const auto helps = [life](const GameSkillPtr& remedy)
    {
        return SkillIndex::回血低级1 <= remedy->index && remedy->index <= SkillIndex::回血高级5 &&
               remedy->Value1() + remedy->Value2() * life >= helpful * life;
    };
    int doses = 0;
    for (const GameItemPtr& medicine : GameParty::GetItemListWithType(ItemType::药品))
        doses += std::ranges::any_of(medicine->GetSkillList(), helps) ? medicine->count : 0;
    return doses;
}

std::string Counsel::After(const Defeat& defeat)
{
    for (const auto advise : {TendTheWounds, FillThePlaces, WardOffPoison, DrinkWhatThereIs, LightTheFire,
                              WearTheFiner, SendTheStronger, GatherBoons, LightTheStars, StartBeforeTheRift,
                              BuyMedicine, FollowThePlan, MindTheGround, BreakThrough})
        if (const std::string words = advise(defeat); !words.empty())
            return words;
    return Train(defeat);
}
