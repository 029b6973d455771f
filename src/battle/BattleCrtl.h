#pragma once

#include "Component.h"
#include "battle/AIController.h"
#include "battle/BattleField.h"
#include "battle/BattlePath.h"
#include "battle/BattleShow.h"
#include "foundation/Listeners.h"
#include "model/GameEnemy.h"
#include "model/GameItem.h"

#include <optional>

class BattleGrid;

// One battle, from the formation step to its result: who fights, whose turn it is, and the commands that
// player and computer give. It needs no window. A screen adds it to its scene, listens, calls BattlePrepare
// and, after the formation step, BattleStart.
class BattleCrtl : public stage::Component, public BattleField
{
public:
    // Takes the enemies and the map that BattleManager holds.
    explicit BattleCrtl(BattleShow show_);

    // Setting up (BattleCrtl.cpp)

    // Places both sides on the map.
    void BattlePrepare();
    // Begins the first round with whoever is in `actorList`. Refused a second time, and without anybody.
    void BattleStart();
    // Makes the unit's figure on first use.
    BattlerAnimator& GetBattlerAnimator(GameBattler& battler);
    void Place(GameBattler& battler, GridPos pos, Direction direction) override;
    bool PosPassable(GridPos pos) const override;

    const BattleShow show;
    const std::shared_ptr<const BattleGrid> battleGrid;
    // All who came to fight, the fallen too. The formation step may change the first two lists.
    std::vector<GameActor*> actorList;
    std::vector<GameActor*> assistActorList; // with nullptr for an empty place
    std::vector<std::unique_ptr<GameEnemy>> enemyList;
    bool battleStart = false;

    // Rounds and turns (BattleRounds.cpp)

    // Whether the computer plays the party. It is saved with the game.
    static bool& AutoBattle();
    // Call it after changing AutoBattle. False if the computer can take over only with the next unit, since
    // the party's action is still under way.
    bool AutoBattleSwitch();
    // The selected unit, `battler`, pays for a skill and casts it at a cell; then the turn passes on. The
    // caller has checked that the unit can use it.
    void ProcessAction(GameBattler& battler, GameSkillPtr skill, GridPos aimed);
    // Ends the selected unit's action, clears the dead away and passes the turn on.
    void MakeActionFinish();
    // The party gives up, which takes all its life: a defeat, also in the formation step. Refused once no
    // enemy is left.
    void Escape();
    // The share of its life that the party had when the battle began, and when it gave up.
    float lifeBrought = 1, lifeGivenUp = 0;
    int dosesBrought = 0; // healing medicine in the bag when the battle began

    int round = 0; // from 1 on
    bool isActorRound = false;

    // Commands of both players (BattleCommands.cpp)

    // Deselects anybody else, and shows this unit's reach and its bar.
    void SelectBattler(GameBattler& battler);
    // Takes back the unit's walks, unless it has acted or ended its action since.
    void DeselectBattler();
    // Sends the selected unit to a cell within its reach. Does nothing for any other cell.
    void MakeSelectActorMove(GridPos cell);
    // Those on these cells whom the skill affects, in the order of the cells.
    std::vector<GameBattler*> GetSkillTargetList(const GameBattler& caster, const GameSkill& skill,
                                                 const std::vector<GridPos>& cells) const;
    // Those whom `selectSkill`, which must be set, hits if it is aimed at this cell.
    std::vector<GameBattler*> HitIfAimedAt(GridPos cell) const;

    GameBattler* selectBattler = nullptr;
    // What is being aimed; null otherwise. With an item, the skill is the item's.
    GameSkillPtr selectSkill;
    GameItemPtr selectItem;
    std::vector<GridPos> moveSquareList;    // where the selected unit can go
    std::vector<GridPos> castingSquareList; // where the skill can be aimed
    std::vector<GridPos> targetSquareList;  // what it would hit
    std::optional<GridPos> targetSquare;    // under the pointer, if the unit can go or aim there

    // Commands of the player (BattleInput.cpp). They are refused unless TakesCommands.

