#pragma once

#include "Component.h"
#include "Geometry.h"

class GameState;

// A unit's figure on the battle field, as far as the rules see it. Units without one fight all
// the same; nobody watches.
class BattlerAnimator : public stage::Component
{
public:
    virtual stage::Vec3 GetPosition() const = 0;
    virtual void SetPosition(stage::Vec3 position) = 0;
    virtual void SetColor(const stage::Color& color) = 0;
    // The pose of one who is hit, for a moment.
    virtual void ShowHurt() = 0;
    // It can act again, or no longer. The frozen rest in a pose of their own.
    virtual void UpdateIdle() = 0;

    // Numbers that rise from it.
    virtual void ShowDamage(int value, bool isCritical) = 0;
    virtual void ShowRecoverHp(int value) = 0;
    virtual void ShowRecoverMp(int value) = 0;

    virtual void AddOverlay(const GameState& state) = 0;
    virtual void RemoveOverlay(const GameState& state) = 0;
};
