// What the novice does with all he owns.

#include "battle/Upkeep.h"
#include "config/names/ShopType.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/SuitType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/CityConfig.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "npc/CharacterData.h"
#include "state/GameParty.h"
#include "state/progress/ExpItems.h"
#include "story/CityPeople.h"
#include "story/Deeds.h"
#include "tale/BareNames.h"
#include "tale/Bargain.h"
#include "tale/Courting.h"
#include "tale/Foes.h"
#include "tale/Novice.h"
#include "tale/OddJobs.h"
#include "tale/Shopping.h"
#include "tale/Strength.h"
#include "tale/Way.h"
#include "tasks/RewardTaskMgr.h"
#include "ui/shops/ShopManager.h"

#include <ranges>
#include <span>

using namespace bare;

namespace
{

// The hero's level from which on talismans and medicine decide the fights of the story, beginning with 玄龟.
constexpr int seasoned = 50;

bool IsMarket(CityIndex place)
{
    return !StockOf(place, ShopType::杂货店)->empty();
}

} // namespace

CityIndex Novice::Market()
{
    std::vector<CityIndex> markets = GameParty::ExploredCity();
    std::erase_if(markets, [](CityIndex place) { return !IsMarket(place); });
    return std::ranges::min(markets, {},
                            [](CityIndex place)
                            {
                                const GridPos pos = *CityConfig::GetCityPos(place);
                                return std::pair(-CityConfig::GetCityLevel(place),
                                                 CommonTools::GetDistance(pos, GameParty::Pos()));
                            });
}

namespace
{

bool IsSpare(const GameItem& item)
{
    const ItemType type = item.itemType();
    return type == ItemType::装备 || (type >= ItemType::钱财 && type <= ItemType::玩物);
}

// Of the kinds that they like, the finest of the bag or the cheapest of this street.
ItemIndex PresentFor(const GameCharacter& guest)
{
    const auto isDisliked = [&](const GameItemPtr& item)
    {
        return std::ranges::count(guest.characterData()->likeItems, item->itemType()) == 0;
    };
    GameItemList owned = GameParty::ItemList(), wares;
    std::erase_if(owned, isDisliked);
    if (!owned.empty())
        return std::ranges::max(owned, {}, &GameItem::GetFavorabilityValue)->itemIndex;
    for (const ShopType shop : {ShopType::杂货店, ShopType::酒楼})
        std::ranges::copy(*StockOf(GameParty::CityIndex(), shop), std::back_inserter(wares));
    std::erase_if(wares, isDisliked);
    return wares.empty() ? Item_null : std::ranges::min(wares, {}, &GameItem::GetPrice)->itemIndex;
}

// With the better affixes of whatever spares are of the same kind.
void ReforgeWhatTheyWear()
{
    for (const GameActor* actor : GameParty::GameBattlers())
        for (const GameItemPtr& piece : actor->equipmentSlots.GetEquipmmentList())
            for (const GameItemPtr& spare : GameParty::GetItemListWithType(ItemType::装备))
                if (piece->CanReforgeWithItem(spare))
                    if (const std::vector<int> choices = BetterAffixes(*spare, *piece, *actor);
                        std::ranges::count(choices, 1) > 0)
                        piece->DidReforge(spare, choices);
}

bool IsWanted(const GameItemPtr& ware)
{
    return std::ranges::any_of(GameParty::GameBattlers(),
                               [&](const GameActor* actor) { return Upkeep::IsBetter(ware, *actor); });
}

} // namespace

// With `hires` he spends his first star stones on two more places on the field.
void Novice::LightStars() const
{
    using enum StarDiskIndex;
    const int company = static_cast<int>(GameParty::GameCharacters().size());
    const int fighters = std::clamp(company, habits.hires ? 5 : 3, 9);
    if (habits.plans)
        return Upkeep::LightTheBestStars(fighters, !savesSilver);
    if (habits.chooses)
        Upkeep::LightStars(fighters, {攻击Ⅰ, 生命Ⅰ});
    Upkeep::LightStars(fighters);
}