    // It is the party's turn, and auto battle is off.
    bool UICanTouch() const;
    // UICanTouch, and nobody walks, acts, falls or is led by the computer.
    bool TakesCommands() const;
    // The cell under the pointer; none while that is over a bar.
    void mouseMove(std::optional<GridPos> cell);
    // Casts at the cell, selects who stands there, walks there or deselects. Needs no mouseMove before it.
    void OnClick(GridPos cell);
    // Undoes one step: the aiming, else the walk, else the selection. On the way it takes an order back.
    void OnClickRight();
    // Selects the next companion who can still act.
    void SelectNext();
    // Carries an order out, at once or when the selected companion has arrived. Of several given on the way,
    // only the newest counts.
    void Order(Action<> order);
    // Let the selected companion aim. What they can't use is refused with a toast.
    void ChooseSkill(const GameSkillPtr& skill);
    void ChooseItem(const GameItemPtr& item);
    // Ends the selected companion's action. One who is out of control is played by the computer instead.
    void ChooseEnd();
    // Ends the party's turn, but whoever is out of control still acts. While somebody walks or acts, a toast
    // says that it can't be done.
    void EndBattlersAction();

    // What a screen shows

    enum class Highlight
    {
        Move,        // within reach
        Target,      // pointed at, or about to be hit
        TargetScope, // can be aimed at
        Place        // a start cell, in the formation step
    };
    // All passable cells that have a colour now.
    std::map<GridPos, Highlight> GetHighlights() const;
    // The computer leads a unit that hasn't begun to walk or strike. Screens don't show its reach and its bar
    // yet: if it then stays where it is, or does nothing, they would only flash.
    bool ComputerThinks() const { return ai.Leads() && !SelectionIs(ActionState::Moving); }

    // Which bar shows `selectBattler`.
    enum class Bar
    {
        None,
        Operation,
        Info
    };
    Bar shownBar = Bar::None;
    // Another bar or unit is to be shown, or an action has changed what the bar shows.
    Listeners<> barChanged;

    // The units are ready and the first round is about to begin.
    Listeners<> started;
    // A side's turn has begun: see `isActorRound` and `round`.
    Listeners<> roundStarted;
    // Whom the camera is to follow; nullptr for nobody.
    Listeners<GameBattler*> cameraFollows;
    // A unit begins a cast.
    Listeners<GameBattler&, const GameSkill&> castBegan;
    // Nobody of the party stands any more, but a foe does. The battle ends when the last figure has faded.
    bool PartyHasFallen() const;
    // A fallen unit has faded, and its figure is hidden.
    Listeners<GameBattler&> battlerFell;
    // Just before the settlement.
    Listeners<EventTriggerResult> decided;

private:
    void OnDestroyed() override;
    bool GoesOn() const override { return !battleEnd && Showing(); }

    void GiveBonds();

    std::vector<GameBattler*> ActingSide() const;
    void StartRound();
    void EndRound();
    void StartAutoBattle();
    void FinishAction(GameBattler& battler, const GameItemPtr& item);
    void HandOver();
    GameBattler* NextToAct() const;
    void AutoSelectNextActor(const GameBattler* previous);

    // Deaths and the end (BattleDeaths.cpp)
    void checkBattlerIsDead(Action<> next);
    void DealWithDeadBattler(GameBattler& battler, Action<> gone);
    bool CheckBattleEnd();
    void Decide(EventTriggerResult result);

    void ShowBar(Bar bar);
    void ShowReach();
    void ShowMoveScope(BattlePath::Scope scope);
    void ClearChoice();
    void SelectBattlerMoveToCurrentPos(); // back to its roundStartPos
    void Arrive(GridPos cell);
    bool SelectionIs(ActionState state) const;

    bool AwaitsOrder() const;
    void Confirm();
    void Aim(GameSkillPtr skill, GameItemPtr item);

    AIController ai{*this};
    BattlePath::Scope moveGridList;
    Action<> onArrival; // the order that waits for it
    int fading = 0;     // the fallen whom the turn still waits for
};
