#include "battle/BattleField.h"

#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"

#include <algorithm>
#include <cstdlib>

BattleField::BattleField()
{
    current = this;
}

BattleField::~BattleField()
{
    Leave();
}

void BattleField::Leave()
{
    if (current == this)
        current = nullptr;
}

Action<> BattleField::WhileItLasts(Action<> action)
{
    return [battle = CurrentNumber(), action = std::move(action)]
    {
        if (battle == CurrentNumber() && Running() == current)
            Run(action);
    };
}

// Who stands

void BattleField::EachAlive(const GameBattler& owner, TargetType whom, FunctionRef<void(GameBattler&)> visit)
{
    if (!current)
        return;
    const auto each = [&](const auto& side)
    {
        for (GameBattler* battler : side)
            if (owner.CheckCanEffectBattler(whom, *battler))
                visit(*battler);
    };
    each(current->aliveActorList);
    each(current->aliveEnemyList);
}

static std::vector<GameBattler*> ListAlive(const GameBattler& owner, TargetType whom)
{
    std::vector<GameBattler*> list;
    BattleField::EachAlive(owner, whom, [&](GameBattler& battler) { list.push_back(&battler); });
    return list;
}

std::vector<GameBattler*> BattleField::GetAliveEmeny(const GameBattler& battler)
{
    return ListAlive(battler, TargetType::Enemy);
}

std::vector<GameBattler*> BattleField::GetAliveFriends(const GameBattler& battler)
{
    return ListAlive(battler, TargetType::Friend);
}

std::vector<GameBattler*> BattleField::aliveBattlerList() const
{
    std::vector<GameBattler*> all(aliveActorList.begin(), aliveActorList.end());
    all.insert(all.end(), aliveEnemyList.begin(), aliveEnemyList.end());
    return all;
}

// Geometry

int BattleField::GetTilemapDistance(GridPos a, GridPos b)
{
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

int BattleField::GetTilemapAroundDistance(GridPos a, GridPos b)
{
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
}

int BattleField::GetBattlerDistanceInTilemap(const GameBattler& a, const GameBattler& b)
{
    return GetTilemapDistance(a.currentPos, b.currentPos);
}

int BattleField::GetBattlerAroundDistanceInTilemap(const GameBattler& a, const GameBattler& b)
{
    return GetTilemapAroundDistance(a.currentPos, b.currentPos);
}

stage::Vec3 BattleField::GetPosWithTilemapLocation(GridPos cell)
{
    const auto x = static_cast<float>(cell.x), y = static_cast<float>(cell.y);
    return {(x - y) * 0.5f, (x + y) * 0.25f + 0.25f, GetFitZ(x, y)};
}

GridPos BattleField::GetPosInTilemap(stage::Vec2 position)
{
    return {Round(position.x + 2 * position.y - 0.5f), Round(2 * position.y - position.x - 0.5f)};
}

// Squares

SquareManager& BattleField::GetSquare(GridPos pos)
{
    return squareDic.try_emplace(pos, pos).first->second;
}

std::array<SquareManager*, 4> BattleField::GetAdjacentBlock(GridPos pos)
{
    std::array<SquareManager*, 4> squares{};
    std::ranges::transform(steps, squares.begin(), [&](GridPos step) { return &GetSquare(pos + step); });
    return squares;
}

GameBattler* BattleField::GetBattler(GridPos pos) const
{
    const auto found = squareDic.find(pos);
    return found == squareDic.end() ? nullptr : found->second.battler;
}

static bool Opposes(const GameBattler* other, const GameBattler& battler)
{
    return other && other->IsActor() != battler.IsActor();
}

bool BattleField::TouchesOpponent(GridPos pos, const GameBattler& battler) const
{
    return std::ranges::any_of(steps, [&](GridPos step) { return Opposes(GetBattler(pos + step), battler); });
}

int BattleField::GetMovePointCost(GridPos pos, const GameBattler& mover) const
{
    if (!PosPassable(pos))
        return -1;
    if (mover.IgnoreZOC())
        return stepCost;
    if (Opposes(GetBattler(pos), mover))
        return -1;
    return TouchesOpponent(pos, mover) ? MaxMoveCost + stepCost : stepCost;
}

void BattleField::Vacate(const GameBattler& battler)
{
    if (GetBattler(battler.currentPos) == &battler)
        GetSquare(battler.currentPos).SetBattler(nullptr);
}

void BattleField::Place(GameBattler& battler, GridPos pos, Direction direction)
{
    Vacate(battler);
    GetSquare(pos).SetBattler(&battler);
    battler.roundStartPos = pos;
    battler.direction = direction;
    battler.SetTilemapPos(pos);
    battler.ActionRestart();
}

void BattleField::SetBattlerTilemapPos(GameBattler& battler, GridPos pos)
{
    Vacate(battler);
    battler.SetTilemapPos(pos);
    GetSquare(pos).SetBattler(&battler);
    UpdateHalo(battler);
    battler.AttributeChangeNotify();
}

// Auras

void BattleField::UpdateHalo(GameBattler& battler)
{
    const auto battlers = aliveBattlerList();
    for (const auto& halo : battler.haloList)
        halo->UpdateHaloEffect(battler, battlers);
    for (GameBattler* owner : battlers)
        for (const auto& halo : owner->haloList)
        {
            if (!owner->CheckCanEffectBattler(halo->targetType, battler))
                continue;
            const int distance = GetTilemapDistance(owner->GetTilemapPos(), battler.GetTilemapPos());
            if (battler.IsDead() || distance > halo->scope)
                halo->RemoveEffectBattler(battler);
            else
                halo->AddEffectBattler(battler);
        }
}

void BattleField::UpdateAllHalo()
{
    const auto battlers = aliveBattlerList();
    for (GameBattler* battler : battlers)
        for (const auto& halo : battler->haloList)
            halo->UpdateHaloEffect(*battler, battlers);
}
