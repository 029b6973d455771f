#pragma once

#include "Geometry.h"
#include "battle/SquareManager.h"
#include "config/Names.h"
#include "foundation/Action.h"
#include "foundation/FunctionRef.h"
#include "foundation/telling/GameRewards.h"

#include <array>
#include <map>
#include <vector>

class GameActor;
class GameEnemy;

// Where a battle is fought and who still stands there: what skills need to know of it. BattleCrtl adds
// the map, the turns and the players; blows can also be exchanged without any of these.
class BattleField
{
public:
    // It becomes the current field, in place of any other.
    BattleField();
    virtual ~BattleField();
    BattleField(const BattleField&) = delete;
    BattleField& operator=(const BattleField&) = delete;

    // The field of the present battle, also while its result is shown; nullptr outside battles.
    static BattleField* Current() { return current; }
    // The same, but nullptr once the battle is decided or its scene is closing.
    static BattleField* Running() { return current && current->GoesOn() ? current : nullptr; }
    // Each battle has a number of its own; 0 outside battles. The field's address doesn't tell battles
    // apart, since the next one may lie in the same memory.
    static int CurrentNumber() { return current ? current->number : 0; }
    // The same action, but it does nothing once this battle is decided or left.
    static Action<> WhileItLasts(Action<> action);

    // Visits the living who are friends or enemies of the owner, as `whom` says, the party first. It
    // allocates nothing, and visits nobody outside battles. Those who have just fallen count until the
    // action is over.
    static void EachAlive(const GameBattler& owner, TargetType whom, FunctionRef<void(GameBattler&)> visit);
    // Whom EachAlive visits, as a list: the other side, or the unit's own side with the unit itself.
    static std::vector<GameBattler*> GetAliveEmeny(const GameBattler& battler);
    static std::vector<GameBattler*> GetAliveFriends(const GameBattler& battler);

    static int GetTilemapDistance(GridPos a, GridPos b);
    // In steps that may also be diagonal.
    static int GetTilemapAroundDistance(GridPos a, GridPos b);
    static int GetBattlerDistanceInTilemap(const GameBattler& a, const GameBattler& b);
    static int GetBattlerAroundDistanceInTilemap(const GameBattler& a, const GameBattler& b);
    // Convert between a cell and the place of its centre in the scene.
    static stage::Vec3 GetPosWithTilemapLocation(GridPos cell);
    static GridPos GetPosInTilemap(stage::Vec2 position);
    // The depth of what stands on a cell, or between cells.
    static float GetFitZ(float x, float y) { return (x + y) * 0.001f - 2; }

    // From a cell to its four neighbours.
    static constexpr std::array<GridPos, 4> steps{{{-1, 0}, {1, 0}, {0, -1}, {0, 1}}};
    // Any cell has a square, also off the map. It is made on first use and lasts as long as the field.
    SquareManager& GetSquare(GridPos pos);
    // The squares of the four neighbours. Nobody calls it yet.
    std::array<SquareManager*, 4> GetAdjacentBlock(GridPos pos);
    // Who stands on a cell, or nullptr.
    GameBattler* GetBattler(GridPos pos) const;
    // There is land, and no obstacle on it.
    virtual bool PosPassable(GridPos) const { return true; }
    // Passable, and nobody stands there.
    bool PosCanMoveOn(GridPos pos) const { return PosPassable(pos) && !GetBattler(pos); }
    // Somebody of the other side stands on one of the four cells around it.
    bool TouchesOpponent(GridPos pos, const GameBattler& battler) const;

    static constexpr int stepCost = 10, MaxMoveCost = 10000;
    // The move points for a step onto a cell; -1 if it is barred. MaxMoveCost is added in an opponent's zone
    // of control, where a move ends.
    int GetMovePointCost(GridPos pos, const GameBattler& mover) const;

    // Sets a unit down before the battle begins, ready to act. The cell must be free.
    virtual void Place(GameBattler& battler, GridPos pos, Direction direction);
    // Moves a unit at once, and the auras with it. The cell must be free. Deselecting can still take it back
    // to its `roundStartPos`.
    void SetBattlerTilemapPos(GameBattler& battler, GridPos pos);
    // Frees the unit's square, if it stands there.
    void Vacate(const GameBattler& battler);

    // The party first.
    std::vector<GameBattler*> aliveBattlerList() const;
    // Settles anew whom a unit's auras reach, and whose auras reach the unit.
    void UpdateHalo(GameBattler& battler);
    void UpdateAllHalo();

    // BattleCrtl::BattleStart fills these; on a plain field the caller does. Place adds nobody to them.
    std::vector<GameActor*> aliveActorList;
    std::vector<GameEnemy*> aliveEnemyList;
    // The result is decided.
    bool battleEnd = false;
    // What skills add to the spoils of a victory.
    GameRewards extraRewards;

protected:
    virtual bool GoesOn() const { return !battleEnd; }
    // From now on it is no longer the current field.
    void Leave();

private:
    static inline BattleField* current = nullptr;
    static inline int battles = 0;
    const int number = ++battles;
    std::map<GridPos, SquareManager> squareDic;
};
