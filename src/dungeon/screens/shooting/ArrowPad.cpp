#include "dungeon/screens/shooting/ArrowPad.h"

#include "Camera.h"
#include "Input.h"
#include "Line.h"
#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "dungeon/screens/shooting/ShootArrow.h"
#include "dungeon/screens/shooting/ShootGameCanvas.h"
#include "dungeon/screens/shooting/ShootGameManager.h"
#include "foundation/effects/AudioPlayer.h"
#include "foundation/effects/PoolManager.h"

#include <algorithm>
#include <cmath>

using namespace stage;

namespace
{

// With the bow pointing along x: where the string is tied to its upper tip, and where the arrow's notch is at
// full draw.
constexpr Vec2 slackTip{0, 1.6f}, drawnTip{-0.3f, 1.44f};
constexpr float notch = -1.2f;
constexpr float drawSeconds = 0.16f;

} // namespace

void ArrowPad::OnMade()
{
    bowRenderer = &Bind<Sprite>(Owner(), "弓身");
    sight = &Bind<Sprite>(Owner(), "准线");
    bowSprite1 = Pictures::Load("UIResource/射击/弓");
    bowSprite2 = Pictures::Load("UIResource/射击/满弓");
    string = &Bind<Line>(Owner(), "弦");
    string->color = Color::Hex(0xfff3d2);
    string->width = 0.04f;
    shortcutFunc = MakeInputHandler([this] { return HearInput(); });
}

void ArrowPad::OnShown()
{
    ShortcutKeyManager::AddShortcutFunc(shortcutFunc);
}

void ArrowPad::OnHidden()
{
    ShortcutKeyManager::RemoveShortcutFunc(shortcutFunc);
}

bool ArrowPad::HearInput()
{
    const bool shoots = std::exchange(pressed, false) || Input::ActionDown("RVSubmit");
    if (!shootGameManager.gameStart)
        return true;
    interval -= Time::FrameSeconds();
    if (interval <= 0 && !shootArrow && arrowCount > 0)
        CreateArrow();
    Aim();
    if (shootArrow && shoots)
        Shoot();
    return true;
}

void ArrowPad::CreateArrow()
{
    Object* object = PoolManager::GetInstance().GetObjectFromPool("Prefab/射击小游戏/箭");
    if (!object)
        return;
    object->MoveTo(Owner(), false);
    object->position = object->euler = {};
    shootArrow = &object->Get<ShootArrow>();
    sinceChange = 0;
}

void ArrowPad::Aim()
{
    if (const float toTheRight = Input::Axis("Horizontal"); toTheRight != 0)
    {
        float& angle = Owner().euler.z;
        angle = std::clamp(angle - toTheRight * turnSpeed * Time::FrameSeconds(), minAngle, maxAngle);
        restingPointer = Input::Pointer();
    }
    else if (!restingPointer || !Input::PointerRestsAt(*restingPointer))
        AimAtPointer();
}

void ArrowPad::AimAtPointer()
{
    restingPointer.reset();
    const Vec2 way = Camera::Main()->ToWorld(Input::Pointer()) - Vec2(Owner().ScenePosition());
    const float angle = std::atan2(way.y, way.x) * 180 / pi;
    if (angle > minAngle && angle < maxAngle)
        Owner().euler.z = angle;
}

void ArrowPad::Shoot()
{
    AudioPlayer::PlaySE("弓5", 0.5f, 1.5f, 0.0001f);
    Object& arrow = shootArrow->Owner();
    arrow.MoveTo(*Owner().Parent(), false);
    arrow.position = Owner().position;
    arrow.euler = Owner().euler;
    shootGameManager.gameCanvas->UpdateArrowCount(--arrowCount);
    shootArrow->Launch(shootGameManager, arrowCount == 0);
    shootArrow = nullptr;
    interval = shootInterrval;
    sinceChange = 0;
}

// With an arrow, the string is drawn back, fast at first. After a shot it vibrates for a while, and the bow
// jumps forward.
void ArrowPad::OnLateFrame()
{
    sinceChange += Time::FrameSeconds();
    const bool nocked = static_cast<bool>(shootArrow);
    const float rest = 1 - std::min(1.f, sinceChange / drawSeconds);
    const float drawn = nocked ? 1 - rest * rest : 0;
    const float fading = nocked ? 0 : std::exp(-9 * sinceChange);
    const bool bent = drawn > 0.5f;
    const Vec2 tip = bent ? drawnTip : slackTip;
    bowRenderer->picture = bent ? bowSprite2 : bowSprite1;
    bowRenderer->Owner().position.x = 0.25f * fading;
    string->points = {tip, {notch * drawn + 0.35f * fading * std::cos(70 * sinceChange), 0}, {tip.x, -tip.y}};
    sight->tint.a = drawn;
    if (nocked)
        shootArrow->Owner().position.x = notch * (drawn - 1);
}
