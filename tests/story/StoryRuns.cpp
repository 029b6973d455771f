#include "story/StoryRuns.h"

#include "Account.h"
#include "Application.h"
#include "Box.h"
#include "Files.h"
#include "Label.h"
#include "Scenes.h"
#include "Stage.h"
#include "Templates.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "foundation/ThreadManager.h"
#include "foundation/telling/DialogManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "npc/CharacterBehavior.h"
#include "npc/GameCharacter.h"
#include "npc/screens/SceneCharacterCell.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/StoreAccountManager.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/CityPeople.h"
#include "story/Condition.h"
#include "story/Deeds.h"
#include "story/SpecialEvent.h"
#include "story/screens/CitySceneManager.h"
#include "ui/menus/SystemCanvas.h"
#include "world/Land.h"
#include "world/Walker.h"
#include "world/events/GameEventManager.h"
#include "world/screens/ActorController.h"

#include <iostream>
#include <regex>
#include <sstream>

static constexpr std::int64_t anHour = 3600 * stage::Application::ticksPerSecond;

static GridPos TileOf(const StoryRun& run)
{
    if (!run.event)
        return CityConfig::GetCityPos(run.place == CityIndex::Null ? run.gates : run.place).value();
    for (const auto& fixed : FixedEvent::All())
        if (auto* special = dynamic_cast<SpecialEvent*>(fixed.get()); special && special->index == run.event)
            return special->UpdatePos();
    throw std::invalid_argument("no such event on the map");
}

static std::tuple<CityIndex, int, int, int, bool> Whereabouts()
{
    return {GameParty::CityIndex(), GameParty::RegionIndex(), GameParty::Pos().x, GameParty::Pos().y,
            GameParty::InSecretPlace()};
}

void ForgetAchievements()
{
    stage::Files::Write("achievements.txt", "");
}

bool HasEarned(AchievementID achievement)
{
    const std::string id = std::to_string(static_cast<int>(achievement));
    return std::ranges::count(stage::Account::Achievements(), id) > 0;
}

StoryRuns::~StoryRuns()
{
    ThreadManager::Wait();
}

void StoryRuns::Play(const std::vector<StoryRun>& runs)
{
    const char* only = std::getenv("STORY_RUN");
    for (const StoryRun& run : runs)
        if (!only || run.name.find(only) != run.name.npos)
        {
            PlayWatched(run);
            if (std::getenv("TOWN_PICTURES"))
                continue;
            const auto end = Whereabouts();
            PlayDisturbed(run, PlaySkipped(run) - run.afterwords);
            EXPECT_EQ(Whereabouts(), end) << run.name << ", disturbed";
        }
}

void StoryRuns::Give(const std::string& given)
{
    static const std::regex form(R"((?:(\w+)\((.+)\)|([^=]+))(?:=(-?\d+))?)");
    std::istringstream words(given);
    for (std::string word; words >> word;)
    {
        std::smatch part;
        ASSERT_TRUE(std::regex_match(word, part, form)) << word;
        Give(part[1], part[2].str() + part[3].str(), part[4].matched ? std::stoi(part[4]) : 1);
    }
}

bool StoryRuns::Holds(std::string_view condition)
{
    Condition read;
    EXPECT_TRUE(condition.empty() || ReadCell(condition, read)) << "can't read " << condition;
    return read.Holds();
}

void StoryRuns::PlayWatched(const StoryRun& run)
{
    SCOPED_TRACE(run.name + ", watched");
    SetOut(run);
    player.watches = [this, name = run.name]
    {
        Watch(name);
    };
    PlayToTheEnd(run, [&] { Enter(run); });
}

int StoryRuns::PlaySkipped(const StoryRun& run)
{
    SCOPED_TRACE(run.name + ", skipped");
    SetOut(run);
    player.skips = true;
    int responses = 0;
    player.interjects = [&]
    {
        ++responses;
        return false;
    };
    PlayToTheEnd(run, [&] { Enter(run); });
    return responses;
}

