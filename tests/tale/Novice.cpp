#include "tale/Novice.h"

#include "Time.h"
#include "battle/BattleManager.h"
#include "battle/Upkeep.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/StateIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "content/EnemyGroup.h"
#include "dungeon/SecretPlaceData.h"
#include "dungeon/SecretPlaceLot.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "state/progress/LineUp.h"
#include "story/Deeds.h"
#include "story/SpecialEvent.h"
#include "tale/BareNames.h"
#include "tale/Way.h"
#include "tasks/GameTask.h"
#include "world/Land.h"
#include "world/events/GameEventManager.h"

#include <cmath>
#include <limits>
#include <span>

using namespace bare;

namespace
{

struct Beaten
{
};

// The story goes on, however these end.
bool IsBorne(GameEventType foes)
{
    using enum GameEventType;
    return std::ranges::count(std::array{恶霸, 抚远镇炎舞, 申屠狂, 申屠狂魔化, 太玄门呼延昭, 古魔降临,
                                         江南古魔炎, 九黎城护卫},
                              foes) > 0;
}

int Level()
{
    return GameParty::GameBattlers().front()->level;
}

// What a victory over them is worth to each fighter, and how strong they are, as their panels tell.
struct Prey
{
    double exp = 0, force = 0;
};

Prey Assess(GameEventType foes, int subType)
{
    static std::map<std::pair<GameEventType, int>, Prey> known;
    Prey& prey = known[{foes, subType}];
    if (prey.force == 0)
        for (const auto& foe : EnemyGroup::GetEnemyGroup(foes, subType).GetEnemyList())
        {
            prey.exp += foe->enemyData().exp;
            prey.force += std::sqrt(Upkeep::Force(*foe));
        }
    return prey;
}

// With less than this, medicine and boons don't help either. The farther the road, the more counts that no
// panel tells.
double LeastAgainst(GameEventType foes)
{
    const double force = Assess(foes, 0).force;
    return force / (2.8 * std::max(1., std::pow(force / 800000, 0.35)));
}

double PartyForce()
{
    double sum = 0;
    for (const GameActor* actor : GameParty::GetEmbattleActorList())
        sum += actor ? std::sqrt(Upkeep::Force(*actor)) : 0;
    return sum;
}

// On a free place. If there is none, the healer takes that of 杨成.
void Field(const GameCharacter& member)
{
    const std::vector<CharacterIndex> places = GameParty::EmbattleIndexList();
    const bool isFull = GameParty::GetEmbattleCount() == GameParty::GetMaxEmbattleCount();
    if (std::ranges::count(places, member.index) > 0 || (isFull && member.index != 顾梦瑶))
        return;
    if (const auto place = std::ranges::find(places, isFull ? 杨成 : CharacterIndex::Null);
        place != places.end())
        LineUp::Place(member, static_cast<std::size_t>(place - places.begin()));
}

// By something of the story, or by the guard of a chest.
bool IsHeld(GridPos tile)
{
    const FixedEvent* event = GameEventManager::GetFixedEvent(tile);
    return event && event->isActive() && (dynamic_cast<const SpecialEvent*>(event) || !event->isPassable());
}

std::set<GridPos> Chests()
{
    std::set<GridPos> tiles;
    for (const Land::Fixed& fixed : Land::Get().fixedEvents)
        if (fixed.index < MapFixedEventType::宝箱_结尾 &&
            GameEventManager::GetFixedEvent(fixed.pos)->isActive())
            tiles.insert(fixed.pos);
    return tiles;
}

SecretPlaceIndex DungeonForNow()
{
    if (Level() < 4 || Story::Get(VariableIndex::牛半山打劫) == 0)
        return 关外_野猪洞;
    if (Level() >= 8 && Story::Get(VariableIndex::救洛羽) > 1)
        return 关外_蝎子洞;
    return Level() < 7 ? 关外_山寨 : 关外_狼穴;
}

} // namespace

bool IsOfTheStory(GameEventType foes)
{
    const std::string name(NameOf(foes));
    return !name.ends_with(possessedEnding) && !Parse<GameEventType>(name + std::string(possessedEnding));
}

