#pragma once

#include "config/Names.h"
#include "foundation/telling/Story.h"
#include "model/GameItem.h"

// The verbs with which stories change the run, beside those of Story.h.
namespace Story
{

// How far a story has come; 0 until something sets it. The cards and marks of the party's tasks follow.
int Get(VariableIndex variable);
void Set(VariableIndex variable, int value);

// Tasks of the story. Complete also takes what the task asked for.
bool HasTask(GameTaskIndex task);
void Accept(GameTaskIndex task);
void Complete(GameTaskIndex task);

// Favour, from -999 to 999, and the relationship that follows from it, from 0 to 4. A change shows a toast.
int FavorOf(CharacterIndex who);
int RelationshipWith(CharacterIndex who);
void Favor(CharacterIndex who, int change);

bool InParty(CharacterIndex who);
// Who goes with the hero all the way: 顾梦瑶, and 洛羽 while she can't.
CharacterIndex Companion();
// The two of them, as they stand before whomever they meet. He sets out alone.
std::vector<CharacterIndex> Callers();
// And somebody who stands at this place among them, from 0 for the foremost.
std::vector<CharacterIndex> CallersWith(CharacterIndex who, int place);
// He walks on to x, and she stops behind him.
void CallersComeOn(float x, float seconds = 0.9f);
bool In(CityIndex place);
// Puts the party into another place, or another region of this one, and redraws the city scene without
// loading it. The place's own script is not run: that is CitySceneManager::CheckCityEvent. Defined beside
// that scene.
void MoveTo(CityIndex place, int region = 0);

// It passes from hand to hand in sight of everybody; both come on if they aren't there. The bag doesn't
// notice. Defined beside the stage of the places.
void HandOver(CharacterIndex giver, CharacterIndex taker, ItemIndex thing);

// Answers that are open only if the party can pay; otherwise they end in "（银两不足）" or "（材料不足）".
// They take nothing: the script does.
Option ForGold(std::string text, int price);
Option ForItems(std::string text, const GameItemList& items);

// Shows what the party gets, and hands it out when the panel is closed.
Script Receive(GameRewards rewards);
Script Receive(GameItemPtr item);

// "确定" or "取消".
Reply<bool> Confirm(std::string question);

// What the player picks out of some items, up to so many. Empty when they think better of it.
Reply<GameItemList> Pick(GameItemList items, int most = 1);

// Who is fought: one of the line-ups of a kind of enemies, counted from 0; any of them for -1.
struct Enemies
{
    Enemies(GameEventType type_, int subType_ = 0) : type(type_), subType(subType_) {}

    GameEventType type;
    int subType;
};
// Where a battle is fought: on a map of its own, or on one of those that suit the ground on which
// the party stands, any of them for -1. Some foes have a ground that the story always meets them on.
struct BattleMap
{
    BattleMap(const char* name_) : name(name_) {}
    BattleMap(int number_ = -1) : number(number_) {}
    // For foes whom the party comes across without any story.
    static BattleMap Underfoot(int number = -1);

    std::string name;
    std::string dress; // a row of battle_dresses.tsv; without one, an unnamed map wears that of its place
    int number = -1;
    bool underfoot = false;
};
// Whoever stands on the stage draws first. True if the party won. The script goes on while the field still
// stands; what belongs to the place where it all began waits for BackInPlace.
ScriptOf<bool> Fight(Enemies enemies, BattleMap map = {});
// Goes on when the scene of the party's place has started, be that a city, the map or a dungeon; at once if
// it stands there already.
Reply<bool> BackInPlace();
// A fight that may be lost, and is still to be won then: both of these in one, and after a defeat the player
// hears how near it was.
ScriptOf<bool> Contest(Enemies enemies, BattleMap map = {});

// Before a fight that teaches much. Whoever stands at their highest level would learn nothing from it, so if
// one of the fighters has to break through first, `who` says so, and the player may put it off. True if they
// do: the scene then ends before anything has changed.
ScriptOf<bool> PutOff(CharacterIndex who, std::string warning);

// Where a lost fight leads back to.
enum class BackTo
{
    Here,        // this moment
    Street,      // before the hall, whose script would begin again at once
    Map,         // before the gates
    Earlier,     // the last checkpoint: no new one is taken
    HereOrSpare, // the player chooses between this moment and the spare checkpoint
};
// A fight that must not be lost. Takes the checkpoint, fights, and goes on in the place where it began, once
// that has started again. After a defeat the run goes back, and the story ends here: no line after it is
// told.
Script Win(Enemies enemies, BattleMap map = {}, BackTo place = BackTo::Here);

// The parts of Win, for a story that needs them apart.
void Checkpoint(BackTo place = BackTo::Here);
// Before a row of fights, such as the tournament.
void SpareCheckpoint();
// After a defeat: asks whether to fight again or to go back to the spare checkpoint, and does it.
Script OfferToTryAgain();
// After a defeat: the player hears so, and the run goes back to its last checkpoint. Nothing
// else is told in between. Without a checkpoint the story just ends.
Script GoBack();

} // namespace Story
