#pragma once

#include "model/GameState.h"

// What a unit carries from the auras around it: a stack for each aura of this kind that reaches it.
class GameHaloState : public GameState
{
public:
    explicit GameHaloState(GameHalo& halo);

    int Count() const override;
    // The bonuses of the oldest aura and of the kind of state, times Count().
    float GetExtraAttr(AttributeType type) const override;

    bool Holds(const GameHalo& halo) const;
    void AddCount(GameHalo& halo);
    // False once no aura is left.
    bool Remove(const GameHalo& halo);
};
