#include "tale/Novice.h"

#include "Time.h"
#include "battle/Upkeep.h"
#include "config/names/GameEventType.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "foundation/CommonTools.h"
#include "model/GameActor.h"
#include "state/GameParty.h"
#include "story/Deeds.h"
#include "story/SpecialEvent.h"
#include "tale/BareNames.h"
#include "tale/Foes.h"
#include "tale/Way.h"
#include "tasks/GameTask.h"
#include "world/Land.h"
#include "world/MaskTilemap.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapFixedEvent.h"

#include <limits>
#include <ranges>

using namespace bare;

namespace
{

struct Beaten
{
};

// The chests that he has seen and not yet opened.
std::set<GridPos> Chests()
{
    std::set<GridPos> tiles;
    for (const Land::Fixed& fixed : Land::Get().fixedEvents)
        if (fixed.index < MapFixedEventType::宝箱_结尾 && MaskTilemap::CheckPosExplored(fixed.pos) &&
            GameEventManager::GetFixedEvent(fixed.pos)->isActive())
            tiles.insert(fixed.pos);
    return tiles;
}

} // namespace

int Novice::Level()
{
    return GameParty::GameBattlers().front()->level;
}

// True in the last part of the story, where medicine and talismans count as much as strength.
bool Novice::IsTheEndNear()
{
    return Story::Get(VariableIndex::魔劫降临主线) > 0;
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
    constexpr int moreTries = 2, experienced = 30, untilStrongEnough = 99;
    float first = 0; // defeat by those who hold him up now
    int tries = 0;   // since he last grew stronger
    for (int defeats = 0; !Attempt(deed);)
    {
        constexpr float nearlyBeaten = 0.4f;
        const GameEventType foes = you.battles.back().foes;
        if (defeats++ == 0 || delays.back().foes != foes)
        {
            first = Minutes();
            delays.push_back({foes});
        }
        const bool isNear = you.battles.back().foesLeft < nearlyBeaten;
        // Tries again at once: going back has restored his medicine, and chance may help.
        if (habits.plans && !beatenOnTheWay && isNear && tries++ < moreTries)
        {
            delays.back().minutes = Minutes() - first;
            continue;
        }
        tries = 0;
        const double least = isNear || IsTheEndNear() ? 0 : LeastAgainst(foes);
        isHeldUp = !beatenOnTheWay;
        obstacle = foes;
        // Those who only stood in the way can be gone round, or soon be beaten.
        const double wanted = !habits.plans    ? 1.15 * PartyForce()
                              : beatenOnTheWay ? (defeats == 1 ? 0 : 1.02 * PartyForce())
                                               : std::max(1.04 * PartyForce(), least);
        // Robbers may attack again while he trains, and be beaten then.
        const auto wonSince = [&]
        {
            return std::ranges::find(you.battles | std::views::reverse, foes, &Player::Battle::foes)->won;
        };
        // Later a round brings so little that another try costs less.
        const int mostRounds = !habits.plans ? 4 : Level() < experienced ? untilStrongEnough : 2;
        for (int round = 0; round < mostRounds && PartyForce() < wanted && !wonSince(); round++)
        {
            Train();
            delays.back().minutes = Minutes() - first;
        }
    }
    isHeldUp = false;
    obstacle = none<GameEventType>;
    lastRound = {};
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
               Dares(event.eventType, event.subType, 1.2);
    };
    you.explores = [this]
    {
        Explore();
    };
    you.leads = habits.leads;
    you.treats = [this](const GameActor& fighter, bool hasTime)
    {
        return Treatment(fighter, hasTime);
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

// The share of the party that has from `least` to `most` levels before the next breakthrough.
static double ShareWithRoomFor(int least, int most)
{
    const std::vector<GameActor*> actors = GameParty::GameBattlers();
    const auto has = [=](const GameActor* actor)
    {
        const int room = actor->GetMaxLevel() - actor->level;
        return least <= room && room <= most;
    };
    return static_cast<double>(std::ranges::count_if(actors, has)) / static_cast<double>(actors.size());
}

// Experience beyond the level of the next breakthrough is lost, however great the victory.
bool Novice::HaveRoomToGrow() const
{
    return ShareWithRoomFor(5, 10) >= 0.6;
}

// Common foes bring little experience from level 30 on, and none to fighters who have to break through.
// Things that lie about make him stronger then.
bool Novice::SeeksFoes() const
{
    return !habits.plans || (Level() < 30 && ShareWithRoomFor(1, 10) >= 0.5);
}

// Whoever greets 夏菡柳 in 洛阳 on the way to 霁月谷 is drawn into her quarrel, which brings much experience.
// She has left once he comes back.
bool Novice::IsAQuarrelWaiting()
{
    return Story::Get(VariableIndex::前往霁月谷) == 1 && Story::Get(VariableIndex::夏菡柳事件) == 0;
}

// Trains until the party can gain experience from the quarrel, then goes there.
void Novice::SettleTheQuarrel()
{
    while (std::ranges::count(GameParty::ExploredCity(), 洛阳城) > 0 && IsAQuarrelWaiting())
        if (HaveRoomToGrow())
            Persevere(
                [this]
                {
                    ReturnTo(洛阳城, 0);
                    DoBusiness();
                });
        else
            Train();
}

// Repeats the step until Attempt succeeds. If it began in a city, he goes back there each time. In a dungeon
// it is tried only once: the step is the way out, and after a defeat he is out already.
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
    const int kept = IsTheEndNear() && LacksMedicine() ? 0 : Reserve();
    if (habits.plans && !savesSilver && GameParty::Gold() > fullPurse + kept)
        Attempt(
            [this]
            {
                while (CallOnAFriend())
                    ;
                GoShopping();
            });
    if (habits.plans)
    {
        SettleTheQuarrel();
        WinTheFox();
    }
    Persevere(
        [&]
        {
            if (inPlace)
                ReturnTo(place, region);
            step();
        });
    savesSilver = false;
}