void Novice::TidyUp()
{
    LightStars();
    Upkeep::RaiseLevels();
    Upkeep::EatFood();
    for (GameCharacter* member : GameParty::GameCharacters())
    {
        Field(*member);
        Upkeep::EatPellets(*member);
        if (habits.plans)
            continue;
        GameActor& actor = *member->actor();
        Upkeep::WearTheBetterPieces(actor);
        Upkeep::OpenASocket(actor);
        Upkeep::SetTheBetterStones(actor);
        if (habits.shops)
            Upkeep::BindPieces(actor);
        Upkeep::ReadBooks(actor);
    }
    if (habits.plans)
    {
        Upkeep::CallForAssistance();
        DressEverybody();
    }
    else if (habits.shops)
        Upkeep::Strengthen();
    force = PartyForce();
}

// Does nothing about pieces and stones if the bag holds the same ones as after the last time.
void Novice::DressEverybody()
{
    const auto things = []
    {
        return GameParty::GetItemList([](const ItemData& kind)
                                      { return kind.type == ItemType::装备 || kind.type == ItemType::魂石; });
    };
    Upkeep::ReadBooks();
    if (things() == leftOver)
        return;
    Upkeep::ShareOutPieces();
    for (GameActor* actor : GameParty::GameBattlers())
        Upkeep::SetTheBestStones(*actor);
    leftOver = things();
}

void Novice::GoShopping()
{
    if (habits.takesJobs)
        CallOnNeighbours();
    const CityIndex market = Market();
    const GridPos gate = *CityConfig::GetCityPos(market);
    you.LeavePlace();
    constexpr std::size_t farAway = 150;
    const auto way = WayToNearest({gate});
    if (GameParty::Pos() != gate && (way.empty() || way.size() > farAway)) // as from 广野原
        you.TravelTo(market);
    else
        you.GoTo(market);
    DoBusiness();
}

// With whatever this street has to offer.
void Novice::DoBusiness()
{
    if (!IsMarket(GameParty::CityIndex()))
        return habits.hires && !savesSilver ? SeekCompany() : void();
    if (habits.takesJobs && Story::In(永安城) && Story::Get(VariableIndex::黑风寨救人) == 0)
        you.TalkTo(尉迟展, {"帮助官府"});
    if (habits.takesJobs)
        TakeBounties();
    if (habits.plans)
        RunErrands();
    GetRidOfSpares();
    if (habits.hires && !savesSilver)
        SeekCompany();
    if (habits.shops)
        SpendPrestige();
    TidyUp();
    if (habits.shops && !savesSilver)
        habits.plans ? SpendWisely() : SpendSilver();
    if (habits.plans && Story::In(洛阳城) && IsAQuarrelWaiting() && HaveRoomToGrow())
        you.Approach(夏菡柳);
}

// He looks in at the village, and tells those whom he has helped that it is done.
void Novice::CallOnNeighbours()
{
    if (Story::Get(VariableIndex::烈阳古城) > 0)
        return;
    if (const int boy = Story::Get(VariableIndex::寻找李小虎); boy == 0 || boy == 2)
        you.GoTo(平安村);
    if (Story::Get(VariableIndex::黑风寨救人) == 2)
    {
        you.GoTo(永安城);
        you.TalkTo(尉迟展);
    }
}

// Keeps pieces that set foes on fire, which helps most against great ones, and parts of sets, which may still
// be completed or be worn by somebody who joins.
bool Novice::IsKept(const GameItem& item) const
{
    if (!habits.plans || !item.IsEquipment())
        return false;
    return Upkeep::FireOf(item) > 1 ||
           (item.itemData->suitType != SuitType::Null && item.grade() > 2 && item.strengthenLevel == 0 &&
            item.level() >= CityConfig::GetCityLevel(Market()));
}

GameItemList Novice::Spares() const
{
    GameItemList spares = GameParty::GetItemListWithType(ItemType::装备);
    std::erase_if(spares, [this](const GameItemPtr& piece) { return IsKept(*piece); });
    return spares;
}

