#pragma once

#include "PointerTarget.h"
#include "foundation/GridPos.h"

class BattleCamera;
class BattleCrtl;
class BattleSquares;
class EmbattleManager;
class GameBattler;

// What mouse and finger do on the field: it lies under all other controls. Clicks are commands, a drag
// carries a companion in the formation step and otherwise pans, and the wheel zooms.
class FieldPointer : public stage::PointerTarget
{
public:
    FieldPointer(BattleCrtl& battle_, BattleCamera& camera_, BattleSquares& squares_,
                 EmbattleManager& formation_)
        : battle(battle_), camera(camera_), squares(squares_), formation(formation_)
    {
    }

    bool OnPress(int button) override { return button <= 1; }
    void OnClick(int button) override;
    bool OnDragBegin() override;
    void OnDrag(stage::Vec2 moved) override;
    void OnDragEnd() override;
    bool OnWheel(float steps) override;

private:
    void OnFrame() override;
    // The cell of the unit whose body is pointed at; but an empty cell behind it that is of use is meant
    // itself.
    GridPos MeantCell() const;
    bool IsOfUse(GridPos cell) const;
    // The foremost unit whose body covers a point of the field, or nullptr.
    GameBattler* BodyAt(stage::Vec2 point) const;
    bool LiftAt(stage::Vec2 point);

    BattleCrtl& battle;
    BattleCamera& camera;
    BattleSquares& squares;
    EmbattleManager& formation;
    bool panning = false;
};
