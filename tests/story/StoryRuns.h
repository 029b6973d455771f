#pragma once

#include "config/Table.h"
#include "config/registries/CityConfig.h"
#include "foundation/ThreadManager.h"
#include "npc/Town.h"
#include "story/SpecialEvent.h"
#include "story/screens/CitySceneManager.h"
#include "world/Land.h"
#include "world/Walker.h"

#include <iostream>
#include <regex>
#include <sstream>

// One way through a scene. It begins on the first morning of a run, with the hero alone and without gold.
struct StoryRun
{
    std::string name;
    // How the story stands, in the words of conditions: "救洛羽=2 task(救洛羽) step(前往漠北)=1 with(洛羽)
    // has(荷叶)=2 favor(胡长老)=300 own(蒋三财)=1", and "gold=500", "time=1800".
    std::string given = {};

    // The party arrives in a place; then it may ask for the hall, or turn to somebody.
    CityIndex place = CityIndex::Null;
    int region = 0;
    bool knocks = false;
    CharacterIndex person = CharacterIndex::Null;
    // Or it steps onto an event of the map, or into the gates of a place, from this side or any that is open.
    std::optional<SpecialEventIndex> event = {};
    CityIndex gates = CityIndex::Null;
    std::optional<GridPos> from = {};
    // Or it is in a dungeon already, and this begins the scene.
    std::function<void()> begins = {};

    std::vector<std::string> answers = {}; // to choices, menus and alerts
    std::vector<std::size_t> loses = {};   // which of the fights, counted from 0

    // What comes of it.
    std::vector<GameEventType> fights = {};
    std::string then = {};                         // a condition
    int gold = 0, prestige = 0, stars = 0;         // gained
    std::optional<GridPos> endsAt = {};            // on the map, so far from the event or the gates
    std::string says = {};                         // part of a line
    bool silent = false;                           // no line at all
    std::function<void()> before = {}, after = {}; // whatever else has to be set or checked
};

// Plays each row of a table through the real scenes of the game, once watched and once skipped.
// TOWN_PICTURES=<folder> keeps a picture of each line, STORY_SCRIPT=1 prints them, and STORY_RUN=<text> plays
// only the rows whose names hold it.
class StoryRuns : public Town
{
protected:
    ~StoryRuns() override { ThreadManager::Wait(); }

    void Play(const std::vector<StoryRun>& runs)
    {
        const char* only = std::getenv("STORY_RUN");
        for (const StoryRun& run : runs)
            for (const bool skips : {false, true})
                if (!only || run.name.find(only) != run.name.npos)
                {
                    SCOPED_TRACE(run.name + (skips ? ", skipped" : ", watched"));
                    PlayOnce(run, skips);
                }
    }

    static void Give(const std::string& given)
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
    static bool Holds(std::string_view condition)
    {
        Condition read;
        EXPECT_TRUE(condition.empty() || ReadCell(condition, read)) << "can't read " << condition;
        return read.Holds();
    }

private:
    void PlayOnce(const StoryRun& run, bool skips)
    {
        SetOut(run, skips);
        const int gold = GameParty::Gold(), prestige = GameParty::TotalPrestige(),
                  stars = GameParty::StartPoint();
        const GridPos tile = run.begins ? GridPos{} : TileOf(run);
        const auto begin = [&]
        {
            run.place == CityIndex::Null ? StepOnto(tile, run.from) : Visit(run);
        };
        ASSERT_TRUE(player.Finish(driver, run.begins ? run.begins : begin))
            << "stuck at: " << driver.Text("正文");

        EXPECT_EQ(player.fights, run.fights);
        ExpectAll(run.then);
        EXPECT_EQ(GameParty::Gold() - gold, run.gold);
        EXPECT_EQ(GameParty::TotalPrestige() - prestige, run.prestige);
        EXPECT_EQ(GameParty::StartPoint() - stars, run.stars);
        EXPECT_TRUE(!run.endsAt || (GameParty::isInWorldScene() && GameParty::Pos() == tile + *run.endsAt))
            << "ends on " << GameParty::Pos().x << ", " << GameParty::Pos().y;
        EXPECT_TRUE(skips || run.says.empty() || WasSaid(run.says)) << "nobody says " << run.says;
        EXPECT_TRUE(!run.silent || player.lines.empty());
        EXPECT_FALSE(TempSceneCanvas::isActive()) << "a picture still hangs";
        EXPECT_TRUE(!ActorController::Current() || Walker::IsFree());
        ::Run(run.after);
    }

    void SetOut(const StoryRun& run, bool skips)
    {
        Morning();
        GameEventManager::LoadSaveData({}, {});
        Give("灵汐派下山=2 gold=0 " + run.given);
        ::Run(run.before);
        player = {};
        player.answers = run.answers;
        player.skips = skips;
        player.loses = run.loses;
        if (!skips)
            player.watches = [this, name = run.name]
            {
                Watch(name);
            };
    }
    void Watch(const std::string& name)
    {
        const std::string number = std::to_string(100 + player.lines.size()).substr(1);
        if (std::getenv("STORY_SCRIPT"))
            std::cout << name << ' ' << number << ' ' << driver.Text("姓名") << '\t' << player.lines.back()
                      << '\n';
        if (!std::getenv("TOWN_PICTURES"))
            return;
        driver.Wait(1.2f);
        Look(name + "-" + number);
    }

    static GridPos TileOf(const StoryRun& run)
    {
        if (!run.event)
            return CityConfig::GetCityPos(run.place == CityIndex::Null ? run.gates : run.place).value();
        for (const auto& fixed : FixedEvent::All())
            if (auto* special = dynamic_cast<SpecialEvent*>(fixed.get());
                special && special->index == run.event)
                return special->UpdatePos();
        throw std::invalid_argument("no such event on the map");
    }
    void Visit(const StoryRun& run)
    {
        GameParty::Pos() = TileOf(run);
        GameParty::CityIndex() = run.place;
        GameParty::RegionIndex() = run.region;
        Load();
        if (run.knocks)
            CitySceneManager::GotoMainRegion();
        if (run.person != CharacterIndex::Null)
            Person(run.person).behavior().ShowInteractiveView().Start();
    }
    void StepOnto(GridPos tile, std::optional<GridPos> side)
    {
        for (const GridPos step : {GridPos{0, -1}, {1, 0}, {0, 1}, {-1, 0}})
            if (!side && Land::Get().CanStand(tile + step, Holds("海上寻仙>4")))
                side = step;
        GameParty::CityIndex() = CityIndex::Null;
        GameParty::Pos() = tile + side.value();
        Load();
        Walker(driver, player).StepTo(tile);
    }
    void Load()
    {
        GameParty::GotoCurrentScence();
        driver.WaitFor([] { return stage::Scenes::Settled() && !LoadingCanvas::isLoading(); });
        driver.Frames(2);
    }

    // Test by test, to say which one fails.
    static void ExpectAll(const std::string& condition)
    {
        std::istringstream tests(condition);
        for (std::string test; tests >> test;)
            EXPECT_TRUE(Holds(test)) << "in the end not " << test;
    }
    bool WasSaid(const std::string& words) const
    {
        return std::ranges::any_of(player.lines,
                                   [&](const std::string& line) { return line.find(words) != line.npos; });
    }

    static void Give(const std::string& kind, const std::string& name, int number)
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
};
