#include "battle/screens/DungeonBackdrop.h"

#include "Camera.h"
#include "Object.h"
#include "Painter.h"
#include "Window.h"
#include "battle/BattleDress.h"
#include "foundation/effects/PictureLife.h"

using namespace stage;

// Of a painting. What lies lower is hidden by the ground.
static constexpr float width = 1920, foot = 800;

// It is too narrow for a battlefield. Its outer strips are folded out to both sides, so that no moon or gate
// is seen twice. Who lives at its very edges stays out.
DungeonBackdrop::DungeonBackdrop(const std::string& name_, Color light_)
    : name(name_), painting(PaintingOf(name)), light(light_)
{
    const BattleDress* worn = BattleDress::Named(name);
    const BattleDress dress = worn ? *worn : BattleDress();
    const auto left = static_cast<float>(dress.leftOut), right = width - static_cast<float>(dress.rightOut);
    const auto fold = static_cast<float>(dress.folded);
    top = static_cast<float>(dress.topOut);
    strips.push_back({left - width / 2, left, right});
    float near = 0, far = fold;
    for (int i = 0; i < 8; ++i, std::swap(near, far))
    {
        const float gone = fold * static_cast<float>(i);
        strips.push_back({left - width / 2 - gone - fold, left + far, left + near});
        if (i < 2)
            strips.push_back({right - width / 2 + gone, right - near, right - far});
    }
}

PicturePtr DungeonBackdrop::PaintingOf(const std::string& dungeon)
{
    return Pictures::Reduced("UIResource/副本背景/" + dungeon, Window::View().width / 2);
}

void DungeonBackdrop::OnMade()
{
    for (const Strip& strip : strips)
    {
        Object& life = Owner().AddChild("生息");
        life.position = {strip.left, foot};
        life.scale.x = strip.from < strip.to ? 1.f : -1.f;
        BringToLife(life, "副本背景/" + name, {-strip.from, 0}, 1,
                    {std::min(strip.from, strip.to), top, strip.Width(), foot - top});
    }
}

void DungeonBackdrop::OnLateFrame()
{
    constexpr float horizon = 2, middle = 0.8f;
    // It doesn't swell and shrink when a blow shakes the view.
    constexpr float jolt = 0.12f;
    const Rect seen = Camera::Main()->Seen();
    const float above = std::max(seen.y + seen.height - horizon, seen.height / 4);
    sky = std::clamp(sky, above, above + jolt);
    const float pixel = sky / (foot - top);
    Owner().position = {seen.x + seen.width * middle, horizon, 0.1f};
    Owner().scale = {pixel, pixel};
}

void DungeonBackdrop::Draw(Painter& painter, const Affine& place)
{
    const float high = foot - top, scale = static_cast<float>(painting->Width()) / width;
    for (const Strip& strip : strips)
    {
        const float right = strip.left + strip.Width(), from = strip.from * scale, to = strip.to * scale;
        painter.Quad(
            painting,
            {place({strip.left, high}), place({right, high}), place({right, 0}), place({strip.left, 0})},
            {{{from, top * scale}, {to, top * scale}, {to, foot * scale}, {from, foot * scale}}}, light);
    }
}
