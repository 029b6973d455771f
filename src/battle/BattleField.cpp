#include "battle/BattleField.h"

#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "model/GameEnemy.h"

#include <algorithm>
#include <cstdlib>

void SquareManager::SetBattler(GameBattler* newBattler)
{
    battler = newBattler;
    if (battler)
        battler->currentPos = pos;
}

BattleField::BattleField()
{
    current = this;
}

BattleField::~BattleField()
{
    if (current == this)
        current = nullptr;
}

Action<> BattleField::WhileItLasts(Action<> action)
{
    return [battle = CurrentNumber(), action = std::move(action)]
    {
        if (battle == CurrentNumber())
            Run(action);
    };
}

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
    const auto right = static_cast<float>(cell.x - cell.y), up = static_cast<float>(cell.x + cell.y);
    return {right * 0.5f, up * 0.25f + 0.25f, up * 0.001f - 2};
}

GridPos BattleField::GetPosInTilemap(stage::Vec2 position)
{
    return {Round(position.x + 2 * position.y - 0.5f), Round(2 * position.y - position.x - 0.5f)};
}

SquareManager& BattleField::GetSquare(GridPos pos)
{
    auto& square = squareDic[pos];
    if (!square)
        square = std::make_unique<SquareManager>(pos);
    return *square;
}

bool BattleField::PosCanMoveOn(int x, int y)
{
    return !hasBlockInTilemap(x, y) && !GetSquare({x, y}).battler;
}

void BattleField::SetBattlerTilemapPos(GameBattler& battler, GridPos pos)
{
    GetSquare(battler.currentPos).SetBattler(nullptr);
    battler.SetTilemapPos(pos);
    GetSquare(pos).SetBattler(&battler);
    UpdateHalo(battler);
    battler.AttributeChangeNotify();
}

std::vector<GameBattler*> BattleField::aliveBattlerList() const
{
    std::vector<GameBattler*> all(aliveActorList.begin(), aliveActorList.end());
    all.insert(all.end(), aliveEnemyList.begin(), aliveEnemyList.end());
    return all;
}

std::vector<GameBattler*> BattleField::GetAliveEmeny(const GameBattler& battler) const
{
    if (battler.IsActor())
        return {aliveEnemyList.begin(), aliveEnemyList.end()};
    return {aliveActorList.begin(), aliveActorList.end()};
}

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
