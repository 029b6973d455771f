#include "foundation/effects/RVAnimation.h"

#include "Object.h"
#include "Time.h"
#include "config/SystemConfig.h"
#include "foundation/CommonTools.h"

using stage::Vec3;

RVAnimation& RVAnimation::MovePositionWithTime(stage::Object& object, Vec3 target, float time,
                                               bool autoRotate, Action<> callback)
{
    return MovePositionWithTime(object, target, time, autoRotate, {}, ParabolaType::RiseAndFall,
                                std::move(callback));
}

RVAnimation& RVAnimation::MovePositionWithTime(stage::Object& object, Vec3 target, float time,
                                               bool autoRotate, Vec3 parabolaVector, Action<> callback)
{
    return MovePositionWithTime(object, target, time, autoRotate, parabolaVector, ParabolaType::RiseAndFall,
                                std::move(callback));
}

RVAnimation& RVAnimation::MovePositionWithTime(stage::Object& object, Vec3 target, float time,
                                               bool autoRotate, Vec3 parabolaVector,
                                               ParabolaType parabolaType, Action<> callback)
{
    RVAnimation& animation = object.Get<RVAnimation>();
    animation.Begin(target, time, 0, autoRotate, std::move(callback));
    animation.SetParabolaVector(parabolaVector, parabolaType);
    return animation;
}

RVAnimation& RVAnimation::MovePositionWithSpeed(stage::Object& object, Vec3 target, float moveSpeed,
                                                bool autoRotate, Action<> callback)
{
    return MovePositionWithSpeed(object, target, moveSpeed, autoRotate, {}, std::move(callback));
}

RVAnimation& RVAnimation::MovePositionWithSpeed(stage::Object& object, Vec3 target, float moveSpeed,
                                                bool autoRotate, Vec3 parabolaVector, Action<> callback)
{
    RVAnimation& animation = object.Get<RVAnimation>();
    const float time = moveSpeed > 0 ? (target - object.position).Length() / moveSpeed : 0;
    animation.Begin(target, time, moveSpeed, autoRotate, std::move(callback));
    animation.SetParabolaVector(parabolaVector, ParabolaType::RiseAndFall);
    return animation;
}

void RVAnimation::Begin(Vec3 target, float time, float speed, bool rotate, Action<> callback)
{
    Enable(true);
    autoRotate = rotate;
    startRotation = Owner().euler.z;
    finishCallback = std::move(callback);
    targetPos = target;
    animationTime = time;
    currentTime = 0;
    moveSpeed = speed;
}

void RVAnimation::SetParabolaVector(Vec3 vector, ParabolaType type)
{
    parabolaVector = vector;
    parabolaType = type;
    currentParabolaVector = {};
    if (autoRotate)
        SetStartFacing();
}

void RVAnimation::SetStartFacing()
{
    const Vec3 way = targetPos - Owner().position;
    const float offset = parabolaVector.Length();
    // A move that takes no time has no starting speed to face along.
    if (offset < 1e-5f || parabolaType == ParabolaType::Fall || animationTime <= 0)
    {
        Face(way);
        return;
    }
    const float rise = parabolaType == ParabolaType::RiseAndFall ? animationTime / 2 : animationTime;
    Face(parabolaVector * (2 / rise) + way * (1 / animationTime));
}

void RVAnimation::Face(stage::Vec2 direction)
{
    Owner().euler = {0, 0, startRotation + CommonTools::AngleOf(direction)};
}

void RVAnimation::OnFrame()
{
    const float passed = stage::Time::FrameSeconds() * static_cast<float>(SystemConfig::BattleAccelerate());
    currentTime += passed;
    const Vec3 before = Owner().position;
    const Vec3 base = before - currentParabolaVector;
    const Vec3 way = targetPos - base;
    const float distance = way.Length();
    const float remaining = animationTime - currentTime;
    const bool bySpeed = moveSpeed > 0;
    if (bySpeed ? passed * moveSpeed >= distance : passed >= remaining)
    {
        Finish();
        return;
    }
    const float share = bySpeed ? passed * moveSpeed / distance : std::min(1.f, passed / remaining);

    const float done = currentTime / animationTime;
    float offset = done * done;
    if (parabolaType == ParabolaType::RiseAndFall)
        offset = 1 - (2 * done - 1) * (2 * done - 1);
    else if (parabolaType == ParabolaType::Rise)
        offset = 1 - (1 - done) * (1 - done);
    currentParabolaVector = parabolaVector * offset;
    Owner().position = base + way * share + currentParabolaVector;
    if (autoRotate)
        Face(Owner().position - before);
}

void RVAnimation::Finish()
{
    Owner().position = parabolaType == ParabolaType::RiseAndFall ? targetPos : targetPos + parabolaVector;
    Enable(false);
    Run(std::exchange(finishCallback, nullptr));
}
