// Plays the whole story as a player who takes nothing that the game doesn't give, and prints the hours that
// each region takes. See docs/balance.md.
//
//     bench_Road 1-8         the whole road, with eight seeds
//     bench_Road 1-8 江南    this region alone, with the parties that came there last time
//     bench_Road 1-8 关外 中原    from the first of these to the end of the second
//
// The computer leads the player's fights. With ROAD_LEADS=1 the player gives the orders, and needs less
// time.

#include "Files.h"
#include "Game.h"
#include "Random.h"
#include "Scenes.h"
#include "Settings.h"
#include "Time.h"
#include "battle/BattleManager.h"
#include "config/names/SceneIndex.h"
#include "foundation/ThreadManager.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "tale/Foes.h"
#include "tale/Haste.h"
#include "tale/MainRoad.h"
#include "tale/Novice.h"
#include "tale/SideRoads.h"

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <ranges>

namespace fs = std::filesystem;

namespace
{

constexpr int atOnce = 4, mostSeeds = 100; // processes, and seeds

struct Region
{
    std::string_view name;
    std::vector<void (*)(Player&)> chapters;
};

const Region regions[] = {
    {"关外", {LeaveTheSect, ChaseTheThieves, CrossTheDesert}},
    {"关中", {JoinTheCult, DriveOutTheRats, BreakTheCult}},
    {"中原",
     {CallOnTheSects, FindTheRebels, HuntTheHiddenDemons, CarryTheLetter, EscortTheArms, BringTheSoldierHome,
      FightInTheTournament}},
    {"江南", {GoSouth, BorrowABoat, WinTheBlade, FollowTheStolenGoods}},
    {"西蜀", {CrossTheMountains, SealTheAbyss}},
    {"魔劫", {WakeTheCrystals, FindTheCauldron, StopTheWar, AvengeTheSect, DefendTheSect, EndIt}},
};

// How the player spends the time. Fights in a dungeon count as `dungeons`, but for those of the story.
enum Pastime
{
    storyFights,
    otherFights,
    walks,
    towns,
    dungeons,
    waiting,
    pastimes
};
constexpr std::array<const char*, pastimes> captions{"story fights", "others",   "walks",
                                                     "towns",        "dungeons", "waiting"};

// The results of one region.
struct Figures
{
    std::array<float, pastimes> spent; // minutes
    std::array<Novice::Hurdle, 40> hurdles;
    float minutes, training; // by the game's clock
    int fights, defeats, level, fighters;
    GameEventType longest, hardest; // of the story's fights
    int rounds;                     // of the longest
    float delay;                    // by the hardest, from the first defeat to the victory
    bool isWhole;                   // else he got stuck on the way, or ran out of time
};

// By seed and region, in memory that all processes share.
Figures (*figures)[std::size(regions)];

// Adds the time of each frame to the pastime that the player is at.
class Watch final : public stage::Component
{
public:
    explicit Watch(const Player& you_) : you(you_) {}

    std::array<float, pastimes> spent{}; // minutes

private:
    Pastime Now() const
    {
        const bool fights = stage::Scenes::Current() == static_cast<int>(SceneIndex::BattleScene);
        if (fights && IsOfTheStory(BattleManager::eventType))
            return storyFights;
        if (GameParty::InSecretPlace())
            return dungeons;
        if (fights)
            return otherFights;
        return you.waits ? waiting : GameParty::isInWorldScene() ? walks : towns;
    }

    void OnFrame() override { spent.at(Now()) += stage::Time::FrameSeconds() / 60; }

    const Player& you;
};

fs::path Kept(int seed, std::string_view region)
{
    return fs::temp_directory_path() / "dengying-road" / std::to_string(seed) / region;
}

class Journey
{
public:
    explicit Journey(int seed_) : seed(seed_) {}

    bool Play(const Region& first, const Region& last)
    try
    {
        stage::Random::Seed(static_cast<std::uint64_t>(seed));
        you.traces = std::getenv("TALE_TRACE") != nullptr;
        if (&first == regions)
            you.BeginRun("普通");
        else
            you.Load();
        for (const Region* region = &first; region <= &last; region++)
        {
            Play(*region);
            if (region + 1 < std::end(regions))
                Keep((region + 1)->name);
        }
        return true;
    }
    catch (const Stuck& stuck)
    {
        std::cerr << "seed " << seed << ", " << you.Whereabouts() << ": " << stuck.what() << std::endl;
        you.driver.TakePicture(Kept(seed, "stuck.png"));
        return false;
    }

private:
    void Play(const Region& region)
    {
        you.BeginChapter(std::string(region.name));
        you.battles.clear();
        watch.spent = {};
        Novice novice(you,
                      {.chooses = true,
                       .hires = true,
                       .shops = true,
                       .takesJobs = true,
                       .plans = true,
                       .leads = std::getenv("ROAD_LEADS") != nullptr},
                      24 * 60);
        Figures& account = figures[seed][&region - regions];
        try
        {
            for (const auto chapter : region.chapters)
                novice.Travel(chapter);
            account.isWhole = true;
        }
        catch (const Stuck&)
        {
            Note(novice, account);
            throw;
        }
        Note(novice, account);
    }

