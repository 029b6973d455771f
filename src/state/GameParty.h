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

// The party, and the life of a run from its first morning to the title. Each part of the party has a header
// of its own; who needs no more than that includes it alone.

namespace GameParty
{

// The life of a run. What is refused says why and changes nothing.
void StartNewGame(int level);
void StartNewGame(int level, const std::vector<InheritData>& inheritDatas);
// Enters play with a save, or with the run that is there.
void StartGame(std::unique_ptr<SaveData> saveData);
// Hands every part of a save to its owner.
void LoadSaveData(SaveData& saveData);
// Leaves play and empties every store of the run. The caller then loads the title scene.
void EndGame();
inline bool gameStart = false;
// Begins to count the seconds of play into the run's record. Calling it again changes nothing.
void StartTimekeeping();
std::string GetGameDurationString(int gameDuration);
// The account that plays; empty without one.
std::string CurrentUserId();

} // namespace GameParty
