#pragma once

#include "config/Names.h"

#include <array>
#include <memory>
#include <vector>

class GameActor;
class GameBattler;
class GameCharacter;
class GameItem;
struct SecretPlaceLot;
using GameItemPtr = std::shared_ptr<GameItem>;
using GameItemList = std::vector<GameItemPtr>;

// What a player without a plan does between battles, with what the bag holds and at the game's prices.
namespace Upkeep
{

// How hard somebody hits, times how much they can take. Skills of equipment don't count.
double Force(const GameBattler& unit);
// Force against the armour that foes of the actor's level have.
double ForceAgainstArmour(const GameActor& actor);
// ForceAgainstArmour, together with what experienced players also look at: stronger arts, the rage for them,
// and resistances.
double Worth(const GameActor& actor);
// Who stands on the field.
std::vector<GameActor*> OnTheField();
// Somebody's worth in a fight: how hard they strike, and how long they hold out, with blocks and recovery.
double FightingWorth(const GameActor& actor);
// Of all who fight.
double PartyWorth();
// How many times as much its wearer is worth because the piece sets foes on fire; 1 if it doesn't.
double FireOf(const GameItem& piece);
// The share of PartyWorth that a coin of silver should buy. For less the player had better keep it.
constexpr double worthOfSilver = 2.5e-6;
bool IsBetter(const GameItemPtr& piece, const GameActor& actor);
void WearTheBetterPieces(GameActor& actor);
// Shares out all pieces that the party has, worn or not, among its members, and considers whole sets, too.
// The strongest choose first. Before a visit to the forge, how far a piece is strengthened counts less:
// taking the old one apart gives most of the stones back.
void ShareOutPieces(bool beforeTheForge = false);
void OpenASocket(GameActor& actor);
void SetTheBetterStones(GameActor& actor);
// Chooses from the finest stones of the bag and the actor's own, also whole sets of one element: these raise
// each other, which changing a single stone wouldn't show.
void SetTheBestStones(GameActor& actor);
void EatPellets(GameCharacter& member);
void EatFood();
// The share of their life or mana that the fighters have left, on average.
float LifeLeft();
float ManaLeft();
// Medicine that grows wild, the weakest first.
extern const std::array<ItemIndex, 5> herbs;
// What the chemists have against wounds and weariness, the strongest first.
extern const std::array<ItemIndex, 5> cures;
extern const std::array<ItemIndex, 3> tonics;
// Talismans that make a blow harder, the strongest first.
extern const std::array<ItemIndex, 5> charmsOfMight;
// Heals the party with herbs and tonics from the bag, but leaves so many doses of each tonic.
void BindUpWounds(int kept = 0);
void TakeApart(const GameItemList& pieces);
// Binds the actor's equipment to the actor, as far as the materials go.
void BindPieces(GameActor& actor);
// Lets fighters who have to break through do so, and gives each pill to the one of the lowest level.
void RaiseLevels();
// Reads books for this actor's arts, the first arts first.
void ReadBooks(GameActor& actor);
// Reads each book for the fighters' art that is nearest to its next level.
void ReadBooks();
// The pieces worn that are worth strengthening: the least strengthened first, of these the best grades.
GameItemList PiecesToStrengthen();
// As far as the materials go.
void Strengthen();
// Draws affixes anew at a station of a dungeon, as long as that is worth its price. Begins with those that
// can gain most, and never keeps worse ones.
void ReforgeAt(SecretPlaceLot station);
std::vector<StarDiskIndex> StarsThatCountInBattle();
// Places on the field come first, up to so many. What is left is spread evenly over the wanted stars.
void LightStars(int fighters, const std::vector<StarDiskIndex>& wanted = StarsThatCountInBattle());

// Lights the stars that bring the party most for each stone, places on the field included. If `pays`, it
// also takes stones back for silver when others have become much better.
void LightTheBestStars(int fighters, bool pays);
// Lets those members assist who complete the most bonds of the fighters.
void CallForAssistance();

} // namespace Upkeep
