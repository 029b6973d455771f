#include "battle/screens/DungeonBackdrop.h"

#include "Camera.h"
#include "Object.h"
#include "Painter.h"
#include "Window.h"
#include "battle/BattleMapDress.h"
#include "foundation/effects/PictureLife.h"

#include <algorithm>

using namespace stage;

static constexpr Vec2 size{1920, 1080};
static constexpr float pixel = 9 / size.x;

// In pixels of the window.
static float WidthInView()
{
    return std::min(Window::View().width * 0.7f, size.x);
}

DungeonBackdrop::DungeonBackdrop(const std::string& name_, PicturePtr painting_, Color light_)
    : name(name_), painting(std::move(painting_)), light(light_)
{
    const BattleMapDress* worn = BattleMapDress::Named(name);
    const BattleMapDress dress = worn ? *worn : BattleMapDress();
    const auto left = static_cast<float>(dress.leftOut), right = size.x - static_cast<float>(dress.rightOut);
    top = static_cast<float>(dress.topOut);
    constexpr float half = size.x / 2;
    const float leftFold = (left + half) / 2, rightFold = (size.x - right + half) / 2;
    strips = {{left - half, left, right},
              {left - half - leftFold, left + leftFold, left},
              {-size.x, left, left + leftFold},
              {right - half, right, right - rightFold},
              {size.x - rightFold, right - rightFold, right}};
}

PicturePtr DungeonBackdrop::PaintingOf(const std::string& dungeon)
{
    return Pictures::Reduced("UIResource/副本背景/" + dungeon, WidthInView());
}

void DungeonBackdrop::OnMade()
{
    for (const Strip& strip : strips)
    {
        Object& life = Owner().AddChild("生息");
        life.position = {strip.left, top};
        life.scale.x = strip.from < strip.to ? 1.f : -1.f;
        BringToLife(life, "副本背景/" + name, {-strip.from, 0}, 1,
                    {std::min(strip.from, strip.to), top, strip.Width(), size.y - top});
    }
    Owner().scale = {pixel, pixel};
    OnLateFrame();
}

void DungeonBackdrop::OnLateFrame()
{
    if (static_cast<float>(painting->Width()) < WidthInView())
        painting = PaintingOf(name); // the window has grown
    // It doesn't tremble when a blow shakes the view.
    constexpr float jolt = 0.12f;
    const Rect seen = Camera::Main()->Seen();
    const float edge = seen.y + seen.height;
    Owner().position = {0, std::clamp(Owner().position.y, edge, edge + jolt), 0.1f};
}

void DungeonBackdrop::Draw(Painter& painter, const Affine& place)
{
    const float scale = static_cast<float>(painting->Width()) / size.x;
    for (const Strip& strip : strips)
    {
        const float right = strip.left + strip.Width(), low = top - size.y;
        const float from = strip.from * scale, to = strip.to * scale, foot = size.y * scale;
        painter.Quad(
            painting,
            {place({strip.left, 0}), place({right, 0}), place({right, low}), place({strip.left, low})},
            {{{from, top * scale}, {to, top * scale}, {to, foot}, {from, foot}}}, light);
    }
}
