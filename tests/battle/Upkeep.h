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
// The same against the armour of foes of their time.
double Might(const GameActor& actor);
// Their might, with what an old hand also looks at: speed, arts, the rage for them, and wards.
double Worth(const GameActor& actor);
// Who stands on the field.
std::vector<GameActor*> OnTheField();
// What they are worth in a fight: how hard they strike, and how long they hold out, with blocks and recovery.
double Mettle(const GameActor& actor);
// Of all who fight.
double PartyMettle();
// How many times as much its wearer is worth against great foes, if it sets them on fire.
double FireOf(const GameItem& piece);
// What a coin of silver buys, as a share of that. Whoever gets less for it had better keep it.
constexpr double worthOfSilver = 2.5e-6;
bool IsBetter(const GameItemPtr& piece, const GameActor& actor);
void WearTheBetterPieces(GameActor& actor);
// Of all that the party has, worn or not, whole sets included. The strongest choose first. Whoever goes to
// the forge next looks more at the pieces themselves than at what has been done to them: taking the old ones
// apart gives most of the stones back.
void ShareOutPieces(bool beforeTheForge = false);
void OpenASocket(GameActor& actor);
void SetTheBetterStones(GameActor& actor);
// Of all in the bag and their own. Stones of one element raise each other, which no single change would show.
void SetTheBestStones(GameActor& actor);
void EatPellets(GameCharacter& member);
void EatFood();
// The fighters' share, on average.
float LifeLeft();
float ManaLeft();
// Medicine that grows wild, the weakest first.
extern const std::array<ItemIndex, 5> herbs;
// What the chemists have against wounds and weariness, the strongest first.
extern const std::array<ItemIndex, 5> cures;
extern const std::array<ItemIndex, 3> tonics;
// Talismans that make a blow harder, the strongest first.
extern const std::array<ItemIndex, 5> charmsOfMight;
// But for so many doses of each tonic.
void BindUpWounds(int kept = 0);
void TakeApart(const GameItemList& pieces);
void Bind(GameActor& actor);
// Breakthroughs for whom they are due, and each pill for the fighter who has come least far.
void EatPills();
// All of them, for the first arts first.
void ReadBooks(GameActor& actor);
// Each for the art that rises soonest.
void ReadBooks();
// The pieces worn that are worth strengthening, those of the best grade and least strength first.
GameItemList PiecesToStrengthen();
// As far as the materials go.
void Strengthen();
// At a station of a dungeon, as long as its price is worth it: the affixes that can gain most, and never for
// worse ones.
void ReforgeAt(SecretPlaceLot station);
std::vector<StarDiskIndex> StarsThatCountInBattle();
// Places on the field come first, up to so many. What is left is spread evenly over the wanted stars.
void LightStars(int fighters, const std::vector<StarDiskIndex>& wanted = StarsThatCountInBattle());

// Those that bring the party most for each stone, places on the field included. When others have become much
// better he takes stones back, if he pays for that.
void LightTheBestStars(int fighters, bool pays);
// Of those who look on, whoever completes the most bonds of the fighters.
void CallForAssistance();

} // namespace Upkeep
