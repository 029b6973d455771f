#pragma once

#include "config/Names.h"
#include "foundation/Listeners.h"

#include <memory>
#include <vector>

class GameTask;
using GameTaskPtr = std::shared_ptr<GameTask>;
using GameTaskList = std::vector<GameTaskPtr>;

namespace GameParty
{

// Tasks. Functions that remove a task from a list take it by value, since a reference might point into that
// list.
GameTaskList& AcceptTasks();
GameTaskList& CompletedTasks();
GameTaskList& GetTrackTasks();
bool& ShowTaskTips();
// The first one of this index, or null.
GameTaskPtr GetAcceptTask(GameTaskIndex taskIndex);
GameTaskList GetAcceptTasks(GameTaskIndex taskIndex);
GameTaskList GetMainTasks(bool includeCompleted);
GameTaskList GetSideTasks(bool includeCompleted);
GameTaskList GetRewardTasks();
GameTaskList GetEntrustTasks();
// Bounties and errands together.
GameTaskList GetRandomTasks();
// Those that are handed in to this person, or dealt with in their talk.
GameTaskList GetTasksWith(CharacterIndex character);
// Whether the party has accepted an errand of this person's.
bool IsClient(CharacterIndex character);
// False, with a toast, for one bounty too many, or if the task's event finds no room on the map. A task that
// the party has already is added once more.
bool AcceptTask(const GameTaskPtr& newTask);
// Also takes the items that the task asked for, but gives no rewards. The callback gets false if the party
// has no such task.
void CompleteTask(GameTaskIndex taskIndex, Action<bool> callback = {});
void CompleteTask(GameTaskPtr task, Action<bool> callback = {});
// Like CompleteTask, but takes no items. False, with a toast, for a task that isn't accepted.
bool Complete(GameTaskPtr task);
// False only for a task that isn't accepted. Drops story tasks too: ask GameTask::CanGiveUp before.
bool GiveUpRandomTask(GameTaskPtr task);
void GiveUpTrackTask(GameTaskPtr task);
void AddTrackTask(const GameTaskPtr& task);
// Rebuilds the texts and items of an accepted story task from the story's variables; nothing for any other.
void ReloadMainAndSideTask(GameTaskIndex taskIndex, bool sendChangeAction = true);
// The same for all accepted tasks, without calling taskChangeActions. Their texts also depend on the bag, on
// favour and on the date.
void RetellTasks();
void SendTaskChangeAction();
void SendTrackTaskChangeAction();
extern Listeners<> taskChangeActions, trackTaskChangeActions;

inline constexpr int rewardTaskMaxCount = 15;

} // namespace GameParty