// Trinkets are sold, unless somebody may be won with them. So are spare pieces, until he can afford to take
// them apart for the forge.
void Novice::GetRidOfSpares()
{
    if (habits.plans && !savesSilver)
        Upkeep::ShareOutPieces(true);
    if (habits.shops)
        ReforgeWhatTheyWear();
    if (habits.shops && !savesSilver)
        Upkeep::TakeApart(Spares());
    GameItemList spares = GameParty::ItemList();
    std::erase_if(spares, [this](const GameItemPtr& item)
                  { return !IsSpare(*item) || (habits.hires && item->CanAsGift()) || IsKept(*item); });
    you.Sell(spares);
    if (habits.plans)
    {
        Upkeep::TakeApart(PoorStones());
        SellMaterials();
        SellSurplus();
    }
}

// They are worth more as shards, for sockets and resonance.
GameItemList Novice::PoorStones()
{
    GameItemList stones = GameParty::GetItemListWithType(ItemType::魂石);
    const int level = CityConfig::GetCityLevel(Market());
    std::erase_if(stones,
                  [level](const GameItemPtr& stone) { return stone->level() + stone->grade() > level + 1; });
    return stones;
}

// What the forge leaves over. Stations in dungeons want dust, too.
void Novice::SellMaterials()
{
    constexpr std::pair<ItemIndex, int> kept[] = {{灵力粉尘, 400}, {灵力精粹, 150}, {魂石核心, 150},
                                                  {强化石_1, 150}, {强化石_2, 150}, {强化石_3, 150}};
    for (const auto& [material, most] : kept)
        for (const GameItemPtr& item : GameItemList(GameParty::ItemList()))
            if (item->itemIndex == material && item->count > most)
                you.Sell({item}, most);
}

// Leaves out the two demons, who are foes for most of the way, and 夏菡柳, who would draw him into her
// quarrel.
void Novice::SeekCompany()
{
    const auto mayJoin = [](const GameCharacter& guest)
    {
        return guest.actor() && !GameParty::IsCharacterInTeam(guest.index) && guest.index != 炎舞 &&
               guest.index != 呼延昭 && guest.index != 夏菡柳;
    };
    for (const GameCharacter* guest : PeoplePresent())
        if (mayJoin(*guest))
            TryToRecruit(*guest);
}

// Gives presents until they join, as far as bag, purse and day allow. 苏七七 goes nowhere without her
// grandmother's leave.
void Novice::TryToRecruit(const GameCharacter& guest)
{
    const bool takesPresents = guest.GetCanGiftCount() > 0;
    if (guest.index == 凛月 && takesPresents && (GameParty::GetCountOfItem(蓝宝石) > 0 || Buy(蓝宝石)))
        return you.Give(凛月, 蓝宝石, {"助我一臂之力"});
    while (!guest.IsWonOver() && GivePresent(guest))
        ;
    const auto isHeldBack = [&]
    {
        return guest.index == 苏七七 && Story::RelationshipWith(狐姥姥) < 1;
    };
    while (guest.IsWonOver() && isHeldBack() && GivePresent(*CharacterConfig::GetGameCharacter(狐姥姥)))
        ;
    if (guest.IsWonOver() && !isHeldBack() && IsHere(guest))
        you.Approach(guest.index, {"邀请"});
}

// A scene may have taken them away. If the story has just brought them, they may not show yet.
bool Novice::IsHere(const GameCharacter& guest) const
{
    return std::ranges::count(PeoplePresent(), &guest) > 0 &&
           Hand::ButtonSaying(you.hand.Find("在场"), guest.Name());
}

// False if they aren't here or take no more today, or if he can't get anything that they like.
bool Novice::GivePresent(const GameCharacter& guest)
{
    if (guest.GetCanGiftCount() == 0 || !IsHere(guest))
        return false;
    const ItemIndex present = PresentFor(guest);
    if (present == Item_null || (GameParty::GetCountOfItem(present) == 0 && !Buy(present)))
        return false;
    you.Give(guest.index, present);
    you.picks.clear(); // if something else has come of it
    return true;
}

