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
    if (target && !closingIn.Running())
        Glide();
    shaking = std::max(shaking - Time::Frame(), 0.f);
    const float jolt = 0.06f * shaking / shakeTime;
    Owner().position = middle + Vec2{std::sin(shaking * 95), std::cos(shaking * 70)} * jolt;
}

void BattleCamera::CloseIn(const std::vector<Vec2>& places)
{
    // Room for the bodies, and for the buttons over them and the bar under them.
    constexpr float aside = 1, above = 2.4f, below = 1.6f;
    const auto [left, right] = std::ranges::minmax(places, {}, &Vec2::x);
    const auto [low, high] = std::ranges::minmax(places, {}, &Vec2::y);
    const Rect all{left.x - aside, low.y - below, right.x - left.x + 2 * aside,
                   high.y - low.y + above + below};
    const float needed = std::max(all.height, all.width * Canvas::size.y / Canvas::size.x) / 2;
    // What room is left goes to the backdrop rather than to bare ground.
    const float size = std::clamp(needed, minOrthographicSize, camera->size);
    const float spare = std::max(size - all.height / 2, 0.f);
    closingIn = Owner().Run(ClosingIn(all.Centre() + Vec2{0, spare / 2}, size));
}

Routine BattleCamera::ClosingIn(Vec2 to, float size)
{
    constexpr float seconds = 0.6f;
    const Vec2 from = middle;
    const float sizeBefore = camera->size;
    for (float share = 0; share < 1;)
    {
        co_await NextFrame();
        share = std::min(share + Time::Frame() / seconds, 1.f);
        const float eased = share * share * (3 - 2 * share);
        camera->size = std::lerp(sizeBefore, size, eased);
        moveMainCamera(from + (to - from) * eased);
    }
}

// Whoever stands near the middle of the view doesn't move it: the field should hold still under the pointer.
void BattleCamera::Glide()
{
    constexpr float rate = 7, closeEnough = 0.01f;
    const Vec2 leeway{camera->size * 1.15f, camera->size * 0.35f};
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
    closingIn.Stop();
    moveMainCamera(middle - moved * (2 * camera->size / Canvas::size.y));
}

void BattleCamera::Zoom(float wheel)
{
    closingIn.Stop();
    const float wholeMap = std::min(mapBounds.height, mapBounds.width * Canvas::size.y / Canvas::size.x) / 2;
    const float widest = std::clamp(wholeMap, minOrthographicSize, maxOrthographicSize);
    camera->size =
        std::clamp(camera->size + std::copysign(orthographicSizeDelta, wheel), minOrthographicSize, widest);
    moveMainCamera(middle);
}
