#include "tale/Novice.h"

#include "Time.h"
#include "battle/Upkeep.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/SecretPlaceLotType.h"
#include "config/names/StarDiskIndex.h"
#include "config/names/VariableIndex.h"
#include "state/progress/LineUp.h"
#include "story/SpecialEvent.h"
#include "tale/BareNames.h"
#include "tale/Way.h"
#include "tasks/GameTask.h"
#include "world/Land.h"

#include <cmath>

using namespace bare;

namespace
{

struct Beaten
{
};

int Level()
{
    return GameParty::GameBattlers().front()->level;
}

double PartyMight()
{
    double sum = 0;
    for (const GameActor* actor : GameParty::GetEmbattleActorList())
        sum += actor ? std::sqrt(Upkeep::Might(*actor)) : 0;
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

std::set<GridPos> ChestsOfTheRegion()
{
    std::set<GridPos> tiles;
    for (const Land::Fixed& fixed : Land::Get().fixedEvents)
        if (fixed.index < MapFixedEventType::关外宝箱结尾 &&
            GameEventManager::GetFixedEvent(fixed.pos)->isActive())
            tiles.insert(fixed.pos);
    return tiles;
}

bool IsBeneathHim(GameEventType foes)
{
    return Level() >= 6 && (foes == GameEventType::野猪 || foes == GameEventType::强盗);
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
    constexpr int mostRounds = 4;
    while (!Attempt([&] { stretch(you); }))
    {
        const double wanted = 1.15 * PartyMight();
        for (int round = 0; round < mostRounds && PartyMight() < wanted; round++)
            Train();
    }
}

void Novice::Train()
{
    constexpr int staminaForAVisit = 20;
    const float before = Minutes();
    if (habits.shops || habits.takesJobs || SavesForPresents())
        Attempt([this] { GoShopping(); });
    Hunt();
    if (habits.raids && GameParty::GetStamina() >= staminaForAVisit && Level() > lostInADungeonAt)
        Attempt([this] { Raid(); });
    else
        Roam();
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
    if (you.traces)
        std::printf("          %.1f minutes, %d fighters, level %d, %d star stones\n", Minutes(),
                    GameParty::GetEmbattleCount(), Level(), GameParty::StartPoint());
    if (you.battles.back().won)
        return;
    (GameParty::InSecretPlace() ? lostInADungeonAt : lostAt[you.battles.back().foes]) = Level();
    if (std::exchange(breaksOff, false))
        throw Beaten();
}

// Not the possessed, nor those who have beaten the party lately.
bool Novice::Dares(GameEventType foes) const
{
    const auto defeat = lostAt.find(foes);
    const bool isLesson = defeat != lostAt.end() && Level() <= defeat->second + 1;
    return !NameOf(foes).ends_with("_魔") && (!isLesson || foes == GameEventType::野猪);
}

// Who means to hire keeps his first stones for two more places on the field.
void Novice::LightStars() const
{
    using enum StarDiskIndex;
    const int fighters = habits.hires ? 5 : 3;
    if (habits.chooses)
        Upkeep::LightStars(fighters, {攻击Ⅰ, 生命Ⅰ});
    else
        Upkeep::LightStars(fighters);
}

void Novice::TidyUp() const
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
        if (habits.shops)
            Upkeep::Bind(actor);
        Upkeep::EatPellets(*member);
        Upkeep::ReadBooks(actor);
    }
    if (habits.shops)
        Upkeep::Strengthen();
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
    const auto takeAStep = [this]
    {
        if (!(habits.chooses && TakeOnWhatLiesNear(true)) && !TakeOnWhatLiesNear(false))
            you.PassDays(1);
    };
    constexpr int battles = 8, minutes = 6;
    const std::size_t enough = you.battles.size() + battles;
    for (const float until = Minutes() + minutes; you.battles.size() < enough && Minutes() < until;)
        Attempt(takeAStep);
}

// False if there is nothing.
bool Novice::TakeOnWhatLiesNear(bool onlyTheWorthy)
{
    const auto tempts = [&](GameEventType type)
    {
        using enum GameEvent::Kind;
        const GameEvent::Kind kind = GameEvent::KindOf(type);
        return kind == Find || kind == Chest ||
               (kind == Foes && Dares(type) && !(onlyTheWorthy && IsBeneathHim(type)));
    };
    you.LeavePlace();
    std::set<GridPos> tiles = ChestsOfTheRegion();
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        if (event->isActive() && event->pos != GameParty::Pos() && tempts(event->eventType))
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

// In a dungeon

void Novice::Raid()
{
    you.Enter(DungeonForNow());
    while (const auto lot = NextLot())
    {
        you.StepOn(*lot);
        Upkeep::BindUpWounds();
    }
    if (const auto task = Explorer::Find(SecretPlaceLotType::任务); task && !Explorer::Lot(*task).Explored())
        you.PlayTaskLot();
    you.ExploreToEnd();
}

// Any, as far as life and stamina go.
std::optional<GridPos> Novice::NextLot() const
{
    const auto tempts = [this](const SecretPlaceLot& lot)
    {
        constexpr int staminaForTheWayOut = 7;
        if (!lot.FoesGrade())
            return GameParty::GetStamina() > staminaForTheWayOut;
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