Novice::Novice(Player& you_, Habits habits_, float mostMinutes_)
    : you(you_), habits(habits_), mostMinutes(mostMinutes_), began(stage::Time::Now())
{
    you.regroups = [this]
    {
        AfterBattle();
    };
}

float Novice::Minutes() const
{
    return static_cast<float>(stage::Time::Now() - began) / 60;
}

void Novice::Persevere(void (*stretch)(Player&))
{
    Persevere([&] { stretch(you); });
}

void Novice::Persevere(const std::function<void()>& deed)
{
    constexpr int mostRounds = 4;
    float first = 0;
    for (int defeats = 0; !Attempt(deed);)
    {
        if (defeats++ == 0)
        {
            first = Minutes();
            delays.push_back({});
        }
        const GameEventType foes = you.battles.back().foes;
        // Those who roam the land can be gone round, or soon be beaten.
        const double wanted = !habits.plans    ? 1.15 * PartyForce()
                              : beatenOnTheWay ? 1.02 * PartyForce()
                                               : std::max(1.08 * PartyForce(), LeastAgainst(foes));
        for (int round = 0; (habits.plans || round < mostRounds) && PartyForce() < wanted; round++)
        {
            Train();
            delays.back() = {foes, Minutes() - first, defeats};
        }
    }
}

void Novice::Travel(void (*stretch)(Player&))
{
    you.expectsQuestions = false; // at a second try not all are asked again
    you.earns = [this](int silver)
    {
        Earn(silver);
    };
    you.trains = [this]
    {
        Train();
    };
    you.dares = [this](const GameEvent& event)
    {
        return GameEvent::KindOf(event.eventType) != GameEvent::Kind::Foes ||
               Dares(event.eventType, event.subType);
    };
    you.explores = [this]
    {
        Explore();
    };
    you.treats = [this](const GameActor& fighter)
    {
        return MedicineFor(fighter);
    };
    you.strays = [this]
    {
        return WorthAFewSteps();
    };
    you.perseveres = [this](const std::function<void()>& step)
    {
        SeeThrough(step);
        if (!GameParty::isInWorldScene() && !GameParty::InSecretPlace() && GameParty::RegionIndex() == 0)
            Attempt([this] { DoBusiness(); });
    };
    stretch(you);
    you.perseveres = {};
    you.explores = {};
    you.strays = {};
    you.treats = {};
}

// From where it began. What begins in a dungeon is the way out, and a defeat shortens that.
void Novice::SeeThrough(const std::function<void()>& step)
{
    if (GameParty::InSecretPlace())
    {
        Attempt(step);
        return;
    }
    const bool inPlace = !GameParty::isInWorldScene();
    const CityIndex place = GameParty::CityIndex();
    const int region = GameParty::RegionIndex();
    constexpr int fullPurse = 3000;
    if (habits.plans && GameParty::Gold() > fullPurse)
        Attempt([this] { GoShopping(); });
    Persevere(
        [&]
        {
            if (inPlace)
                ReturnTo(place, region);
            step();
        });
}

void Novice::ReturnTo(CityIndex place, int region)
{
    if (GameParty::isInWorldScene() || GameParty::CityIndex() != place)
        you.GoTo(place);
    if (region != 0 && GameParty::RegionIndex() == 0)
        you.EnterHall();
}

// In a street with shops, and he comes back to it.
void Novice::Earn(int silver)
{
    if (GameParty::Gold() >= silver)
        return;
    const CityIndex place = GameParty::CityIndex();
    const auto persevering = std::exchange(you.perseveres, {});
    saves = true;
    while (GameParty::Gold() < silver)
        Train();
    while (!Attempt([&] { ReturnTo(place, 0); }))
        ;
    saves = false;
    you.perseveres = persevering;
}

void Novice::Train()
{
    constexpr int staminaForAVisit = 20;
    const float before = Minutes();
    const auto straying = std::exchange(you.strays, {}); // he looks farther now
    if (habits.plans && !saves)
    {
        Attempt([this] { FetchStones(); });
        Attempt([this] { CallOnAFriend(); });
    }
    if (habits.shops || habits.takesJobs || habits.hires)
        Attempt([this] { GoShopping(); });
    Hunt();
    you.LeavePlace();
    const auto dungeon = habits.plans   ? RichDungeon()
                         : habits.raids ? std::optional(DungeonForNow())
                                        : std::nullopt;
    if (dungeon && GameParty::GetStamina() >= staminaForAVisit && Level() > lostInADungeonAt)
        Attempt([&] { Raid(*dungeon); });
    else
        Roam();
    you.strays = straying;
    minutesOfTraining += Minutes() - before;
}