void StoryRuns::PlayDisturbed(const StoryRun& run, int responses)
{
    SCOPED_TRACE(run.name + ", disturbed");
    ASSERT_TRUE(driver.WaitFor(StoreAccountManager::HasAccount));
    SetOut(run);
    auto kept = CloseWindow(run, responses);
    ASSERT_FALSE(Script::Running()) << "the story has outlived its scene";

    Brief(run);
    player.interjects = [this, due = std::optional<std::int64_t>()]() mutable
    {
        EXPECT_EQ(SaveManager::autoSaveTicks, due.value_or(SaveManager::autoSaveTicks)) << "autosaved";
        due = SaveManager::autoSaveTicks = stage::Application::Ticks() - anHour;
        // Going back to a checkpoint sets that clock, too.
        if (driver.Shows("AlertCanvas"))
            due.reset();
        return Fidget();
    };
    PlayToTheEnd(run, [&] { GameParty::StartGame(std::move(kept)), Arrive(); });
    EXPECT_LT(GameParty::partyData->saveIndex, 0) << "saved by the key";
}

std::unique_ptr<SaveData> StoryRuns::CloseWindow(const StoryRun& run, int responses)
{
    auto kept = DeserializeObject<SaveData>(State());
    GameParty::gameStart = true;
    player.skips = true;
    bool isClosed = false;
    player.interjects = [&]
    {
        // Not while such a panel shows: a story that ends with it would count as over.
        const bool shows = driver.Shows("EventDisplayView") || driver.Shows("副本翻牌Canvas");
        if (--responses <= 1 && !driver.Shows("AlertCanvas") && !shows)
        {
            stage::Stage::whenClosed();
            kept = SaveManager::GetAutoSaveData(SaveManager::GetAutoSaveDataPreivews().at(0));
            stage::Scenes::Load(bareStage);
            isClosed = true;
        }
        return isClosed;
    };
    player.Finish(driver, [&] { Enter(run), Begin(run); });
    return kept;
}

bool StoryRuns::Fidget()
{
    for (const char* screen : {"交互选择视图", "AlertCanvas", "EventDisplayView", "物品选择"})
        if (driver.Shows(screen))
            return false;
    const stage::Object* narration = driver.Find("旁白");
    if (!narration && !driver.Shows("DialogCanvas"))
        return false;
    const bool stands =
        narration ? narration->Find<stage::Box>()->tint.a == 1 : !DialogManager::GetInstance().Loading();
    if (!stands)
        return true;
    using enum ShortcutType;
    for (const ShortcutType key : {QuickSave, System, Right, Escape})
    {
        driver.Press(ShortcutKeyManager::GetShortcutKeys(key));
        EXPECT_FALSE(SystemCanvas::GetInstanceActive());
    }
    return true;
}

void StoryRuns::PlayToTheEnd(const StoryRun& run, const std::function<void()>& enters)
{
    const bool isOver = player.Finish(driver, [&] { enters(), Begin(run); });
    player.interjects = nullptr;
    ASSERT_TRUE(isOver) << "stuck at: " << driver.Text("正文");

    EXPECT_EQ(player.fights, run.fights);
    ExpectAll(run.then);
    EXPECT_EQ(GameParty::Gold() - start.gold, run.gold);
    EXPECT_EQ(GameParty::TotalPrestige() - start.prestige, run.prestige);
    EXPECT_EQ(GameParty::StartPoint() - start.stars, run.stars);
    EXPECT_TRUE(!run.earns || HasEarned(*run.earns));
    EXPECT_TRUE(!run.endsAt || (GameParty::isInWorldScene() && GameParty::Pos() == start.tile + *run.endsAt))
        << "ends on " << GameParty::Pos().x << ", " << GameParty::Pos().y;
    EXPECT_TRUE(player.skips || run.says.empty() || WasSaid(run.says)) << "nobody says " << run.says;
    EXPECT_TRUE(!run.silent || player.lines.empty());
    EXPECT_FALSE(TempSceneCanvas::isActive()) << "a picture still hangs";
    EXPECT_TRUE(!ActorController::Current() || Walker::IsFree());
    driver.Frames(1);
    if (driver.Shows("城市场景"))
    {
        std::vector<std::string> present;
        for (const GameCharacter* person : PeoplePresent())
            present.push_back(person->Name());
        EXPECT_EQ(PeopleInTheStreet(), present) << "others are there as soon as one comes again";
    }
    ::Run(run.after);
}

