#pragma once

#include "Geometry.h"
#include "foundation/Action.h"
#include "foundation/GridPos.h"

#include <map>
#include <memory>
#include <vector>

class GameActor;
class GameBattler;
class GameEnemy;

// One cell of the battle's grid.
class SquareManager
{
public:
    explicit SquareManager(GridPos pos_) : pos(pos_) {}

    GridPos GetPos() const { return pos; }
    // Who stands here takes this for their own place.
    void SetBattler(GameBattler* newBattler);

    GameBattler* battler = nullptr;

private:
    GridPos pos;
};

// Where a battle is fought and who still stands there. Battle control adds turns, scene and
// player; blows can also be exchanged without any of these.
class BattleField
{
public:
    BattleField();
    virtual ~BattleField();
    BattleField(const BattleField&) = delete;
    BattleField& operator=(const BattleField&) = delete;

    // The battle that is being fought; nullptr outside battles.
    static BattleField* Current() { return current; }
    // The same action, but it does nothing once this battle has been left.
    static Action<> WhileItLasts(Action<> action);

    static int GetTilemapDistance(GridPos a, GridPos b);
    // Steps that may go aslant.
    static int GetTilemapAroundDistance(GridPos a, GridPos b);
    static int GetBattlerDistanceInTilemap(const GameBattler& a, const GameBattler& b);
    static int GetBattlerAroundDistanceInTilemap(const GameBattler& a, const GameBattler& b);
    // Between a cell and the place of its centre in the scene.
    static stage::Vec3 GetPosWithTilemapLocation(GridPos cell);
    static GridPos GetPosInTilemap(stage::Vec2 position);

    SquareManager& GetSquare(GridPos pos);
    // Nothing bars the cell, and nobody stands there.
    bool PosCanMoveOn(int x, int y);
    // Moves a unit at once, and the auras with it.
    void SetBattlerTilemapPos(GameBattler& battler, GridPos pos);

    // The party first.
    std::vector<GameBattler*> aliveBattlerList() const;
    // The living of the other side.
    std::vector<GameBattler*> GetAliveEmeny(const GameBattler& battler) const;
    void UpdateHalo(GameBattler& battler);
    void UpdateAllHalo();

    std::vector<GameActor*> aliveActorList;
    std::vector<GameEnemy*> aliveEnemyList;
    bool battleEnd = false;

protected:
    virtual bool hasBlockInTilemap(int, int) const { return false; }

private:
    // The next battle may lie in the memory of the last one, but it has a number of its own.
    static int CurrentNumber() { return current ? current->number : 0; }

    static inline BattleField* current = nullptr;
    static inline int battles = 0;
    const int number = ++battles;
    std::map<GridPos, std::unique_ptr<SquareManager>> squareDic;
};