void Novice::ReturnTo(CityIndex place, int region)
{
    if (GameParty::isInWorldScene() || GameParty::CityIndex() != place)
        you.GoTo(place);
    if (region != 0 && GameParty::RegionIndex() == 0)
        you.EnterHall();
}

// Called in a street with shops, to which he comes back. He keeps the silver for the next step.
void Novice::Earn(int silver)
{
    savesSilver = true;
    if (GameParty::Gold() >= silver)
        return;
    const CityIndex place = GameParty::CityIndex();
    const auto persevering = std::exchange(you.perseveres, {});
    while (GameParty::Gold() < silver)
        Train();
    while (!Attempt([&] { ReturnTo(place, 0); }))
        ;
    you.perseveres = persevering;
}

// Notes what the last round has brought. Call it when all its finds are sold, worn or forged.
void Novice::Reckon()
{
    constexpr double past = 0.7;
    if (Yield* pursuit = std::exchange(lastRound.pursuit, nullptr))
    {
        pursuit->force = past * pursuit->force + PartyForce() - lastRound.force;
        pursuit->minutes = past * pursuit->minutes + Minutes() - lastRound.minutes;
    }
}

// He does what has paid better lately, and now and then the other.
bool Novice::PrefersRaids()
{
    constexpr int untilHeWonders = 6;
    if (raids.minutes == 0 || walks.minutes == 0)
        return raids.minutes == 0;
    const bool haveRaidsPaid = raids.force / raids.minutes > walks.force / walks.minutes;
    return haveRaidsPaid != (++rounds % untilHeWonders == 0);
}

