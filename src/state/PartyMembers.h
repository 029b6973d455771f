#pragma once

#include "config/Names.h"
#include "foundation/Listeners.h"

#include <string>
#include <vector>

class GameActor;
class GameCharacter;

namespace GameParty
{

// The party's members. Recruiting a member again shows the toast and raises their level like for a new one,
// but doesn't add them again.
std::vector<GameCharacter*>& GameCharacters();
std::vector<GameActor*> GameBattlers();
bool IsCharacterInTeam(CharacterIndex characterIndex);
void RecruitCharacter(CharacterIndex index, bool showToast = true);
// What the toast adds for a member whom the line-up has no room for.
std::string FullLineUpHint(CharacterIndex member);
void RecruitCharacter(GameCharacter& character, bool initLevel, bool showToast);
// Raises level and breakthroughs to the least with which this companion joins, and heals them.
void RecruitCharacterInit(GameCharacter& character);
// Whoever leaves for good takes along what they brought, if the party still has it. What they were lent goes
// back into the bag (GameActor::HandBackLoans).
void ExpelCharacter(CharacterIndex index, bool showToast = true);
void ExpelCharacter(std::vector<CharacterIndex> indexList, bool showToast = true);
// Whoever is only away for a while keeps all that they have. Once they are recruited again they stand where
// they stood. If the line-up is full by then, they wait until somebody leaves the party.
void StayBehind(CharacterIndex index);
// Repairs a loaded run of an earlier edition, once. Companions who left with the party's things return them.
// If 顾梦瑶 lies ill, her own things may be in the bag, so she puts on the best that it has.
void RepairOldRun();
void TriggerCharacterSortCallback();

// The line-up, by place on the field; Null for an empty one. Each call first corrects it, so call it once
// and keep the reference: non-members and surplus fighters are removed, and if nobody is left, the first
// members are put in.
std::vector<CharacterIndex>& EmbattleIndexList();
int GetMaxEmbattleCount();
int GetEmbattleCount();
// Without the empty places.
std::vector<CharacterIndex> GetEmbattleIndexList();
std::vector<GameActor*> GetEmbattleActorList();
// The members who assist without fighting; corrected by each call like the line-up.
std::vector<CharacterIndex>& AssistIndexList();
int GetMaxAssistCount();
// With nullptr for an empty place.
std::vector<GameActor*> GetAssistActorList();
// Takes the member out of the line-up too. False, with a toast, if there is no such member or place.
bool SetAssistActor(const GameActor& actor, int index);

// Called with the member, and true if they joined, false if they left. Nothing listens yet.
extern Listeners<GameCharacter&, bool> characterListChangeCallback;
extern Listeners<> characterSortCallback;

} // namespace GameParty
