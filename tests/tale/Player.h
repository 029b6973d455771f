#pragma once

#include "Errors.h"
#include "dungeon/Explorer.h"
#include "npc/StoryPlayer.h"
#include "tale/Hand.h"
#include "world/Walker.h"

#include <deque>
#include <set>

class GameEvent;

// Plays the real game with keys and clicks. He may know all that the run knows, as if he had a guide book
// open. Most verbs play whatever comes of them, lines, panels and battles, until he is free again, and throw
// Stuck if he can't do it.
class Player
{
public:
    // What he picks when he is asked, in this order; a part of a button's words will do. All must be used,
    // unless `expectsQuestions` is false.
    using Answers = std::vector<std::string>;

    explicit Player(stage::Driver& driver);

    // Starting and stopping (PlayerInMenus.cpp)

    // From the title to the first morning, with the companions and packs that bear these words.
    void BeginRun(std::string_view difficulty, const Answers& inherited = {});
    // Into the first slot; the run must come back just as it was.
    void SaveQuitAndLoad();
    void Save();
    void QuitToTitle();
    // From the title.
    void Load();

    // The bag (PlayerInMenus.cpp)

    // Puts on, eats or reads these pieces of the bag.
    void Use(CharacterIndex who, const GameItemList& items);
    // By one level, for star stones.
    void RaiseStar(StarDiskIndex star);
    // Puts a member on a free place of the line-up.
    void Field(CharacterIndex who);
    // To the street of a place that the party has seen: by a 传送符 if he has one, else on foot.
    void TravelTo(CityIndex place, const Answers& answers = {});

    // On the map (PlayerOnMap.cpp). Each first leaves the place where the party is.

    // Into the street, on foot and by boat; by a 传送符 only if no way leads there. Foes who can't easily
    // be gone round are fought.
    void GoTo(CityIndex place, const Answers& answers = {});
    // Onto its tile, or against it if it bars the way.
    void GoTo(SpecialEventIndex event, const Answers& answers = {});
    void GoTo(MapFixedEventType chestOrFoe, const Answers& answers = {});
    void GoTo(GridPos tile, const Answers& answers = {});
    // To the person whom the large map marks for a task.
    void GoToTheMark(const Answers& answers = {});
    // To the nearest random event or goal of a task that he wants. False if none is in reach.
    bool GoToNearest(const std::function<bool(const GameEvent&)>& wanted, const Answers& answers = {});
    // Picks up what lies about and fights those who may drop it, until the bag holds so many. Where the
    // land has no more, he goes into a dungeon that is known for it, or waits for more.
    void Gather(ItemIndex item, int count);
    // Walks up and down until the sun has risen so many times.
    void PassDays(int days);

    // In a place (PlayerInPlace.cpp)

    // Through the gate of the hall or the forbidden ground.
    void EnterHall(const Answers& answers = {});
    void LeaveHall();
    // Out to the map; nothing if the party is there.
    void LeavePlace();
    // Clicks on somebody. The first answer is the entry of their menu, unless a scene takes its place.
    void Approach(CharacterIndex who, const Answers& answers = {});
    void TalkTo(CharacterIndex who, Answers answers = {});
    void Give(CharacterIndex who, ItemIndex present, Answers answers = {});
    void AskFor(CharacterIndex who, ItemIndex item, Answers answers = {});
    // For silver, in whichever shop of this street has it.
    void Buy(ItemIndex item, int count = 1);
    // All but so many of each.
    void Sell(const GameItemList& items, int kept = 0);
    // Types a number, if he is asked how many.
    void NameNumber(int count);

    // In a dungeon (PlayerInDungeon.cpp)

    // Walks there and goes in; without stamina he waits for it first.
    void Enter(SecretPlaceIndex dungeon, const Answers& answers = {});
    // Until the lot of the task lies open, without stepping on it.
    void RevealTaskLot();
    // To the lot of the task, over whatever lies on the way.
    void PlayTaskLot(const Answers& answers = {});
    // To the end, and out with what is under the cards; nothing if the story has led out already.
    void ExploreToEnd();
    // Enter, PlayTaskLot and ExploreToEnd.
    void Delve(SecretPlaceIndex dungeon, const Answers& atTheGate = {});
    // One visit, to its lots of this material until the bag holds so many.
    void GatherIn(SecretPlaceIndex dungeon, ItemIndex item, int count);
    // Clicks on a lot. If it is no task's he needs no answers: he takes what is offered, but leaves games
    // alone, and trades only with `deals`.
    void StepOn(GridPos lot, const Answers& answers = {});
    // One piece, at the black market that is open.
    void BuyHere(const GameItemPtr& ware);
    // The next one, if it costs no more than this.
    bool OpenABlindBox(int mostSilver);

