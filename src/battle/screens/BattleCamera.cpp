#include "battle/screens/BattleCamera.h"

#include "Canvas.h"
#include "Time.h"
#include "battle/BattleGrid.h"

using namespace stage;

BattleCamera::BattleCamera(const BattleGrid& grid)
    : mapBounds(grid.mapBounds), startSize(grid.startSize),
      middle(grid.startPoint.value_or(mapBounds.Centre()))
{
}

void BattleCamera::OnMade()
{
    camera = &Owner().Add<Camera>();
    camera->bounds = mapBounds;
    camera->size = std::clamp(startSize, minOrthographicSize, maxOrthographicSize);
    moveMainCamera(middle);
}

void BattleCamera::OnFrame()
{
    if (target)
        Glide();
    shaking = std::max(shaking - Time::Frame(), 0.f);
    const float jolt = 0.06f * shaking / shakeTime;
    Owner().position = middle + Vec2{std::sin(shaking * 95), std::cos(shaking * 70)} * jolt;
}

// Whoever stands near the middle of the view doesn't move it: the field should hold still under the pointer.
void BattleCamera::Glide()
{
    constexpr float rate = 7, closeEnough = 0.01f;
    const Vec2 leeway{camera->size * 0.8f, camera->size * 0.3f};
    const Vec2 away = Vec2(target->ScenePosition()) + Vec2{0, 0.3f} - middle;
    const Vec2 beyond =
        away - Vec2{std::clamp(away.x, -leeway.x, leeway.x), std::clamp(away.y, -leeway.y, leeway.y)};
    if (beyond.Length() > closeEnough)
        moveMainCamera(middle + beyond * (1 - std::exp(-rate * Time::Frame())));
}

void BattleCamera::moveMainCamera(Vec2 to)
{
    Owner().position = to;
    middle = camera->Seen().Centre();
    Owner().position = middle;
}

void BattleCamera::Pan(Vec2 moved)
{
    moveMainCamera(middle - moved * (2 * camera->size / Canvas::size.y));
}

void BattleCamera::Zoom(float wheel)
{
    const float wholeMap = std::min(mapBounds.height, mapBounds.width * Canvas::size.y / Canvas::size.x) / 2;
    const float widest = std::clamp(wholeMap, minOrthographicSize, maxOrthographicSize);
    camera->size =
        std::clamp(camera->size + std::copysign(orthographicSizeDelta, wheel), minOrthographicSize, widest);
    moveMainCamera(middle);
}