    void Note(const Novice& novice, Figures& region)
    {
        region = {.spent = watch.spent,
                  .hurdles = {},
                  .minutes = novice.Minutes(),
                  .training = novice.minutesOfRoaming,
                  .fights = static_cast<int>(you.battles.size()),
                  .defeats = static_cast<int>(std::ranges::count(you.battles, false, &Player::Battle::won)),
                  .level = GameParty::GameBattlers().front()->level,
                  .fighters = GameParty::GetEmbattleCount(),
                  .isWhole = region.isWhole};
        for (const Player::Battle& battle : you.battles)
            if (battle.won && battle.rounds > region.rounds && IsOfTheStory(battle.foes))
                region.rounds = battle.rounds, region.longest = battle.foes;
        for (const Novice::Delay& delay : novice.delays)
            if (delay.minutes > region.delay)
                region.delay = delay.minutes, region.hardest = delay.foes;
        std::ranges::copy(novice.hurdles | std::views::take(region.hurdles.size()), region.hurdles.begin());
    }

    void Keep(std::string_view region)
    {
        you.Save();
        ThreadManager::Wait();
        fs::remove_all(Kept(seed, region));
        fs::copy(stage::Files::DataFolder(), Kept(seed, region), fs::copy_options::recursive);
    }

    const int seed;
    stage::Driver driver{{960, 540}};
    Player you{driver};
    Watch& watch = stage::Scenes::Lasting().Add<Watch>(you);
};

void Print(const char* who, const Figures& region)
{
    std::printf("%5s %5.1f h %5d %4.0f %% %5d   level %2d, %d fight   %2d rounds %-20s %4.1f h %s%s\n", who,
                region.minutes / 60, region.fights, 100 * region.training / region.minutes, region.defeats,
                region.level, region.fighters, region.rounds, std::string(NameOf(region.longest)).c_str(),
                region.delay / 60, std::string(NameOf(region.hardest)).c_str(),
                region.isWhole ? "" : ", not to its end");
}

void PrintPastimes(const Figures& region)
{
    std::printf("     ");
    for (std::size_t what = 0; what < pastimes; what++)
        std::printf("  %s %.0f %%", captions.at(what), 100 * region.spent.at(what) / region.minutes);
    std::puts("");
}

// Hours and force, in thousands, at the first try and at the victory.
void PrintHurdles(const Figures& region)
{
    for (const Novice::Hurdle& hurdle : region.hurdles)
    {
        if (hurdle.tried == 0)
            break;
        std::printf("        %-24s %5.1f h with %4.0f", std::string(NameOf(hurdle.foes)).c_str(),
                    hurdle.tried / 60, hurdle.triedWith / 1000);
        if (hurdle.defeats > 0 && hurdle.won > 0)
            std::printf(", won at %.1f h with %.0f, defeats: %d", hurdle.won / 60, hurdle.wonWith / 1000,
                        hurdle.defeats);
        std::puts(hurdle.won > 0 ? "" : ", not won");
    }
}

void Report(const Region& region, int from, int to)
{
    if (std::ranges::all_of(figures + from, figures + to + 1,
                            [&](const auto& seed) { return seed[&region - regions].fights == 0; }))
        return;
    std::printf("\n%s\n", std::string(region.name).c_str());
    Figures mean{};
    int arrived = 0;
    for (int seed = from; seed <= to; seed++)
    {
        const Figures& one = figures[seed][&region - regions];
        if (one.fights == 0)
            continue;
        Print(std::to_string(seed).c_str(), one);
        PrintPastimes(one);
        PrintHurdles(one);
        if (!one.isWhole)
            continue;
        arrived++;
        mean.minutes += one.minutes;
        mean.training += one.training;
    }
    if (arrived > 0)
        std::printf("   of %d: %.1f h, %.0f %% of it training\n", arrived,
                    mean.minutes / 60 / static_cast<float>(arrived), 100 * mean.training / mean.minutes);
}

// One seed, in a process and a data folder of its own.
int Travel(int seed, const Region& first, const Region& last)
{
    const fs::path folder = Kept(seed, "now");
    fs::remove_all(folder);
    fs::create_directories(folder);
    if (&first != regions)
        fs::copy(Kept(seed, first.name), folder, fs::copy_options::recursive);
    stage::Files::SetDataFolder(folder);
    stage::Settings::Reload();
    SpendMemoryToSaveTime();
    Game::Start();
    Journey journey(seed);
    const bool arrived = journey.Play(first, last);
    ThreadManager::Wait();
    fs::remove_all(folder);
    return !arrived;
}

} // namespace

int main(int count, char** arguments)
{
    int from = 1, to = 8;
    if (count > 1 && std::sscanf(arguments[1], "%d-%d", &from, &to) == 1)
        to = from;
    const Region* first = count > 2 ? std::ranges::find(regions, arguments[2], &Region::name) : regions;
    const Region* last = count > 3   ? std::ranges::find(regions, arguments[3], &Region::name)
                         : count > 2 ? first
                                     : std::end(regions) - 1;
    if (from < 0 || to >= mostSeeds || first == std::end(regions) || last == std::end(regions))
        return std::puts("which seeds, and which region?"), 2;

    void* shared = mmap(nullptr, sizeof(*figures) * mostSeeds, PROT_READ | PROT_WRITE,
                        MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    figures = static_cast<decltype(figures)>(shared);
    int underWay = 0;
    for (int seed = from; seed <= to; seed++)
    {
        if (underWay++ >= atOnce)
            wait(nullptr);
        if (fork() == 0)
            _exit(Travel(seed, *first, *last));
    }
    while (wait(nullptr) > 0)
        ;
    for (const Region& region : regions)
        Report(region, from, to);
}
