#include "model/GameHalo.h"

#include "battle/BattleField.h"
#include "model/GameBattler.h"

#include <algorithm>

GameHalo::GameHalo(StateIndex stateIndex_, int scope_, TargetType targetType_)
    : stateIndex(stateIndex_), scope(scope_), targetType(targetType_)
{
}

void GameHalo::UpdateHaloEffect(GameBattler& owner, const std::vector<GameBattler*>& battlers)
{
    if (owner.IsDead())
    {
        ClearEffect();
        return;
    }
    const auto near = [&](const GameBattler& battler)
    {
        return BattleField::GetTilemapDistance(owner.GetTilemapPos(), battler.GetTilemapPos()) <= scope;
    };
    const auto bearers = effectBattlers;
    for (const auto& battler : bearers)
        if (battler && (battler->IsDead() || !near(*battler)))
            RemoveEffectBattler(*battler);
    for (GameBattler* battler : battlers)
        if (owner.CheckCanEffectBattler(targetType, *battler) && near(*battler))
            AddEffectBattler(*battler);
}

void GameHalo::AddEffectBattler(GameBattler& battler)
{
    if (std::ranges::find(effectBattlers, stage::Handle(battler)) != effectBattlers.end())
        return;
    effectBattlers.emplace_back(battler);
    battler.AddHaloState(*this);
}

void GameHalo::RemoveEffectBattler(GameBattler& battler)
{
    if (std::erase(effectBattlers, stage::Handle(battler)))
        battler.RemoveHaloState(*this);
}

void GameHalo::ClearEffect()
{
    const auto bearers = effectBattlers;
    for (const auto& battler : bearers)
        if (battler)
            RemoveEffectBattler(*battler);
}
