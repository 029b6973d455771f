#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Routine.h"
#include "config/Names.h"
#include "foundation/Action.h"
#include "foundation/GridPos.h"

#include <limits>
#include <optional>
#include <string_view>
#include <vector>

class GameBattler;
class GameState;
namespace stage
{
class Figure;
}

// A unit's body on the battle field: where it stands, how it acts and how long that takes, at the
// battle's speed. By itself it shows nothing and keeps time all the same, so battles can be fought
// without a window. The battle's screen derives from it, dresses it and adds numbers and overlays.
class BattlerAnimator : public stage::Component
{
public:
    // Becomes the unit's `animator` and stands on its cell. Its object is destroyed when the unit is.
    explicit BattlerAnimator(GameBattler& battler_);
    // The unit's animator. If it has none, makes a plain one, which shows nothing.
    static BattlerAnimator& Of(GameBattler& battler);
    // Gives it the puppet of its unit, whose tracks set the times from then on.
    stage::Figure& Dress();

    stage::Vec3 GetPosition() const;
    void SetPosition(stage::Vec3 position);
    // The object that turns and leaps, with the puppet and its effects. GetPosition stays on the ground.
    stage::Object& SkeletonTransfrom() const;
    // Both also set the unit's `direction`. A place straight above or below changes nothing.
    void SetDirection(Direction direction);
    void MakeFacePosition(stage::Vec2 place);

    // How high it can leap and still be seen.
    virtual float Headroom() const { return std::numeric_limits<float>::max(); }

    void SetIsMoving(bool isMoving);
    // From cell to cell, `speed` units a second. Only the body moves; the unit's cell is the caller's to set.
    // Ends an earlier walk, whose `arrived` then doesn't come.
    void Walk(std::vector<GridPos> path, float speed, Action<> arrived);
    // It fades away. `done` comes once, also if the body is hidden or destroyed meanwhile.
    virtual void SetDead(Action<> done);

    // Plays "attack", "skill1" to "skill4" or "prop" once; then it stands again. No hit interrupts it.
    void Play(std::string_view track, float speed = 1);
    bool Playing() const { return performing; }
    // Seconds of that track so far. Ask only while it plays.
    float Played() const { return played; }
    // The time in the track of the event with this number; without a number, of the first event. A missing
    // event gets a time shortly ahead, so that no wait for it hangs.
    float TimeOf(std::optional<int> event) const;
    void PauseAnimation(bool pause);

    // The pose of one who is hit by somebody at that place, for a moment. The frozen don't flinch.
    virtual void ShowHurt(stage::Vec2 from);
    // Call it when the unit can act again, or no longer: the frozen rest in a pose of their own.
    void UpdateIdle();
    void SetColor(const stage::Color& color_);
    void SetOpacity(float opacity_);
    virtual void ShowShadow(bool) {}

    // Numbers that rise from it.
    virtual void ShowDamage(int /*value*/, bool /*isCritical*/) {}
    virtual void ShowRecoverHp(int) {}
    virtual void ShowRecoverMp(int) {}

    virtual void AddOverlay(const GameState&) {}
    virtual void RemoveOverlay(const GameState&) {}

protected:
    // A class that overrides these must call them first.
    void OnMade() override;
    void OnFrame() override;

    stage::Handle<GameBattler> battler;
    stage::Handle<stage::Figure> figure;

private:
    void Begin(std::string_view track, float speed);
    void SetIdle();
    void UpdateFigure();
    stage::Routine Walking(std::vector<GridPos> path, float speed, Action<> arrived);

    stage::Handle<stage::Object> skeleton;
    stage::RoutineRun walk;
    stage::Color color;
    float opacity = 1;
    // The track that plays once: seconds played, and its length, which is 0 while the unit stands or walks.
    // `pace` is the speed of any track.
    float played = 0, length = 0, pace = 1;
    bool performing = false, moving = false, isPause = false;
};