// For whoever lives where none are sold.
void Novice::FetchPresents(const GameCharacter& guest)
{
    constexpr int charms = 4;
    if (guest.IsWonOver() || guest.GetCanGiftCount() == 0)
        return;
    you.TravelTo(Market());
    TopUp(传送符, charms);
    if (const ItemIndex present = PresentFor(guest); present != Item_null)
        TopUp(present, guest.GetCanGiftCount());
}

// One more fighter is worth days of training, and most join for a dozen presents. He stays until they do.
bool Novice::CallOnAFriend()
{
    constexpr std::pair<CharacterIndex, CityIndex> friends[] = {
        {牛半山, 抚远镇}, {啸天, 泾阳城}, {唐果, 长安城},     {戒空, 长安城},  {凛月, 永安城},
        {洛羽, 黄土村},   {唐彬, 齐州城}, {黎暮芸, 落霞山庄}, {夏菡柳, 武义村}};
    constexpr std::size_t mostFighters = 9;
    constexpr int purse = 500;
    const auto isToBeWon = [this](const auto& guest)
    {
        return !GameParty::IsCharacterInTeam(guest.first) &&
               (GameParty::GameCharacters().size() < mostFighters ||
                std::ranges::count(firebrands, guest.first) > 0) &&
               !moved.contains(CharacterConfig::GetGameCharacter(guest.first)) &&
               std::ranges::count(GameParty::ExploredCity(), guest.second) > 0;
    };
    const auto guest = std::ranges::find_if(friends, isToBeWon);
    if (guest == std::end(friends) || GameParty::Gold() < purse || GameParty::GetCountOfItem(传送符) < 2)
        return false;
    const bool isNeeded = std::ranges::count(firebrands, guest->first) > 0;
    const int days = isNeeded ? 20 : 4;
    const GameCharacter* character = CharacterConfig::GetGameCharacter(guest->first);
    for (int day = 0; day < days && !GameParty::IsCharacterInTeam(guest->first); day++)
    {
        if (day > 0)
            you.PassDays(1);
        if (isNeeded && !IsMarket(guest->second))
            FetchPresents(*character);
        you.TravelTo(guest->second);
        if (GameParty::isInWorldScene()) // the story has led him away
            return false;
        if (std::ranges::count(PeoplePresent(), character) == 0)
            return moved.insert(character).second;
        const int favour = character->favorability;
        TryToRecruit(*character);
        if (!character->IsWonOver() && character->favorability <= favour) // he could give nothing
            return false;
    }
    return GameParty::IsCharacterInTeam(guest->first);
}

// 苏七七 completes the four of 风火燎原, and wants more presents than he happens to have.
void Novice::WinTheFox()
{
    constexpr int broughtHerSisterHome = 6;
    if (savesSilver || GameParty::IsCharacterInTeam(苏七七) ||
        Story::Get(VariableIndex::狐姥姥的委托) < broughtHerSisterHome ||
        std::ranges::count(GameParty::ExploredCity(), 抚州城) == 0)
        return;
    const auto persevering = std::exchange(you.perseveres, {});
    Attempt(
        [this]
        {
            Court(you, {{青丘宫, 狐姥姥, 凤仙花}, {青丘宫, 苏七七, 凤仙花}});
            you.TravelTo(青丘宫);
            Invite(you, 苏七七);
        });
    you.perseveres = persevering;
}

// Whoever joined late may lack stones that only towns farther back exchange.
void Novice::FetchStones()
{
    constexpr std::array towns{永安城, 长安城, 洛阳城, 金陵城};
    for (const GameActor* actor : Upkeep::OnTheField())
        for (const GameItemPtr& stone :
             actor->level == actor->GetMaxLevel() ? actor->GetBreachMaterials() : GameItemList())
        {
            const auto level =
                static_cast<std::size_t>(stone->itemIndex) - static_cast<std::size_t>(突破石_1);
            const int lacking = stone->count - GameParty::GetCountOfItem(stone->itemIndex);
            if (lacking <= 0 || GameParty::Prestige() < lacking * stone->GetPrestigePrice() ||
                GameParty::GetCountOfItem(传送符) < 2 || level >= towns.size() ||
                std::ranges::count(GameParty::ExploredCity(), towns[level]) == 0)
                continue;
            you.TravelTo(towns[level]);
            ExchangeStones();
            return TidyUp();
        }
}