void Novice::Train()
{
    constexpr int staminaForAVisit = 20;
    if (habits.plans)
    {
        MakeTheRounds();
        OpenChests();
    }
    const float before = Minutes();
    isTraining = true;
    const auto straying = std::exchange(you.strays, {}); // he looks farther now
    if (habits.plans && !savesSilver)
    {
        Attempt([this] { FetchStones(); });
        Attempt([this] { CallOnAFriend(); });
    }
    if (habits.shops || habits.takesJobs || habits.hires)
        Attempt([this] { GoShopping(); });
    Reckon();
    Hunt();
    you.LeavePlace();
    const auto dungeon = habits.plans           ? RichDungeon()
                         : habits.seeksDungeons ? std::optional(DungeonForNow())
                                                : std::nullopt;
    const bool raidsNow = dungeon && GameParty::GetStamina() >= staminaForAVisit &&
                          (habits.plans ? PrefersRaids() : Level() > lostInADungeonAt);
    lastRound = {raidsNow ? &raids : &walks, PartyForce(), Minutes()};
    if (raidsNow)
        Attempt([&] { Raid(*dungeon); });
    else
    {
        Attempt([this] { GoWhereTheCardSends(); });
        Roam();
    }
    you.strays = straying;
    isTraining = false;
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

// Call it before TidyUp changes `force`, which is noted here as it was in the fight.
void Novice::NoteHurdle(const Player::Battle& battle)
{
    auto hurdle = std::ranges::find(hurdles, battle.foes, &Hurdle::foes);
    if (hurdle == hurdles.end())
    {
        if (isTraining || (battle.won && !IsOfTheStory(battle.foes)))
            return;
        hurdle = hurdles.insert(hurdle, {.foes = battle.foes, .tried = Minutes(), .triedWith = force});
    }
    if (hurdle->won > 0)
        return;
    if (battle.won)
        hurdle->won = Minutes(), hurdle->wonWith = force;
    else
        hurdle->defeats++;
}

void Novice::AfterBattle()
{
    for (; battlesNoted < you.battles.size(); battlesNoted++) // some follow each other at once
        NoteHurdle(you.battles[battlesNoted]);
    TidyUp();
    if (GameParty::InSecretPlace())
        Upkeep::BindUpWounds(habits.plans ? 6 : 0);
    if (you.traces)
        std::printf("          %.1f minutes, %d fighters, level %d, %d star stones, force %.0f, %d silver\n",
                    Minutes(), GameParty::GetEmbattleCount(), Level(), GameParty::StartPoint(), force,
                    GameParty::Gold());
    if (you.battles.back().won || MayBeLost(you.battles.back().foes))
        return;
    beatenOnTheWay = !IsOfTheStory(you.battles.back().foes) && !you.IsAtTheTask();
    if (GameParty::InSecretPlace())
        lostInADungeonAt = Level();
    if (habits.plans || !GameParty::InSecretPlace())
        lostAt[you.battles.back().foes] = Level();
    if (std::exchange(breaksOff, false))
        throw Beaten();
}

// With `chooses` he judges by the foes' strength, and is more careful with those who have beaten him lately.
// Without it he avoids these, unless they are boars, and the possessed.
bool Novice::Dares(GameEventType foes, int subType, double courage) const
{
    const auto defeat = lostAt.find(foes);
    const bool isLesson = defeat != lostAt.end() && Level() <= defeat->second + 1;
    if (habits.chooses)
        return IsBeatable(foes, subType, courage * (isLesson ? force * 2 / 3 : force));
    return !NameOf(foes).ends_with(possessedEnding) && (!isLesson || foes == GameEventType::野猪);
}

// He could fight them all day and learn little.
bool Novice::IsBeneathHim(GameEventType foes, int subType) const
{
    return habits.chooses && Assess(foes, subType).force < 0.25 * force;
}

// By something of the story, or by guards whom he doesn't dare.
bool Novice::IsHeld(GridPos tile) const
{
    const FixedEvent* event = GameEventManager::GetFixedEvent(tile);
    if (!event || !event->isActive())
        return false;
    if (const auto* guard = dynamic_cast<const MapFixedEvent*>(event))
    {
        const auto foes = Parse<GameEventType>(NameOf(guard->eventType));
        return !foes || !Dares(*foes, guard->subType);
    }
    return dynamic_cast<const SpecialEvent*>(event) || !event->isPassable();
}

bool Novice::IsOpen(const PathFindUtil::Route& way) const
{
    return std::none_of(way.begin(), way.end() - 1, [this](GridPos tile) { return IsHeld(tile); });
}

// The most experience to be had from a fight nearby that he dares.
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
    const float start = Minutes();
    while (you.battles.size() < enough && Minutes() < start + minutes)
        Attempt(takeAStep);
    minutesOfRoaming += Minutes() - start;
}