bool Novice::Attempt(const std::function<void()>& deed)
{
    if (Minutes() > mostMinutes)
        throw Stuck("it takes too long");
    breaksOff = true;
    try
    {
        deed();
    }
    catch (Beaten)
    {
        you.BeginChapter("after a defeat");
    }
    const bool unbeaten = std::exchange(breaksOff, false);
    if (GameParty::InSecretPlace())
    {
        you.hand.Click("退出副本");
        you.PlayOn({"确定"});
    }
    return unbeaten;
}

void Novice::AfterBattle()
{
    TidyUp();
    if (GameParty::InSecretPlace())
        Upkeep::BindUpWounds();
    if (you.traces)
        std::printf("          %.1f minutes, %d fighters, level %d, %d star stones, force %.0f, %d silver\n",
                    Minutes(), GameParty::GetEmbattleCount(), Level(), GameParty::StartPoint(), force,
                    GameParty::Gold());
    if (you.battles.back().won || IsBorne(you.battles.back().foes))
        return;
    beatenOnTheWay = !GameParty::InSecretPlace() && !IsOfTheStory(you.battles.back().foes);
    (GameParty::InSecretPlace() ? lostInADungeonAt : lostAt[you.battles.back().foes]) = Level();
    if (std::exchange(breaksOff, false))
        throw Beaten();
}

// It costs too much for any but the hardest fights, and does them good only so many times.
GameItemPtr Novice::MedicineFor(const GameActor& fighter) const
{
    const bool isHurt = fighter.GetHpRate() < 0.5f && fighter.GetStateCount(StateIndex::耐药性) < 8;
    if (Assess(BattleManager::eventType, 0).force < 1.25 * force || (!isHurt && fighter.GetMpRate() >= 0.1f))
        return nullptr;
    const auto isAtHand = [](ItemIndex medicine)
    {
        return GameParty::GetCountOfItem(medicine) > 0;
    };
    const std::span<const ItemIndex> medicines =
        isHurt ? std::span<const ItemIndex>(Upkeep::cures) : Upkeep::tonics;
    const auto best = std::ranges::find_if(medicines, isAtHand);
    return best == medicines.end() ? nullptr : MakeItem(*best);
}

// Not the possessed, nor those who have beaten the party lately. Who chooses also looks at their strength.
bool Novice::Dares(GameEventType foes, int subType) const
{
    const auto defeat = lostAt.find(foes);
    const bool isLesson = defeat != lostAt.end() && Level() <= defeat->second + 1;
    if (habits.chooses)
        return Assess(foes, subType).force < (isLesson ? 0.8 : 1.2) * force;
    return !NameOf(foes).ends_with("_魔") && (!isLesson || foes == GameEventType::野猪);
}

// He could fight them all day and learn nothing.
bool Novice::IsBeneathHim(GameEventType foes, int subType) const
{
    return habits.chooses && Assess(foes, subType).force < 0.25 * force;
}

// The most that foes whom he dares would bring him for a short walk.
double Novice::BestNear() const
{
    constexpr int shortWalk = 40;
    double best = 0;
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (GameEvent::KindOf(event->eventType) == GameEvent::Kind::Foes && event->isActive() &&
            CommonTools::GetDistance(event->pos, GameParty::Pos()) < shortWalk &&
            Dares(event->eventType, event->subType))
            best = std::max(best, Assess(event->eventType, event->subType).exp);
    return best;
}

// Who means to hire keeps his first stones for two more places on the field.
void Novice::LightStars() const
{
    using enum StarDiskIndex;
    const int company = static_cast<int>(GameParty::GameCharacters().size());
    const int fighters = std::clamp(company, habits.hires ? 5 : 3, 9);
    if (habits.plans)
        Upkeep::LightStars(std::min(fighters, 5), {杀敌经验Ⅰ});
    if (habits.chooses)
        Upkeep::LightStars(fighters, {攻击Ⅰ, 生命Ⅰ});
    Upkeep::LightStars(fighters);
}

