#pragma once

#include "config/Names.h"
#include "foundation/Action.h"
#include "model/GameEnemy.h"
#include "state/progress/GameFetter.h"

class BattleCrtl;
class BattleGrid;
class GameEnemy;
class GameEvent;

namespace Story
{
struct BattleMap;
struct Enemies;
} // namespace Story

// Starts battles and ends them. Whoever asked for a battle gets its result while the field still exists;
// then the party returns to where it was.
class BattleManager
{
public:
    using EndAction = Action<EventTriggerResult>;
    // Hears the result first, and calls its second argument when it is ready. With true, the end action
    // follows and the party returns. With false, this action must leave the battle scene itself.
    using WillEndAction = Action<EventTriggerResult, Action<bool>>;

    // Loads the battle scene. A negative sub type draws a line-up. A map that can't be had is logged and a
    // general one taken. Without enemies, or without any map, `endAction` hears BattleFail at once. If the
    // party has won this battle already, but the game was closed in the middle of the story, it counts as
    // won, unless there is a `willEndAction`.
    static void GotoBattleScene(Story::Enemies enemies, const Story::BattleMap& map, EndAction endAction,
                                WillEndAction willEndAction = {});
    // With the event's line-up, on its map.
    static void GotoBattleScene(const GameEvent& gameEvent, EndAction endAction);

    // The battle that was asked for last.
    static inline GameEventType eventType = none<GameEventType>;
    static inline int subType = 0;
    static inline std::shared_ptr<const BattleGrid> battleGrid;
    // How to win that battle, in words for the player. "" unless it is fought on its foes' own map, and
    // winning there takes a plan.
    static std::string PlanOfGround();
    // How many rounds, as Odds counts them, one fighter has to hold out alone there; 0 if nobody has to.
    static float RoundsAlone();
    // Hands over that battle's enemies. At a second call, or if there are none, gives two wolves.
    static std::vector<std::unique_ptr<GameEnemy>> TakeEnemies();

    // Counts the bonds among those who fight and assist; call it whenever these change.
    static void RefreshFetters(const BattleCrtl& battleCrtl);
    // The bond if it has reached a level in this battle, else nullptr.
    static const GameFetter* GetFetter(FetterIndex fetterIndex);
    // The bonds of all who fight or assist, the highest level first.
    static inline std::vector<GameFetter> gameFetters;

    // Settles a decided battle: statistics, then rewards or lost favour. A victory shows until the player
    // goes on, a defeat calls BattleCallback at once.
    static void BattleEnd(BattleCrtl& battleCrtl, EventTriggerResult result);
    // Reports the result to whoever asked for the battle, and returns to the party's place unless another
    // battle begins. Tests that decide a fight without fighting call only this.
    static void BattleCallback(EventTriggerResult result);
    // If the last battle was lost, shows once how near it was and what would help. The notice waits until the
    // party is back, and stays while a question is open there.
    static void TellDefeat();
    // The battle scene is gone. Whoever still waits for its result is dropped.
    static void BattleLeft();
};
