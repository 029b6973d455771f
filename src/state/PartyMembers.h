#pragma once

#include "config/Names.h"
#include "foundation/Listeners.h"

#include <string>
#include <vector>

class GameActor;
class GameCharacter;

namespace GameParty
{

// Its people. Recruiting a member again shows the toast and raises them like one who joins, but adds nobody.
std::vector<GameCharacter*>& GameCharacters();
std::vector<GameActor*> GameBattlers();
bool IsCharacterInTeam(CharacterIndex characterIndex);
void RecruitCharacter(CharacterIndex index, bool showToast = true);
// What the toast adds for a member whom the line-up has no room for.
std::string FullLineUpHint(CharacterIndex member);
void RecruitCharacter(GameCharacter& character, bool initLevel, bool showToast);
// Raises level and breakthroughs to the least with which this companion joins, and heals them.
void RecruitCharacterInit(GameCharacter& character);
// Whoever leaves for good takes along what they brought. What the party gave them goes back into the bag.
void ExpelCharacter(CharacterIndex index, bool showToast = true);
void ExpelCharacter(std::vector<CharacterIndex> indexList, bool showToast = true);
// Whoever is only away for a while keeps all that they have. Once they are recruited again they stand where
// they stood, if the line-up still has room.
void StayBehind(CharacterIndex index);
// For runs of earlier editions, when they are loaded; each is put right once. In some somebody has left with
// the party's things, in others 顾梦瑶 lies ill and hers are in the bag.
void PutThingsRight();
void TriggerCharacterSortCallback();

// The line-up, by place on the field; Null for an empty one. Each read puts it in order, so take it
// once: strangers and those too many lose their places, and somebody always fights.
std::vector<CharacterIndex>& EmbattleIndexList();
int GetMaxEmbattleCount();
int GetEmbattleCount();
std::vector<CharacterIndex> GetEmbattleIndexList();
std::vector<GameActor*> GetEmbattleActorList();
// Who lends a hand from behind; put in order like the line-up.
std::vector<CharacterIndex>& AssistIndexList();
int GetMaxAssistCount();
// With nullptr for an empty place.
std::vector<GameActor*> GetAssistActorList();
bool SetAssistActor(const GameActor& actor, int index);

// Hears the member, and true if they joined, false if they left. Nobody listens yet.
extern Listeners<GameCharacter&, bool> characterListChangeCallback;
extern Listeners<> characterSortCallback;

} // namespace GameParty
