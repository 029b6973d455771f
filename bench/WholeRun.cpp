// What the game costs at the end of the whole tale, beside what it may cost. See docs/tale.md.

#include "Files.h"
#include "Game.h"
#include "Keys.h"
#include "Scenes.h"
#include "Stage.h"
#include "Time.h"
#include "Window.h"
#include "config/SystemConfig.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "foundation/ThreadManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "state/PartyBag.h"
#include "state/PartyCheckpoints.h"
#include "state/PartyPlace.h"
#include "tale/Chapters.h"
#include "tale/Player.h"
#include "tale/Shopping.h"
#include "world/Land.h"
#include "world/MaskTilemap.h"
#include "world/events/GameEvent.h"
#include "world/screens/ActorController.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <thread>

using namespace stage;
namespace fs = std::filesystem;

namespace
{

// Figures

bool allKept = true;

// A figure without a budget is only printed.
void Print(const char* what, double figure, const char* unit, std::optional<double> budget = {})
{
    std::printf("%-64s %6.1f %s", what, figure, unit);
    if (budget)
        std::printf("   %s %.0f", figure <= *budget ? "within" : "MISSES", *budget);
    std::cout << std::endl;
    allKept &= !budget || figure <= *budget;
}

double Milliseconds(clockid_t clock = CLOCK_MONOTONIC)
{
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The processor's milliseconds in all threads of a process; 0 is this one.
double Worked(pid_t process = 0)
{
    clockid_t clock{};
    clock_getcpuclockid(process, &clock);
    return Milliseconds(clock);
}

void PrintTime(const char* what, double wall, double worked, double budget)
{
    Print(what, wall, "ms", budget);
    Print("    of the processor, in all threads", worked, "ms");
}

// "VmRSS:" is all that is resident, libraries and fonts too; "VmHWM:" is the most that has been.
double Megabytes(std::string_view field)
{
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == field)
            status >> kilobytes;
    return kilobytes / 1024;
}

void ForgetThePeak()
{
    std::ofstream("/proc/self/clear_refs") << 5;
}

// The game

// Hours of play pass in a minute here, so only one picture is painted for each second of play.
class Onlooker : public Component
{
    void OnLateFrame() override
    {
        if (Time::Now() < next)
            return;
        next = Time::Now() + 1;
        Stage::Paint(Window::Begin());
        Window::Show();
    }

    double next = 0;
};

// The title, in a window and with sound as a player has them.
struct AtTheTitle
{
    AtTheTitle()
    {
        if (!Stage::Open({.title = "灯影江湖"}) || Window::Size() != Vec2{1280, 720})
            throw Stuck("there is no window of 1280 x 720");
        Game::Start();
        onlooker.Add<Onlooker>();
        driver.Wait(2);
    }
    ~AtTheTitle() { ThreadManager::Wait(); }

