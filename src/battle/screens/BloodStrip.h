#pragma once

#include "Component.h"
#include "Geometry.h"
#include "foundation/Listeners.h"

#include <optional>

class BattleCamera;
class BattleCrtl;
class GameBattler;
namespace stage
{
class PictureBox;
}

// The HP bar over a unit, with the badge of its side, grade and role, the seals of its states, and a mark
// while it is selected or about to be hit. It goes when the unit has fallen. It sits on the layout
// "Prefab/Battle/BloodStrip".
class BloodStrip : public stage::Component
{
public:
    BloodStrip(GameBattler& battler_, const BattleCrtl& battle_, const BattleCamera& camera_);

private:
    void OnMade() override;
    void OnLateFrame() override;
    void Reload();
    void ShowMarks();
    // The smallest shift from a place, up or a little aside, that clears the strips of all units in front.
    stage::Vec2 ClearOfOthers(stage::Vec2 place) const;
    // How far it sinks into its unit's hair, so that it hides less of the faces behind.
    float SunkAt(stage::Vec2 place) const;
    // What it covers at a place: badge and bar, its seals, a leader's banner.
    std::array<stage::Rect, 3> Covered(stage::Vec2 place) const;

    const stage::Handle<GameBattler> battler;
    const BattleCrtl& battle;
    const BattleCamera& camera;
    Listeners<>::Listening listening;
    // What was just lost stays pale behind the fill for a moment.
    stage::PictureBox *fill = nullptr, *trace = nullptr;
    stage::Object *selectedMark = nullptr, *targetMark = nullptr;
    float hpRate = 0;
    std::optional<stage::Vec2> moved;
    int seals = 0;
    bool leads = false, changed = false;
};