    // Anywhere (Player.cpp)

    // One step of a walkthrough, made of others.
    void Do(const std::string& what, const Answers& answers, const std::function<void()>& deed);
    // Plays on until he is free; for what has been begun by `hand` or `driver`.
    void PlayOn(const Answers& answers = {});
    // Throws unless this condition holds, written as in the tables: "进入抚远镇=4 task(在抚远镇等消息)".
    void Expect(std::string_view condition);
    // "关外, step 7: go to 永安城", down to what he was at when he got stuck.
    std::string Whereabouts() const;
    void BeginChapter(std::string name);
    // In a dungeon at the lot of the task, or on the map before somebody of the story.
    bool IsAtTheTask() const;

    struct Battle
    {
        GameEventType foes{};
        bool won = false;
        int rounds = 0;
        float foesLeft = 0; // of their life
    };

    stage::Driver& driver;
    Hand hand{driver};
    bool skips = false;             // every line that can be skipped
    bool expectsQuestions = true;   // every answer that he has been given must be used
    bool traces = false;            // prints each step and battle
    bool leads = false;             // with `treats`: he gives every order in battle, not the computer
    bool waits = false;             // he walks up and down for time to pass
    std::deque<ItemIndex> picks;    // what he takes when he is next shown items; otherwise the first
    std::function<void()> regroups; // called whenever he is free again after a battle; it may use the verbs
    std::function<void()> watches;  // called at each new line, and after each step
    std::vector<Battle> battles;    // all that were fought
    // If set, it is given each step of a walkthrough, and may try it more than once.
    std::function<void(const std::function<void()>& step)> perseveres;
    // Whether he takes on these foes of his own accord; without it, all.
    std::function<bool(const GameEvent& foes)> dares;
    // Something on the map that is worth a few steps aside.
    std::function<std::optional<GridPos>()> strays;
    // What he does in a dungeon before he goes to the lot of the task.
    std::function<void()> explores;
    // What he does at a dungeon's black market or blind boxes; false once he is done. Without it he leaves.
    std::function<bool()> deals;
    // What somebody takes in a battle in place of acting (battle/Captain.h).
    std::function<GameItemPtr(const GameActor& fighter, bool hasTime)> treats;
    // What he does while the land has nothing for him.
    std::function<void()> trains;
    ItemIndex seeks = none<ItemIndex>; // for which he trains
    // Sees to it that the purse holds so much, in place of the developer menu.
    std::function<void(int silver)> earns;
    std::vector<std::string> faults; // of log, toasts and lines, each with its whereabouts

private:
    // What he is at while this object exists, with the answers for it. `Done` throws Stuck if any are left
    // that must be used.
    class Step
    {
    public:
        Step(Player& player, std::string what, const Answers& answers = {});
        ~Step();
        void Done() const;

    private:
        Player& player;
        std::deque<std::string> outerAnswers;
    };

    void Settle();
    bool IsFree() const;
    bool Interject();
    void Answer(stage::Object& question);
    void PickItem();
    void TurnCard();
    void FightBattle();
    void PickBoon();
    bool Improvise();
    void NoteFaults();
    void Proofread(const std::string& line);
    void ReadTheLog();
    void Note(const std::string& fault);
    void Press(ShortcutType key);

    bool WalkToNearest(const std::function<std::set<GridPos>()>& goals);
    bool Follow(const PathFindUtil::Route& route);
    bool StrayAside();
    void WalkTo(GridPos goal);
    void FetchACharm();
    void Seek(ItemIndex item, int count);
    void StepAside();
    void Pace(int steps);
    void Reveal(GridPos lot);
    void ExploreTo(GridPos lot, const Answers& answers = {});

    StoryPlayer reader;
    Walker walker{driver, reader};
    Explorer explorer{driver, reader};
    Errors log{stage::LogLevel::Warning};
    std::deque<std::string> answersLeft;
    bool improvises = false;
    std::size_t regroupedAfter = 0; // so many battles
    std::string chapter;
    int stepNumber = 0;
    std::vector<std::string> doing;
};

template <class Enum>
std::string Named(std::string_view verb, Enum member)
{
    return std::string(verb) + " " + std::string(NameOf(member));
}
