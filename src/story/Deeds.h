#pragma once

#include "config/Names.h"
#include "foundation/telling/Story.h"
#include "model/GameItem.h"

// The verbs with which stories change the run, beside those of Story.h.
namespace Story
{

// How far a story has come; 0 until something sets it. Set also updates the cards and marks of the party's
// tasks.
int Get(VariableIndex variable);
void Set(VariableIndex variable, int value);

// Tasks of the story. Accept adds a task even if the party has it already. Complete takes what the task
// asked for, and gives no reward.
bool HasTask(GameTaskIndex task);
void Accept(GameTaskIndex task);
void Complete(GameTaskIndex task);

// Favour, from -999 to 999, and the relationship that follows from it, from 0 to 4. A change shows a toast.
int FavorOf(CharacterIndex who);
int RelationshipWith(CharacterIndex who);
void Favor(CharacterIndex who, int change);

bool InParty(CharacterIndex who);
// The hero's companion in most scenes: 顾梦瑶, or 洛羽 while 顾梦瑶 isn't in the party. 洛羽 may not be in
// it either.
CharacterIndex Companion();
// The hero and, if in the party, his Companion, in the order in which they stand before others.
std::vector<CharacterIndex> HeroAndCompanion();
// The same with `who` among them: `place` is how many of the others stand before `who`.
std::vector<CharacterIndex> HeroAndCompanionWith(CharacterIndex who, int place);
bool In(CityIndex place);
// Puts the party into the street of a place, or for region 1 into its hall, and redraws the city scene
// without loading it. The place's own script is not run: that is CitySceneManager::CheckCityEvent. Defined
// beside that scene.
void MoveTo(CityIndex place, int region = 0);

// Shows how the thing passes from hand to hand. If one of the two isn't on the stage, the stage is set anew
// with the hero, his companion and the other person. Only for show: the bag stays as it is. Defined in
// PlaceStage.cpp.
void ShowHandOver(CharacterIndex giver, CharacterIndex taker, ItemIndex thing);

// Answers that are open only if the party can pay; otherwise they end in "（银两不足）" or "（材料不足）".
// Picking one takes nothing from the party: the script has to do that.
Option ForGold(std::string text, int price);
Option ForItems(std::string text, const GameItemList& items);

// Shows what the party gets, and hands it out when the panel is closed.
Script Receive(GameRewards rewards);
Script Receive(GameItemPtr item);

// Asks with two buttons: true for "确定", false for "取消".
Reply<bool> Confirm(std::string question);

// Lets the player pick some of these items, at most so many; a stack counts as one, and locked ones are
// refused. Nothing is taken from anybody. Empty if the player cancels.
Reply<GameItemList> Pick(GameItemList items, int most = 1);

// Who is fought: one of the line-ups of a kind of enemies, counted from 0; any of them for -1.
struct Enemies
{
    Enemies(GameEventType type_, int subType_ = 0) : type(type_), subType(subType_) {}

    GameEventType type;
    int subType;
};
// Where a battle is fought: on the map of this name, or on one of the maps that suit the ground under the
// party. `number` says which; -1 is any of them. Foes with a map of their own in battle_grounds.tsv are
// fought there instead, except with Underfoot.
struct BattleMap
{
    BattleMap(const char* name_) : name(name_) {}
    BattleMap(int number_ = -1) : number(number_) {}
    // For foes met by chance: they are fought on the ground under the party even if they have a map of their
    // own.
    static BattleMap Underfoot(int number = -1);

    std::string name;
    std::string dress; // a row of battle_dresses.tsv; without one, an unnamed map wears that of its place
    int number = -1;
    bool underfoot = false;
};
// Everybody on the stage draws their weapons, then the battle begins. True if the party won. The script goes
// on while the battle's scene still shows: await BackInPlace before anything that needs the scene of the
// place.
ScriptOf<bool> Fight(Enemies enemies, BattleMap map = {});
// Goes on when the scene of the party's place has started, be that a city, the map or a dungeon; at once if
// it stands there already.
Reply<bool> BackInPlace();
// Fight and BackInPlace in one, for a fight that the party may lose and try again later. After a defeat a
// toast tells how near it was.
ScriptOf<bool> TryToWin(Enemies enemies, BattleMap map = {});

// Call it before a fight that gives much experience. Fighters who have to break through first would gain
// none, so if there are any, `who` says so and the player may put the fight off. True if the player does: the
// script must then end before it has changed anything.
ScriptOf<bool> PutOff(CharacterIndex who, std::string warning);

// Where a lost fight leads back to.
enum class BackTo
{
    Here,        // this moment
    Street,      // the street before the hall; in the hall its script would begin again at once
    Map,         // the world map, before the gates of the place
    Earlier,     // the last checkpoint: no new one is taken
    HereOrSpare, // the player chooses between this moment and the spare checkpoint
};
// A fight that must not be lost. Takes the checkpoint, fights, and goes on in the place where it began, once
// that has started again. After a defeat the run goes back, and the story ends here: no line after it is
// told.
Script Win(Enemies enemies, BattleMap map = {}, BackTo place = BackTo::Here);

// The parts of Win, for a story that needs them apart.
void Checkpoint(BackTo place = BackTo::Here);
// A second checkpoint, for a row of fights such as the tournament: Checkpoint doesn't replace it.
void SpareCheckpoint();
// After a defeat: asks whether to fight again or to go back to the spare checkpoint, and does it. Neither
// this nor GoBack ends the script, so let it end right after them.
Script OfferToTryAgain();
// After a defeat: a message tells the player, and the run goes back to its last checkpoint. Without a
// checkpoint the story just ends.
Script GoBack();

} // namespace Story