void Novice::TidyUp()
{
    LightStars();
    Upkeep::EatPills();
    Upkeep::EatFood();
    for (GameCharacter* member : GameParty::GameCharacters())
    {
        GameActor& actor = *member->actor();
        Field(*member);
        Upkeep::WearTheBetterPieces(actor);
        Upkeep::OpenASocket(actor);
        Upkeep::SetTheBetterStones(actor);
        if (habits.plans)
            Upkeep::SetStonesAlike(actor);
        if (habits.shops)
            Upkeep::Bind(actor);
        Upkeep::EatPellets(*member);
        Upkeep::ReadBooks(actor);
    }
    if (habits.shops)
        Upkeep::Strengthen();
    force = PartyForce();
}

// On the map

void Novice::Hunt()
{
    for (const GameTaskPtr& bounty : GameParty::GetRewardTasks())
        if (bounty->gameEvent && !Attempt([&] { GoToNearest({bounty->gameEvent->pos}); }))
            GameParty::GiveUpRandomTask(bounty);
}

void Novice::HuntScorpions()
{
    constexpr int needed = 10;
    const auto isPrey = [](const GameEvent& event)
    {
        return event.eventType == GameEventType::蝎子 || event.eventType == GameEventType::蝎子精英;
    };
    const auto stalk = [&]
    {
        if (!you.GoToNearest(isPrey))
            you.PassDays(1);
    };
    while (std::min(GameParty::GetCountOfItem(蝎毒), GameParty::GetCountOfItem(蝎尾)) < needed)
        if (!Attempt(stalk))
            Train();
}

void Novice::Roam()
{
    constexpr int nearHome = 70, anywhere = std::numeric_limits<int>::max();
    const auto takeAStep = [this]
    {
        const bool staysNear =
            habits.chooses && (TakeOnWhatLies(nearHome, true) || TakeOnWhatLies(nearHome, false));
        if (!staysNear && !TakeOnWhatLies(anywhere, false))
            you.PassDays(1);
    };
    constexpr int battles = 8, minutes = 6;
    const std::size_t enough = you.battles.size() + battles;
    for (const float until = Minutes() + minutes; you.battles.size() < enough && Minutes() < until;)
        Attempt(takeAStep);
}

// False if there is nothing.
bool Novice::TakeOnWhatLies(int farFromHome, bool onlyTheWorthy)
{
    const double least = onlyTheWorthy ? BestNear() / 2 : 0;
    const GridPos home = *CityConfig::GetCityPos(Market());
    const auto tempts = [&](const GameEvent& event)
    {
        using enum GameEvent::Kind;
        const GameEvent::Kind kind = GameEvent::KindOf(event.eventType);
        if (CommonTools::GetDistance(event.pos, home) > farFromHome)
            return false;
        return kind == Find || kind == Chest ||
               (kind == Foes && Dares(event.eventType, event.subType) &&
                Assess(event.eventType, event.subType).exp >= least &&
                !IsBeneathHim(event.eventType, event.subType));
    };
    you.LeavePlace();
    std::set<GridPos> tiles = Chests();
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (event->isActive() && event->pos != GameParty::Pos() && tempts(*event))
            tiles.insert(event->pos);
    return GoToNearest(tiles);
}

// False if all of them lie behind a tile that is held.
bool Novice::GoToNearest(std::set<GridPos> tiles)
{
    you.LeavePlace();
    for (auto way = WayToNearest(tiles); !way.empty(); way = WayToNearest(tiles))
    {
        if (std::none_of(way.begin(), way.end() - 1, IsHeld))
        {
            you.GoTo(way.back());
            return true;
        }
        tiles.erase(way.back());
    }
    return false;
}