void StoryRuns::SetOut(const StoryRun& run)
{
    Morning();
    GameEventManager::LoadSaveData({}, {});
    if (run.earns)
        ForgetAchievements();
    Give("灵汐派下山=2 gold=0 " + run.given);
    ::Run(run.before);
    start = {GameParty::Gold(), GameParty::TotalPrestige(), GameParty::StartPoint(),
             run.begins ? GridPos{} : TileOf(run)};
    if (!run.begins)
        PutTheParty(run);
    Brief(run);
}

void StoryRuns::Brief(const StoryRun& run)
{
    player = {};
    player.answers = run.answers;
    player.loses = run.loses;
}

void StoryRuns::Watch(const std::string& name)
{
    const std::string number = std::to_string(100 + player.lines.size()).substr(1);
    if (std::getenv("STORY_SCRIPT"))
        std::cout << name << ' ' << number << ' ' << driver.Text("姓名") << '\t' << player.lines.back()
                  << '\n';
    if (!std::getenv("TOWN_PICTURES"))
        return;
    driver.Wait(1.2f);
    KeepPicture(name + "-" + number);
}

void StoryRuns::PutTheParty(const StoryRun& run)
{
    GameParty::CityIndex() = run.place;
    GameParty::RegionIndex() = run.region;
    std::optional<GridPos> side = run.place == CityIndex::Null ? run.from : GridPos{};
    for (const GridPos step : {GridPos{0, -1}, {1, 0}, {0, 1}, {-1, 0}})
        if (!side && Land::Get().CanStand(start.tile + step, Holds("海上寻仙>4")))
            side = step;
    GameParty::Pos() = start.tile + side.value();
}

void StoryRuns::Enter(const StoryRun& run)
{
    if (run.begins)
        return;
    GameParty::GotoCurrentScence();
    Arrive();
}

void StoryRuns::Arrive()
{
    driver.WaitFor([] { return stage::Scenes::Settled() && !LoadingCanvas::isLoading(); });
    driver.Frames(2);
}

void StoryRuns::Begin(const StoryRun& run)
{
    if (run.begins)
        return run.begins();
    if (run.place == CityIndex::Null)
        return Walker(driver, player).StepTo(start.tile);
    if (run.knocks && GameParty::RegionIndex() == 0)
        CitySceneManager::GotoMainRegion();
    if (run.person != CharacterIndex::Null)
        Person(run.person).behavior().ShowInteractiveView().Start();
}

void StoryRuns::ExpectAll(const std::string& condition)
{
    std::istringstream tests(condition);
    for (std::string test; tests >> test;)
        EXPECT_TRUE(Holds(test)) << "in the end not " << test;
}

bool StoryRuns::WasSaid(const std::string& words) const
{
    return std::ranges::any_of(player.lines,
                               [&](const std::string& line) { return line.find(words) != line.npos; });
}

std::vector<std::string> StoryRuns::PeopleInTheStreet() const
{
    std::vector<std::string> names;
    stage::BindObject(*driver.Find("城市场景"), "在场")
        .ForEach(
            [&](stage::Object& object)
            {
                if (object.Find<SceneCharacterCell>() && object.Active())
                    names.push_back(stage::Bind<stage::Label>(object, "姓名").Plain());
            });
    return names;
}

void StoryRuns::Give(const std::string& kind, const std::string& name, int number)
{
    if (name == "gold")
        GameParty::partyData->gold = number;
    else if (name == "time")
        GameParty::partyData->time = number;
    else if (kind.empty())
        Story::Set(Parse<VariableIndex>(name).value(), number);
    else if (kind == "task")
        Story::Accept(Parse<GameTaskIndex>(name).value());
    else if (kind == "step")
        GameParty::GetAcceptTask(Parse<GameTaskIndex>(name).value())->stepIndex = number;
    else if (kind == "has")
        GameParty::GainItem(Parse<ItemIndex>(name).value(), number);
    else if (kind == "with")
        GameParty::RecruitCharacter(Parse<CharacterIndex>(name).value(), false);
    else if (kind == "favor")
        Person(Parse<CharacterIndex>(name).value()).favorability = number;
    else if (kind == "own")
        Person(Parse<CharacterIndex>(name).value()).dataValue1 = number;
    else
        ADD_FAILURE() << "can't give " << kind;
}
