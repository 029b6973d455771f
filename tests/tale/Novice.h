#pragma once

#include "dungeon/SecretPlaceLot.h"
#include "tale/Bargain.h"
#include "tale/Player.h"
#include "tasks/GameTask.h"

#include <array>
#include <map>
#include <span>

// A player who takes no help. Without further habits he has no plan and lets the computer fight. He tidies up
// after each battle (battle/Upkeep.h). When the story beats him he takes on what lies near, and tries again.
class Novice
{
public:
    // Habits that can be switched on. Without any of them he buys nothing of his own accord.
    struct Habits
    {
        bool chooses = false;       // lights stars of attack and life first, and picks foes worth fighting
        bool hires = false;         // buys presents for those who may join
        bool shops = false;         // sells what he finds, buys pieces and pills, and goes to the forge
        bool takesJobs = false;     // bounties, and two tasks that ask for no friendship
        bool seeksDungeons = false; // dungeons that the story doesn't send him to
        bool plans = false;         // prepares for coming fights: medicine, boons, enough strength
        bool leads = false;         // gives every order in battle himself
    };

    // Throws Stuck from whatever he does once so many minutes have been played.
    Novice(Player& you, Habits habits, float mostMinutes);

    // Plays this stretch until no battle is lost in it, except those that may be lost (tale/Foes.h).
    void Persevere(void (*stretch)(Player&));
    // The same, but repeats just the step in which a battle is lost, and earns the silver that it all costs.
    void Travel(void (*stretch)(Player&));
    // Fights the scorpions of the desert until the bag holds what the cure needs.
    void HuntScorpions();
    // One round of growing stronger.
    void Train();
    // By the game's clock: battles at double speed, and no time to read or think.
    float Minutes() const;

    float minutesOfTraining = 0; // in Train, after his round of towns and chests
    float minutesOfRoaming = 0;  // of them, those on the map, for foes and finds

    // A fight that had to be tried more than once, and the time from the first defeat to the victory.
    struct Delay
    {
        GameEventType foes{};
        float minutes = 0;
    };
    std::vector<Delay> delays;

    // A fight that the story asked for, or that he lost on its way.
    struct Hurdle
    {
        GameEventType foes{};
        float tried = 0, won = 0;          // minutes; 0 as long as he hasn't won
        double triedWith = 0, wonWith = 0; // the party's force
        int defeats = 0;
    };
    std::vector<Hurdle> hurdles;

private:
    void Persevere(const std::function<void()>& deed);
    // False if a lost battle cut it short. In any case he leaves a dungeon.
    bool Attempt(const std::function<void()>& deed);
    void AfterBattle();
    void NoteHurdle(const Player::Battle& battle);
    bool Dares(GameEventType foes, int subType = 0, double courage = 1) const;
    bool IsBeneathHim(GameEventType foes, int subType = 0) const;
    double BestNear() const;
    bool HaveRoomToGrow() const;
    bool SeeksFoes() const;
    static bool IsAQuarrelWaiting();
    void SettleTheQuarrel();
    void SeeThrough(const std::function<void()>& step);
    void ReturnTo(CityIndex place, int region);
    void Earn(int silver);
    static int Level(); // the hero's
    static bool IsTheEndNear();

    // What a way of growing stronger has brought, the latest rounds counting most.
    struct Yield
    {
        double force = 0, minutes = 0;
    };
    // The last round of training: its kind, and the party's force and the time when it began. The kind is
    // null once Reckon has noted the round, or the story has gone on.
    struct Round
    {
        Yield* pursuit = nullptr;
        double force = 0, minutes = 0;
    };
    void Reckon();
    bool PrefersRaids();

    void Hunt();
    void Roam();
    bool TakeOnWhatLies(int farFromHome, bool onlyTheWorthy);
    bool GoToNearest(std::set<GridPos> tiles);
    std::optional<GridPos> WorthAFewSteps();
    std::optional<GridPos> ChestNearby();
    void OpenChests();
    std::optional<GridPos> WithinReach(std::set<GridPos> tiles, std::size_t steps);
    bool IsHeld(GridPos tile) const;
    bool IsOpen(const PathFindUtil::Route& way) const;