// Finds, chests and easy prey beside his way.
std::optional<GridPos> Novice::WorthAFewSteps()
{
    constexpr int few = 3;
    std::optional<double> least;
    std::set<GridPos> tiles;
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
    {
        using enum GameEvent::Kind;
        const int distance = CommonTools::GetDistance(event->pos, GameParty::Pos());
        if (!event->isActive() || distance == 0 || distance > few)
            continue;
        const GameEvent::Kind kind = GameEvent::KindOf(event->eventType);
        const bool tempts = kind == Find || kind == Chest ||
                            (kind == Foes && Dares(event->eventType, event->subType) &&
                             Assess(event->eventType, event->subType).exp >=
                                 (least ? *least : least.emplace(BestNear() / 2)));
        if (tempts && !outOfReach.contains(event->pos))
            tiles.insert(event->pos);
    }
    if (tiles.empty())
        return std::nullopt;
    const auto way = WayToNearest(tiles);
    if (!way.empty() && way.size() <= 2 * few && std::none_of(way.begin(), way.end() - 1, IsHeld))
        return way.back();
    outOfReach.insert(tiles.begin(), tiles.end());
    return std::nullopt;
}

// In a dungeon

// The nearest of those that are open to all, if he dares. From 江南 on the best pieces lie in them.
std::optional<SecretPlaceIndex> Novice::RichDungeon()
{
    const int level = CityConfig::GetCityLevel(Market());
    std::map<std::size_t, SecretPlaceIndex> byWay;
    for (const SecretPlaceIndex dungeon :
         {江南_帮派据点, 江南_树林, 江南_海湾漩涡, 西蜀_山洞, 西蜀_上古遗迹, 北荒_树林})
        if (const SecretPlace place(dungeon);
            place.level == level && Assess(place.DrawFoes(EnemyGrade::Minion), 0).force < PartyForce())
            if (const auto way = WayToNearest({*Land::Get().PosOf(dungeon)}); !way.empty())
                byWay[way.size()] = dungeon;
    return byWay.empty() ? std::nullopt : std::optional(byWay.begin()->second);
}

void Novice::Raid(SecretPlaceIndex dungeon)
{
    you.LeavePlace();
    you.Enter(dungeon);
    Explore();
    const auto task = Explorer::Find(SecretPlaceLotType::任务);
    if (habits.raids && task && !Explorer::Lot(*task).Explored())
        you.PlayTaskLot();
    you.ExploreToEnd();
}

// Whatever helps or pays. Boons last until he leaves, and wounds too.
void Novice::Explore()
{
    constexpr float tired = 0.5f, rested = 0.9f;
    for (const float least : {tired, rested})
        while (const auto lot = NextLot(std::min(Upkeep::LifeLeft(), Upkeep::ManaLeft()) < least))
        {
            const bool rests = habits.plans && Explorer::Lot(*lot).LotType() == SecretPlaceLotType::恢复;
            you.StepOn(*lot, !rests                                    ? Player::Answers{}
                             : Upkeep::ManaLeft() < Upkeep::LifeLeft() ? Player::Answers{"100%灵力"}
                                                                       : Player::Answers{"100%生命"});
        }
}

// Any, as far as life and stamina go.
std::optional<GridPos> Novice::NextLot(bool isTired) const
{
    const auto tempts = [&](const SecretPlaceLot& lot)
    {
        constexpr int staminaForTheWayOut = 7;
        if (habits.plans && lot.LotType() == SecretPlaceLotType::恢复)
            return isTired;
        if (!lot.FoesGrade())
            return GameParty::GetStamina() > staminaForTheWayOut;
        if (habits.plans)
            return !isTired && Dares(lot);
        if (lot.FoesGrade() != EnemyGrade::BOSS)
            return Upkeep::LifeLeft() > 0.6f;
        return Upkeep::LifeLeft() > 0.85f && GameParty::GetEmbattleCount() >= 4 &&
               Level() > lostInADungeonAt + 1;
    };
    for (const auto& [pos, record] : GameParty::GetSecretPlaceInfo()->lotDatas)
        if (const SecretPlaceLot lot = Explorer::Lot(pos);
            lot.Revealed() && !lot.Explored() && !Explorer::Bars(lot) && tempts(lot))
            return pos;
    return std::nullopt;
}

// Wounds are taken along, and so is the strength that was lost with them.
bool Novice::Dares(const SecretPlaceLot& lot) const
{
    return Assess(lot.place.DrawFoes(lot.FoesGrade().value()), 0).force <
           1.1 * force * std::sqrt(Upkeep::LifeLeft());
}