void Novice::SpendPrestige()
{
    if ((isHeldUp && Level() > seasoned) || IsTheEndNear())
        ExchangeTalismans();
    ExchangeStones();
    if (habits.plans)
        while (StrikeABargain(Coin::Prestige, GameParty::Prestige() - PrestigeForStones()))
            ;
    else
        for (const ItemIndex pill : ExpItems::pills | std::views::reverse)
            Exchange(pill, InStock(pill, Coin::Prestige));
}

// The stones that the bag lacks for the breakthroughs to come. From the middle of 关中 on he provides for a
// whole rank more: one great foe may bring as many levels, and experience beyond the end of a rank is lost.
GameItemList Novice::MissingStones()
{
    constexpr int near = 3, experienced = 14, aRankMore = 12;
    GameItemList stones;
    for (GameActor* actor : Upkeep::OnTheField())
    {
        const int now = actor->breachCount;
        const int reach = actor->level + (Level() < experienced ? near : aRankMore);
        for (; actor->GetMaxLevel() <= reach && actor->breachCount < GameActor::GetMaxBreach();
             actor->breachCount++)
            GameItem::GainItemList(stones, actor->GetBreachMaterials());
        actor->breachCount = now;
    }
    for (const GameItemPtr& stone : stones)
        stone->count -= GameParty::GetCountOfItem(stone->itemIndex);
    std::erase_if(stones, [](const GameItemPtr& stone) { return stone->count <= 0; });
    return stones;
}

int Novice::PrestigeForStones()
{
    int prestige = 0;
    for (const GameItemPtr& stone : MissingStones())
        prestige += stone->count * stone->GetPrestigePrice();
    return prestige;
}

void Novice::ExchangeStones()
{
    for (const GameItemPtr& stone : MissingStones())
        Exchange(stone->itemIndex, stone->count);
}

// One for each fighter, against those who have just beaten him.
void Novice::ExchangeTalismans()
{
    int missing = GameParty::GetEmbattleCount();
    for (const ItemIndex talisman : Upkeep::charmsOfMight)
        missing -= GameParty::GetCountOfItem(talisman);
    for (const ItemIndex talisman : Upkeep::charmsOfMight)
        if (missing > 0)
        {
            const int before = GameParty::GetCountOfItem(talisman);
            Exchange(talisman, missing);
            missing -= GameParty::GetCountOfItem(talisman) - before;
        }
}

// So many, or as many as the party's prestige pays for.
void Novice::Exchange(ItemIndex item, int count)
{
    count = std::min(
        {count, GameParty::Prestige() / MakeItem(item)->GetPrestigePrice(), InStock(item, Coin::Prestige)});
    if (count <= 0)
        return;
    you.hand.Click("声望阁");
    you.hand.ClickItem("货架", you.hand.ItemIn("货架", item));
    you.NameNumber(count);
    you.hand.ClickSaying("AlertCanvas", "确定");
    you.hand.Click("关闭");
    you.PlayOn();
}

// On medicine and better pieces, then on the forge, and what is left on food and pellets.
void Novice::SpendSilver()
{
    for (const GameItemPtr& ware : GameItemList(*StockOf(GameParty::CityIndex(), ShopType::杂货店)))
        if (IsWanted(ware) && Buy(ware->itemIndex))
            TidyUp();
    for (const ItemIndex herb : Upkeep::herbs)
        TopUp(herb, 2 * GameParty::GetEmbattleCount());
    constexpr int forTheSmith = 500;
    const auto isForged = [&](const GameItemPtr& piece)
    {
        const GameItemList materials = piece->GetStrengthenMaterials();
        return GameParty::Gold() >= forTheSmith &&
               std::ranges::all_of(materials, [&](const GameItemPtr& material)
                                   { return TopUp(material->itemIndex, material->count); });
    };
    while (std::ranges::any_of(Upkeep::PiecesToStrengthen(), isForged))
        Upkeep::Strengthen();
    for (const GameItemPtr& pellet : GameItemList(*StockOf(GameParty::CityIndex(), ShopType::药店)))
        while (pellet->itemType() == ItemType::丹药 && Buy(pellet->itemIndex))
            TidyUp();
}