    // NoviceInBattle.cpp

    void Field(const GameCharacter& member) const;
    // The four of 风火燎原, whose fire takes a share of any foe's life. Fewer bring little.
    static const std::array<CharacterIndex, 4> firebrands;
    GameItemPtr Treatment(const GameActor& fighter, bool hasTime) const;

    // NoviceInDungeon.cpp

    static SecretPlaceIndex DungeonForNow();
    std::optional<SecretPlaceIndex> RichDungeon() const;
    void Raid(SecretPlaceIndex dungeon);
    void Explore(bool seeksFights = false);
    std::optional<GridPos> AnyLot() const;
    std::optional<GridPos> NextLot(bool seeksFights) const;
    std::optional<GridPos> StepTowards(const std::function<bool(const SecretPlaceLot&)>& wanted,
                                       double courage) const;
    bool Dares(const SecretPlaceLot& lot, double courage) const;
    bool Trade();

    // NoviceOnErrands.cpp

    void MakeTheRounds();
    void CallAt(CityIndex town);
    void Discover(CityIndex town);
    void GoWhereFoesSuitHim();
    void GoWhereTheCardSends();
    double LessonsAround(GridPos home) const;
    void SellSurplus();
    void TakeBounties();
    void RunErrands();
    bool CanRun(const GameTask& task) const;
    void RunErrand(GameTaskPtr task);

    // NoviceInTown.cpp

    void TidyUp();
    void DressEverybody();
    void LightStars() const;
    // Of the towns that the party has seen, the nearest one with the best goods.
    static CityIndex Market();
    void GoShopping();
    void DoBusiness();
    void CallOnNeighbours();
    bool IsKept(const GameItem& item) const;
    GameItemList Spares() const;
    void GetRidOfSpares();
    static GameItemList PoorStones();
    void SellMaterials();
    void SeekCompany();
    void FetchPresents(const GameCharacter& guest);
    bool CallOnAFriend(); // whether there may be another
    void WinTheFox();
    void FetchStones();
    void TryToRecruit(const GameCharacter& guest);
    bool IsHere(const GameCharacter& guest) const;
    bool GivePresent(const GameCharacter& guest);
    void SpendPrestige();
    static GameItemList MissingStones();
    static int PrestigeForStones();
    void ExchangeStones();
    void ExchangeTalismans();
    void Exchange(ItemIndex item, int count);
    void SpendSilver();
    static bool LacksMedicine();
    int Reserve() const;
    void SpendWisely();
    bool StrikeABargain(Coin coin, int purse);
    bool TopUp(ItemIndex item, int count);
    void StockUpOn(std::span<const ItemIndex> medicines, int doses);
    bool Buy(ItemIndex item, int count = 1);

    Player& you;
    const Habits habits;
    const float mostMinutes;
    const double began;
    Yield raids, walks;
    Round lastRound;
    int rounds = 0;
    std::size_t battlesNoted = 0;
    bool isTraining = false;
    bool breaksOff = false;
    bool beatenOnTheWay = false; // by foes who are no part of the story
    bool isHeldUp = false;       // by a fight of the story
    GameEventType obstacle{};    // the last who kept him from going on
    bool savesSilver = false;    // keeps his silver for something that the story asks for
    double force = 0;            // of the party, as it was last tidied up
    GameItemList leftOver;       // equipment and soul stones that nobody wanted
    // The hero's level at the last defeat.
    std::map<GameEventType, int> lostAt;
    int lostInADungeonAt = 0;
    std::set<GridPos> outOfReach;         // near tiles to which no short, open way leads
    std::map<CityIndex, int> calledAt;    // when he last read the board
    std::set<const GameCharacter*> moved; // friends who weren't at home
};
