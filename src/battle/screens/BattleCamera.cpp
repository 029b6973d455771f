#include "battle/screens/BattleCamera.h"

#include "Canvas.h"
#include "Time.h"
#include "battle/BattleField.h"
#include "battle/BattleGrid.h"

using namespace stage;

// With the bar over their head.
static constexpr float manHeight = 1.1f;

BattleCamera::BattleCamera(const BattleGrid& grid)
    : mapBounds(grid.mapBounds), startSize(grid.startSize),
      middle(grid.startPoint.value_or(mapBounds.Centre()))
{
    constexpr float halfACell = 0.25f;
    std::vector<float> heights;
    for (int x = grid.tiles.left; x < grid.tiles.left + grid.tiles.width; ++x)
        for (int y = grid.tiles.bottom; y < grid.tiles.bottom + grid.tiles.height; ++y)
            if (grid.Passable({x, y}))
                heights.push_back(BattleField::GetPosWithTilemapLocation({x, y}).y);
    const auto [nearest, farthest] = std::ranges::minmax(heights);
    nearEdge = nearest - halfACell;
    farEdge = farthest + halfACell;
}

float BattleCamera::BetweenControls(float before, float wanted) const
{
    const float underTheLine = farEdge + manHeight - camera->halfHeight * (1 - 2 * over);
    const float overTheBar = nearEdge + camera->halfHeight * (1 - 2 * under);
    return underTheLine <= overTheBar ? std::clamp(before, underTheLine, overTheBar)
                                      : std::clamp(wanted, overTheBar, underTheLine);
}

void BattleCamera::OnMade()
{
    camera = &Owner().Add<Camera>();
    camera->bounds = mapBounds;
    camera->halfHeight = std::clamp(startSize, minOrthographicSize, maxOrthographicSize);
    moveMainCamera({middle.x, BetweenControls(middle.y, middle.y)});
}

void BattleCamera::OnFrame()
{
    if (target && !closingIn.Running())
        Glide();
    shaking -= Time::FrameSeconds();
    const float jolt = 0.06f * std::max(shaking, 0.f) / shakeTime;
    Owner().position = middle + Vec2{std::sin(shaking * 95), std::cos(shaking * 70)} * jolt;
}

void BattleCamera::CloseIn(const std::vector<Vec2>& places)
{
    // From now on the controls are a line of buttons at the top, and the bar with its seals at the bottom.
    over = 0.074f;
    under = 0.225f;
    constexpr float aside = 1;
    const auto [left, right] = std::ranges::minmax(places, {}, &Vec2::x);
    const float across = (right.x - left.x + 2 * aside) * Canvas::size.y / Canvas::size.x;
    const float upright = (farEdge + manHeight - nearEdge) / (1 - over - under);
    const float size = std::clamp(std::max(across, upright) / 2, minOrthographicSize, camera->halfHeight);
    // What room is left goes to the backdrop rather than to bare ground.
    closingIn = Owner().Run(ClosingIn({(left.x + right.x) / 2, nearEdge + size * (1 - 2 * under)}, size));
}

Routine BattleCamera::ClosingIn(Vec2 to, float size)
{
    constexpr float seconds = 0.6f;
    const Vec2 from = middle;
    const float sizeBefore = camera->halfHeight;
    for (float share = 0; share < 1;)
    {
        co_await NextFrame();
        share = std::min(share + Time::FrameSeconds() / seconds, 1.f);
        const float eased = share * share * (3 - 2 * share);
        camera->halfHeight = std::lerp(sizeBefore, size, eased);
        moveMainCamera(from + (to - from) * eased);
    }
}

// Whoever stands near the middle of the view doesn't move it: the field should hold still under the pointer.
void BattleCamera::Glide()
{
    constexpr float rate = 7, closeEnough = 0.01f;
    const Vec2 leeway{camera->halfHeight * 1.15f, camera->halfHeight * 0.35f};
    const Vec2 away = Vec2(target->ScenePosition()) + Vec2{0, 0.3f} - middle;
    Vec2 beyond =
        away - Vec2{std::clamp(away.x, -leeway.x, leeway.x), std::clamp(away.y, -leeway.y, leeway.y)};
    beyond.y = BetweenControls(middle.y, middle.y + beyond.y) - middle.y;
    if (beyond.Length() > closeEnough)
        moveMainCamera(middle + beyond * (1 - std::exp(-rate * Time::FrameSeconds())));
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
    moveMainCamera(middle - moved * (2 * camera->halfHeight / Canvas::size.y));
}

void BattleCamera::Zoom(float wheel)
{
    closingIn.Stop();
    const float wholeMap = std::min(mapBounds.height, mapBounds.width * Canvas::size.y / Canvas::size.x) / 2;
    const float widest = std::clamp(wholeMap, minOrthographicSize, maxOrthographicSize);
    camera->halfHeight =
        std::clamp(camera->halfHeight + orthographicSizeDelta * wheel, minOrthographicSize, widest);
    moveMainCamera(middle);
}
