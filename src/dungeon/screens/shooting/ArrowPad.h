#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Picture.h"
#include "foundation/views/ShortcutKeyManager.h"

#include <optional>

class ShootArrow;
class ShootGameManager;
namespace stage
{
class Line;
class Sprite;
} // namespace stage

// The bow of the shooting game. It follows the pointer or the arrow keys, shoots at a click or submit, and
// draws the next arrow by itself. While it shows, no input reaches what lies beneath.
class ArrowPad : public stage::Component
{
public:
    explicit ArrowPad(ShootGameManager& manager) : shootGameManager(manager) {}

    int arrowCount = 0;   // left
    bool pressed = false; // in this frame

private:
    void OnMade() override;
    void OnStart() override { CreateArrow(); }
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;
    bool HearInput();
    void CreateArrow();
    void Aim();
    void AimAtPointer();
    void Shoot();

    static constexpr float minAngle = 20, maxAngle = 160; // degrees from the right
    static constexpr float turnSpeed = 90;                // degrees a second, by the keys
    static constexpr float shootInterrval = 0.5f;

    ShootGameManager& shootGameManager;
    InputHandler shortcutFunc;
    // The one on the string.
    stage::Handle<ShootArrow> shootArrow;
    float interval = 0; // until the next may be nocked
    // Where the pointer was when the keys last turned the bow. The bow follows the pointer again as soon as
    // it moves.
    std::optional<stage::Vec2> restingPointer;

    stage::Sprite *bowRenderer = nullptr, *sight = nullptr;
    stage::PicturePtr bowSprite1, bowSprite2; // let go, and drawn
    stage::Line* string = nullptr;
    float sinceChange = 0; // seconds since it was drawn or let go
};
