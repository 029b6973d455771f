#pragma once

#include "state/PartyBag.h"
#include "state/PartyBuff.h"
#include "state/PartyCheckpoints.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyScenes.h"
#include "state/PartyTasks.h"
#include "state/PartyTime.h"

#include <memory>
#include <string>
#include <vector>

struct InheritData;
struct SaveData;

// The party, and the course of a run from its start until the return to the title. Each part of the party
// has a header of its own (PartyBag.h, PartyTime.h and so on); where one is enough, include it alone.

namespace GameParty
{

// `level` is the difficulty. A start that is refused, for lack of an account or by the legal limits on
// playing time, changes nothing.
void StartNewGame(int level);
void StartNewGame(int level, const std::vector<InheritData>& inheritDatas);
// Starts to play a save, or with nullptr the run that is loaded already.
void StartGame(std::unique_ptr<SaveData> saveData);
// Moves every part of a save into the store that it belongs to.
void LoadSaveData(SaveData& saveData);
// Leaves play and empties every store of the run, but loads no scene.
void EndGame();
inline bool gameStart = false;
// Begins to count the seconds of play into the run's record. Calling it again changes nothing.
void StartTimekeeping();
std::string GetGameDurationString(int gameDuration);
// The account that plays; empty without one.
std::string CurrentUserId();

} // namespace GameParty
