#pragma once

#include "config/Names.h"
#include "foundation/GridPos.h"
#include "npc/Town.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

struct SaveData;

// One way through a scene. It begins on the first morning of a run, with the hero alone and without gold.
struct StoryRun
{
    std::string name;
    // How the story stands, in the words of conditions: "救洛羽=2 task(救洛羽) step(前往漠北)=1 with(洛羽)
    // has(荷叶)=2 favor(胡长老)=300 own(蒋三财)=1", and "gold=500", "time=1800".
    std::string given = {};

    // The party arrives in a place; then it may ask for the hall, or turn to somebody.
    CityIndex place = none<CityIndex>;
    int region = 0; // 1 is the hall
    bool knocks = false;
    CharacterIndex person = none<CharacterIndex>;
    // Or it steps onto an event of the map, or into the gates of a place, from this side or any that is open.
    std::optional<SpecialEventIndex> event = {};
    CityIndex gates = none<CityIndex>;
    std::optional<GridPos> from = {};
    // Or it is in a dungeon already, and this begins the scene.
    std::function<void()> begins = {};

    std::vector<std::string> answers = {}; // to choices, menus and alerts
    std::vector<std::size_t> loses = {};   // which of the fights, counted from 0

    // What comes of it.
    std::vector<GameEventType> fights = {};
    std::string then = {};                         // a condition
    int gold = 0, prestige = 0, stars = 0;         // gained
    std::optional<AchievementID> earns = {};       // among others
    std::optional<GridPos> endsAt = {};            // on the map, counted from the event or the gates
    std::string says = {};                         // part of a line
    bool silent = false;                           // no line at all
    int afterwords = 0;                            // how many responses are to what follows the scene
    std::function<void()> before = {}, after = {}; // whatever else has to be set or checked
};

// Achievements outlast a run, and a test.
void ForgetAchievements();
bool HasEarned(AchievementID achievement);

// Plays each row of a table through the real scenes of the game three times: watched, skipped, and disturbed.
// The third closes the window before the last word, comes back to what was kept then, and plays the scene
// again with a player who tries to leave, save and walk while people talk. All must come to the same end.
// TOWN_PICTURES=<folder> keeps a picture of each line, and only watches; STORY_SCRIPT=1 prints the lines, and
// STORY_RUN=<text> plays only the rows whose names hold this text.
class StoryRuns : public Town
{
protected:
    ~StoryRuns() override;

    void Play(const std::vector<StoryRun>& runs);
    static void Give(const std::string& given);
    static bool Holds(std::string_view condition);

private:
    void PlayWatched(const StoryRun& run);
    // Answers how often the player had to respond.
    int PlaySkipped(const StoryRun& run);
    void PlayDisturbed(const StoryRun& run, int responses);
    // Closes the window before the last of so many responses, but not while a notice or a panel of gains
    // shows. Returns the run to come back to.
    std::unique_ptr<SaveData> CloseWindow(const StoryRun& run, int responses);
    // Tries the keys that save, open the menu and walk, and dismisses the words with the key that leaves.
    // False if there is something else to respond to.
    bool Fidget();
    // `enters` brings up the scene in which it begins.
    void PlayToTheEnd(const StoryRun& run, const std::function<void()>& enters);

    void SetOut(const StoryRun& run);
    void Brief(const StoryRun& run);
    void Watch(const std::string& name);
    // Into the place, or beside the tile.
    void PutTheParty(const StoryRun& run);
    void Enter(const StoryRun& run);
    void Arrive();
    void Begin(const StoryRun& run);
    // Test by test, to say which one fails.
    static void ExpectAll(const std::string& condition);
    bool WasSaid(const std::string& words) const;
    // By their names, in the order in which they stand there.
    std::vector<std::string> PeopleInTheStreet() const;
    static void Give(const std::string& kind, const std::string& name, int number);

    // Of the row that is played: what the party had, and the tile of the event or the place.
    struct
    {
        int gold = 0, prestige = 0, stars = 0;
        GridPos tile;
    } start;
};
