#pragma once

#include "Component.h"
#include "Geometry.h"
#include "foundation/Action.h"

// How a curved move leaves the straight path: out and back again; out by the full offset, ever slower; or
// out, ever faster. The last two end at the target plus the offset.
enum class ParabolaType
{
    RiseAndFall,
    Rise,
    Fall
};

// Moves an object's local position to a target, straight or with a parabolic offset, at the battle's speed. A
// new move on the same object replaces the running one, whose callback never comes. With `autoRotate` the
// object faces its way, on top of the turn that it has when the move begins; so turn it back before another
// such move.
class RVAnimation : public stage::Component
{
public:
    using Vec3 = stage::Vec3;

    static RVAnimation& MovePositionWithTime(stage::Object& object, Vec3 target, float time, bool autoRotate,
                                             Action<> callback);
    static RVAnimation& MovePositionWithTime(stage::Object& object, Vec3 target, float time, bool autoRotate,
                                             Vec3 parabolaVector, Action<> callback);
    static RVAnimation& MovePositionWithTime(stage::Object& object, Vec3 target, float time, bool autoRotate,
                                             Vec3 parabolaVector, ParabolaType parabolaType,
                                             Action<> callback);
    static RVAnimation& MovePositionWithSpeed(stage::Object& object, Vec3 target, float moveSpeed,
                                              bool autoRotate, Action<> callback);
    static RVAnimation& MovePositionWithSpeed(stage::Object& object, Vec3 target, float moveSpeed,
                                              bool autoRotate, Vec3 parabolaVector, Action<> callback);
    // Gives the move that has just begun another offset.
    void SetParabolaVector(Vec3 parabolaVector, ParabolaType parabolaType);

private:
    void OnFrame() override;
    void Begin(Vec3 target, float time, float speed, bool rotate, Action<> callback);
    void SetStartFacing();
    void Face(stage::Vec2 direction);
    void Finish();

    float animationTime = 0, currentTime = 0; // seconds at the battle's speed
    float moveSpeed = 0;                      // 0 for a move in a given time
    Vec3 parabolaVector, currentParabolaVector, targetPos;
    ParabolaType parabolaType = ParabolaType::RiseAndFall;
    float startRotation = 0;
    bool autoRotate = false;
    Action<> finishCallback;
};
