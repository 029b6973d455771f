#pragma once

#include "Geometry.h"
#include "Handle.h"
#include "config/Names.h"
#include "foundation/telling/GameRewards.h"
#include "foundation/telling/Script.h"
#include "model/GameItem.h"
#include "world/events/GameEvent.h"

#include <optional>

class GameTask;
using GameTaskPtr = std::shared_ptr<GameTask>;
using GameTaskList = std::vector<GameTaskPtr>;

// The person to whom a task is handed in, and the entry for that in their menu. Without a text there is
// no entry.
struct EventCharacter
{
    CharacterIndex character{};
    std::optional<std::string> menuText;
};

// One task: of the story, off a bounty board, or an errand for somebody. Its texts follow from its
// index and the story; what is saved is how far it has come and what was drawn for it.
class GameTask : public stage::Tracked
{
public:
    GameTask() = default;
    // A new one, with all its draws.
    explicit GameTask(GameTaskIndex taskIndex_);

    std::string title, discription;
    std::string tipText; // what to do next; without one the description says it
    int stepCount = 1, stepIndex = 0;
    bool complete = false;
    CityIndex cityIndex = none<CityIndex>; // where it comes from
    int difficulty = 0;                    // 0 easy to 3 very hard
    int state = 0;                         // nobody uses it yet
    GameItemList taskItems;                // to hand in
    bool showRewards = true;
    std::optional<GameRewards> rewards;
    bool canTrack = false;
    bool show = true; // among the tips
    GameEventType eventType = none<GameEventType>;
    GameEventPtr gameEvent;                       // its goal on the world map
    CharacterIndex client = none<CharacterIndex>; // who wants it done, if anybody
    std::optional<EventCharacter> eventCharacter;
    bool initComplete = false;          // all its draws are done
    int subType = 0;                    // what was drawn
    int createDay = 0, durationDay = 0; // nobody uses them yet
    GameTaskIndex taskIndex{};

    static GameTaskType GetTaskType(GameTaskIndex index);
    GameTaskType GetTaskType() const { return GetTaskType(taskIndex); }
    // Bounties and errands.
    bool IsRandomTask() const { return static_cast<int>(taskIndex) > 1998; }
    bool CanGiveUp() const { return IsRandomTask(); }
    // A bounty or an errand is handed in from the log if it has neither a person to bring it to nor a goal
    // on the map.
    bool IsHandedInFromLog() const { return IsRandomTask() && !eventCharacter && !gameEvent; }

    // "【主线】前往永安城".
    std::string GetTitleDisplayString() const;
    std::string GetDifficultyColorString() const;
    // How hard it is to bring these.
    static int GetTaskDifficulty(const GameItemList& taskItems);

    // TriggerEntrustTask offers a task from a person's menu. ProcessTask hands one in, from a menu, the log
    // or the map. If something is missing, it only says so.
    static Script TriggerEntrustTask(GameTaskPtr task);
    static Script ProcessTask(GameTaskPtr task, GameItemPtr given = nullptr);
    // One more step is done; after the last one it pays, and is over.
    static Script StepIndexIncrease(GameTaskPtr task);
    // Takes back what the party was to carry.
    void GiveUpCallback();

    // Puts its goal on the map, if it has one. False, with a toast, if there is no room for it.
    bool CreateGameEvent();
    // Any tile of this part of the map that a goal may stand on; nothing if it has none.
    static std::optional<GridPos> FindEmptyPosInRect(stage::Rect rect);
    // Writes all that follows from its index and the story as it stands now. Only a new task draws anything.
    void InitWithIndex();
    // Texts and items of a story task as the story stands now.
    void ReloadMainAndSideTask();

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"stepIndex", &GameTask::stepIndex}, Saved{"complete", &GameTask::complete},
                      Saved{"state", &GameTask::state}, Saved{"taskItems", &GameTask::taskItems},
                      Saved{"rewards", &GameTask::rewards}, Saved{"show", &GameTask::show},
                      Saved{"eventType", &GameTask::eventType}, Saved{"gameEvent", &GameTask::gameEvent},
                      Saved{"initComplete", &GameTask::initComplete}, Saved{"subType", &GameTask::subType},
                      Saved{"createDay", &GameTask::createDay}, Saved{"durationDay", &GameTask::durationDay},
                      Saved{"TaskIndex", &GameTask::taskIndex});
    }
    void Loaded();
};

GameTaskPtr MakeTask(GameTaskIndex taskIndex);