// False if there is nothing that he can reach.
bool Novice::TakeOnWhatLies(int farFromHome, bool onlyTheWorthy)
{
    const double least = onlyTheWorthy ? BestNear() / 2 : 0;
    const bool seeksFoes = SeeksFoes();
    const GridPos home = *CityConfig::GetCityPos(Market());
    const auto tempts = [&](const GameEvent& event)
    {
        using enum GameEvent::Kind;
        const GameEvent::Kind kind = GameEvent::KindOf(event.eventType);
        if (CommonTools::GetDistance(event.pos, home) > farFromHome)
            return false;
        return kind == Find || kind == Chest ||
               (kind == Foes && seeksFoes && Dares(event.eventType, event.subType) &&
                Assess(event.eventType, event.subType).exp >= least &&
                !IsBeneathHim(event.eventType, event.subType));
    };
    you.LeavePlace();
    if (const auto chest = ChestNearby())
        return GoToNearest({*chest});
    std::set<GridPos> tiles = Chests();
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (event->isActive() && event->pos != GameParty::Pos() && tempts(*event))
            tiles.insert(event->pos);
    return GoToNearest(tiles);
}

// False if no open way leads to any of them.
bool Novice::GoToNearest(std::set<GridPos> tiles)
{
    you.LeavePlace();
    for (auto way = WayToNearest(tiles); !way.empty(); way = WayToNearest(tiles))
    {
        if (IsOpen(way))
        {
            you.GoTo(way.back());
            return true;
        }
        tiles.erase(way.back());
    }
    return false;
}

// Finds, easy prey and whatever chest he sees beside his way.
std::optional<GridPos> Novice::WorthAFewSteps()
{
    if (const auto chest = ChestNearby())
        return chest;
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
        if (tempts)
            tiles.insert(event->pos);
    }
    return WithinReach(tiles, 2 * few);
}

// Not far out of his way.
std::optional<GridPos> Novice::ChestNearby()
{
    constexpr int few = 24;
    std::set<GridPos> chests = Chests();
    std::erase_if(chests,
                  [](GridPos chest) { return CommonTools::GetDistance(chest, GameParty::Pos()) > few; });
    return WithinReach(chests, 2 * few);
}

// The nearest of these tiles that he can reach in so many steps. Those that he finds out of reach he leaves
// alone until the next OpenChests.
std::optional<GridPos> Novice::WithinReach(std::set<GridPos> tiles, std::size_t steps)
{
    std::erase_if(tiles, [this](GridPos tile) { return outOfReach.contains(tile); });
    while (!tiles.empty())
    {
        const auto way = WayToNearest(tiles);
        if (way.empty() || way.size() > steps)
            break;
        if (IsOpen(way))
            return way.back();
        outOfReach.insert(way.back());
        tiles.erase(way.back());
    }
    outOfReach.insert(tiles.begin(), tiles.end());
    return std::nullopt;
}

// Opens those whose guards he dares by now, and those that he has passed by.
void Novice::OpenChests()
{
    constexpr std::size_t far = 150;
    outOfReach.clear();
    you.LeavePlace();
    while (const auto chest = WithinReach(Chests(), far))
        if (!Attempt([&] { you.GoTo(*chest); }))
            outOfReach.insert(*chest);
}