// For the next great fight.
bool Novice::LacksMedicine()
{
    constexpr int enough = 30;
    int doses = 0;
    for (const ItemIndex cure : Upkeep::cures)
        doses += GameParty::GetCountOfItem(cure);
    return doses < enough;
}

// The silver that he keeps for the flowers that 苏七七 and her grandmother want, or else for more medicine.
// While he is held up he keeps none for that, since he passes the chemist's often enough.
int Novice::Reserve() const
{
    constexpr int forFlowers = 16000;
    if (std::ranges::count(GameParty::ExploredCity(), 青丘宫) > 0 && !GameParty::IsCharacterInTeam(苏七七))
        return forFlowers;
    if (Level() <= seasoned || isHeldUp)
        return 0;
    return IsTheEndNear() ? 15000 : 6000;
}

// Medicine for the hardest fights first, then whatever makes the party strongest for its price.
void Novice::SpendWisely()
{
    constexpr int charms = 4;
    const int doses = isHeldUp || Level() > seasoned ? 20 : 10;
    const int fights = Level() > seasoned ? 2 : 1; // that may follow each other without a shop between
    TopUp(传送符, charms);
    if (Level() > seasoned)
        StockUpOn(std::array{御毒丹}, GameParty::GetEmbattleCount());
    if (IsTheEndNear()) // where fights are long, and an empty spirit loses them
        StockUpOn(Upkeep::tonics, doses);
    StockUpOn(Upkeep::cures, fights * doses);
    StockUpOn(Upkeep::tonics, doses);
    while (StrikeABargain(Coin::Silver, GameParty::Gold() - Reserve()))
        ;
    TidyUp();
}

// Whatever brings most for this coin. False if nothing here is worth it, or if he saves for it.
bool Novice::StrikeABargain(Coin coin, int purse)
{
    // Silver will buy better pieces farther on, but there is no use in hoarding it.
    constexpr int wellOff = 3000;
    const double least =
        coin == Coin::Silver ? Upkeep::worthOfSilver * std::min(1., 1. * wellOff / std::max(purse, 1)) : 0;
    const int soonEarned = coin == Coin::Silver ? 2000 : 500;
    const Bargain bargain = FindBargain(coin, purse + soonEarned);
    if (bargain.gain <= least || bargain.price > purse)
        return false;
    for (const auto& [ware, count] : bargain.wares)
        coin == Coin::Silver ? void(Buy(ware, count)) : Exchange(ware, count);
    if (!bargain.work)
        TidyUp();
    else
    {
        bargain.work();
        leftOver.clear(); // there may be a new socket
    }
    return true;
}

// The strongest first, as far as stock and purse go.
void Novice::StockUpOn(std::span<const ItemIndex> medicines, int doses)
{
    for (const ItemIndex medicine : medicines)
        doses -= GameParty::GetCountOfItem(medicine);
    for (const ItemIndex medicine : medicines)
        if (const int count =
                std::min({doses, InStock(medicine), GameParty::Gold() / std::max(PriceHere(medicine), 1)});
            count > 0 && Buy(medicine, count))
            doses -= count;
}

bool Novice::TopUp(ItemIndex item, int count)
{
    const int missing = count - GameParty::GetCountOfItem(item);
    return missing <= 0 || Buy(item, missing);
}

// False if the shops or the purse haven't enough.
bool Novice::Buy(ItemIndex item, int count)
{
    if (InStock(item) < count || GameParty::Gold() < count * PriceHere(item))
        return false;
    you.Buy(item, count);
    return true;
}
