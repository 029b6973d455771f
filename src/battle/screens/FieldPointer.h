#pragma once

#include "PointerTarget.h"
#include "foundation/GridPos.h"

#include <optional>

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
    // The cell that the pointer means: CellFor the unit whose figure or cell is under it, else the cell
    // itself.
    GridPos MeantCell() const;
    // The cell to click for this unit: when aiming, the nearest one at which the skill hits it; otherwise,
    // and out of the skill's reach, its own. Nothing for a unit that the skill never affects.
    std::optional<GridPos> CellFor(const GameBattler& unit) const;
    // Whose body hides all of a cell that the aimed leap can land on, while the leap can't hit them; mostly
    // nobody. They grow faint, and a click on their body, but not on their head, means the cell.
    const GameBattler* HiderOf(GridPos landing) const;
    // The unit seen at a point of the field, or nullptr. Where units overlap, a head wins over a
    // body in front of it.
    GameBattler* BodyAt(stage::Vec2 point) const;
    void LookAtFoe();
    void LiftAt(stage::Vec2 point);
    bool Pans() const;

    BattleCrtl& battle;
    BattleCamera& camera;
    BattleSquares& squares;
    EmbattleManager& formation;
};
