#pragma once

#include "Camera.h"
#include "Routine.h"

#include <vector>

class BattleGrid;

// The view of a battle. It never leaves the map, and glides after whom it follows only as far as it must. By
// itself it keeps all ground that one can stand on between the controls over and under the field, if it fits.
class BattleCamera : public stage::Component
{
public:
    explicit BattleCamera(const BattleGrid& grid);

    // Glides as near as it can while units on these places stay in view. Panning or zooming ends that.
    void CloseIn(const std::vector<stage::Vec2>& places);
    // Nullptr ends it.
    void CameraFollow(stage::Object* target_) { target = target_; }
    bool CameraIsFollowing() const { return static_cast<bool>(target); }
    // Moves the ground by so many units of the canvas.
    void Pan(stage::Vec2 moved);
    // One step out for a wheel turned forward, one in for the other way.
    void Zoom(float wheel);
    // A short jolt for a heavy blow. For a second after one it does nothing, since steady shaking makes
    // people ill.
    void Shake() { shaking = shaking < -1 ? shakeTime : shaking; }

    stage::Vec2 ToWorld(stage::Vec2 windowPixels) const { return camera->ToWorld(windowPixels); }
    stage::Vec2 ToWindow(stage::Vec2 world) const { return camera->ToWindow(world); }
    // How high the controls over the field leave the view free, in the world.
    float Top() const { return camera->Seen().y + camera->Seen().height * (1 - over); }
    // How large things look: 1 where a man is a sixth of the screen high.
    float Nearness() const { return minOrthographicSize / camera->halfHeight; }

private:
    void OnMade() override;
    void OnFrame() override;
    stage::Routine ClosingIn(stage::Vec2 to, float size);
    // The y for the middle of the view. If all the ground fits between the controls, this is `before`, moved
    // just far enough that they cover nobody. Otherwise it is `wanted`, as far as no gap opens between
    // the controls and the ground.
    float BetweenControls(float before, float wanted) const;
    void Glide();
    void moveMainCamera(stage::Vec2 to);

    static constexpr float minOrthographicSize = 3, maxOrthographicSize = 5, orthographicSizeDelta = 0.1f;
    static constexpr float shakeTime = 0.22f;

    const stage::Rect mapBounds;
    const float startSize;
    float nearEdge = 0, farEdge = 0; // of the ground that one can stand on
    // What lies over and under the field, as shares of the view: at first the bonds and the party's list.
    float over = 0.159f, under = 0.163f;
    stage::Camera* camera = nullptr;
    stage::Handle<stage::Object> target;
    stage::RoutineRun closingIn;
    stage::Vec2 middle; // of the view, without the jolt
    float shaking = -1; // for so many seconds more; below 0 it rests
};