    Driver driver;
    Object& onlooker = Scenes::Lasting().AddChild("onlooker");
};

void ExploreEverything()
{
    const Land& land = Land::Get();
    for (int x = 0; x < land.width; ++x)
        for (int y = 0; y < land.height; ++y)
            MaskTilemap::SetPosExplored(land.least + GridPos{x, y});
}

void FillTheBag()
{
    constexpr std::size_t full = 6000;
    while (GameParty::ItemList().size() < full)
        for (const ItemIndex kind : Members<ItemIndex>())
            if (kind != ItemIndex::Item_null && GameParty::ItemList().size() < full)
                GameParty::ItemList().push_back(MakeItem(kind));
}

void LookAt(Player& you, ShortcutType screen)
{
    you.driver.Press(ShortcutKeyManager::GetShortcutKeys(screen));
    you.driver.Wait(2);
    you.driver.Press(keyEscape);
    you.PlayOn();
}

bool AreFoes(const GameEvent& event)
{
    return GameEvent::KindOf(event.eventType) == GameEvent::Kind::Foes && !event.gameTask;
}

// From town to town all over the land, with a look at bag and map and a battle before each gate.
void RoamForAnHour(Player& you)
{
    const auto places = GameParty::ExploredCity();
    const double until = Time::Now() + 3600;
    while (Time::Now() < until)
        for (const CityIndex place : places)
        {
            Visit(you, place);
            LookAt(you, ShortcutType::Backpack);
            you.LeavePlace();
            LookAt(you, ShortcutType::Map);
            you.GoToNearest(AreFoes);
        }
}

// Scenes differ by many megabytes, so the memory is always read in the same street, after the same deeds.
double OneReadingAtHome(Player& you)
{
    Visit(you, CityIndex::洛阳城);
    you.LeavePlace();
    LookAt(you, ShortcutType::Map);
    Visit(you, CityIndex::永安城);
    LookAt(you, ShortcutType::Backpack);
    GameParty::TemporarySave();
    you.Save();
    ThreadManager::Wait();
    you.driver.Wait(10);
    return Megabytes("VmRSS:");
}

// The mean of several readings, since one differs from the next by several megabytes.
double MegabytesAtHome(Player& you)
{
    constexpr int readings = 5;
    double sum = 0;
    for (int i = 0; i < readings; ++i)
        sum += OneReadingAtHome(you);
    return sum / readings;
}

void MeasureMemory(Player& you)
{
    // Caches drop what they hold in batches, so two readings may differ by `ebbAndFlow`.
    constexpr double most = 150, ebbAndFlow = 8;
    const double before = MegabytesAtHome(you);
    Print("memory at the end of the tale, all explored and the bag full", before, "MB", most);
    ForgetThePeak();
    const std::size_t fought = you.battles.size();
    RoamForAnHour(you);
    Print("memory after another hour", MegabytesAtHome(you), "MB", std::min(most, before + ebbAndFlow));
    Print("    the most at any moment of it", Megabytes("VmHWM:"), "MB");
    Print("    which held", static_cast<double>(you.battles.size() - fought), "battles");
}

void TimeTheCheckpoint()
{
    constexpr int times = 20;
    const double start = Milliseconds(), workedBefore = Worked();
    for (int i = 0; i < times; ++i)
        GameParty::TemporarySave();
    PrintTime("a checkpoint", (Milliseconds() - start) / times, (Worked() - workedBefore) / times, 10);
}

// With TALE_FROM it loads the save of a tale that was played before.
void PlayTheTale(Player& you)
{
    if (std::getenv("TALE_FROM"))
        return you.Load();
    BeginTheTale(you);
    for (const Chapter& chapter : Chapters())
    {
        std::cout << chapter.name << ' ' << std::flush;
        PlayChapter(you, chapter);
    }
    std::cout << "\n\n";
}

// Leaves behind a save that was made on the map.
void PlayItAll(Player& you)
{
    PlayTheTale(you);
    you.BeginChapter("after the tale");
    ExploreEverything();
    FillTheBag();
    MeasureMemory(you);
    you.LeavePlace();
    TimeTheCheckpoint();
    you.Save();
}

void MeasureTheRun()
{
    AtTheTitle game;
    Player you(game.driver);
    try
    {
        PlayItAll(you);
    }
    catch (const Stuck& stuck)
    {
        throw Stuck(you.Whereabouts() + ": " + stuck.what());
    }
    if (!you.faults.empty())
        throw Stuck(you.faults.front());
}

// Fresh processes

class UntilTheMapShows : public Component
{
    void OnLateFrame() override
    {
        if (ActorController::Current() && !LoadingCanvas::isLoading())
            Stage::Quit();
    }
};

// At the game's own pace, with every picture, and with nothing of the land painted before. As the saved run
// is over, the settlement opens with the map.
void TimeTheLoad()
{
    AtTheTitle game;
    Hand hand(game.driver);
    hand.Click("读取");
    game.driver.Wait(1);
    const double start = Milliseconds(), workedBefore = Worked();
    game.onlooker.Destroy();
    hand.ClickSaying("读取存档Canvas", "存档1");
    Scenes::Lasting().AddChild("waiting").Add<UntilTheMapShows>();
    Stage::Run();
    PrintTime("a load in a fresh process, to the first picture of the map", Milliseconds() - start,
              Worked() - workedBefore, 300);
}

pid_t Spawn(const char* program, const char* argument = nullptr)
{
    const char* arguments[] = {program, argument, nullptr};
    pid_t process = 0;
    if (posix_spawn(&process, program, nullptr, nullptr, const_cast<char**>(arguments), environ) != 0)
        throw Stuck(std::string(program) + " doesn't start");
    return process;
}

bool EndsWell(pid_t process)
{
    int status = 0;
    return waitpid(process, &status, 0) == process && status == 0;
}

void TimeTheTitle()
{
    const double start = Milliseconds();
    const pid_t game = Spawn(GAME_PROGRAM);
    const auto shows = []
    {
        std::ostringstream log;
        log << std::ifstream(Files::DataFolder() + "/log.txt").rdbuf();
        return log.str().find("the first picture shows") != std::string::npos;
    };
    while (!shows() && Milliseconds() < start + 10'000)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    PrintTime("the program's start, to the first picture of the title", Milliseconds() - start, Worked(game),
              300);
    kill(game, SIGTERM);
    allKept &= EndsWell(game);
}

// Gives this process and those it starts a data folder of their own and, unless the environment names
// others, an invisible display and silent sound.
void KeepApart(const fs::path& folder)
{
    fs::remove_all(folder);
    fs::create_directories(folder);
    if (const char* earlier = std::getenv("TALE_FROM"))
        fs::copy(earlier, folder / "dengying", fs::copy_options::recursive);
    setenv("XDG_DATA_HOME", folder.c_str(), true);
    setenv("SDL_VIDEODRIVER", "offscreen", false);
    setenv("SDL_RENDER_DRIVER", "software", false);
    setenv("ALSOFT_DRIVERS", "null", false);
    SystemConfig::SetWindowType(1); // 1280 x 720
}

} // namespace

// With an argument, this is the fresh process in which TimeTheLoad is measured.
int main(int count, char**)
try
{
    if (count > 1)
    {
        TimeTheLoad();
        return !allKept;
    }
    const fs::path folder = fs::temp_directory_path() / ("bench_whole_run_" + std::to_string(getpid()));
    KeepApart(folder);
    MeasureTheRun();
    allKept &= EndsWell(Spawn("/proc/self/exe", "load"));
    TimeTheTitle();
    fs::remove_all(folder);
    return !allKept;
}
catch (const Stuck& stuck)
{
    std::cerr << stuck.what() << '\n';
    return 2;
}
