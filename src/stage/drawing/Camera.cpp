#include "Camera.h"

#include "Box.h"
#include "Guarded.h"
#include "HueShiftingPainter.h"
#include "Painter.h"
#include "Scenes.h"
#include "Window.h"

#include <algorithm>

namespace stage
{

namespace
{

struct Shown
{
    Drawn* drawn;
    Affine place;
    float depth;
};

void Gather(const Object& object, const Affine& above, float depth, std::vector<Shown>& shown)
{
    if (!object.Active() || object.Find<Box>())
        return;
    const Affine place = above * object.LocalPlace();
    depth += object.position.z;
    for (const auto& component : object.Components())
        if (auto* drawn = As<Drawn>(*component); drawn && drawn->Enabled())
            shown.push_back({drawn, place, depth});
    for (const auto& child : object.Children())
        Gather(*child, place, depth, shown);
}

// Along one axis: the middle of a view of this length, kept inside the bounds. A view that is longer than
// they are is centred on them.
float Kept(float middle, float length, float least, float extent)
{
    if (length >= extent)
        return least + extent / 2;
    return std::clamp(middle, least + length / 2, least + extent - length / 2);
}

} // namespace

Camera* Camera::Main()
{
    return Scenes::Root().FindBelow<Camera>(false);
}

Rect Camera::Seen(Vec2 target) const
{
    const float height = halfHeight * 2, width = height * target.x / target.y;
    Vec2 middle = follow ? follow->ScenePosition() : Owner().ScenePosition();
    if (bounds)
        middle = {Kept(middle.x, width, bounds->x, bounds->width),
                  Kept(middle.y, height, bounds->y, bounds->height)};
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

Rect Camera::Seen() const
{
    const Rect view = Window::View();
    return Seen({view.width, view.height});
}

Vec2 Camera::ToWorld(Vec2 windowPixels) const
{
    const Rect view = Window::View(), seen = Seen();
    const float unit = seen.height / view.height;
    return {seen.x + (windowPixels.x - view.x) * unit,
            seen.y + seen.height - (windowPixels.y - view.y) * unit};
}

Vec2 Camera::ToWindow(Vec2 world) const
{
    const Rect view = Window::View(), seen = Seen();
    const float pixels = view.height / seen.height;
    return {view.x + (world.x - seen.x) * pixels, view.y + (seen.y + seen.height - world.y) * pixels};
}

void Camera::Paint(Painter& painter)
{
    const Vec2 target = painter.Size();
    const Rect seen = Seen(target);
    const float pixels = target.y / seen.height;
    const Affine toTarget{pixels, 0, 0, -pixels, -seen.x * pixels, (seen.y + seen.height) * pixels};

    std::vector<Shown> world;
    Gather(Scenes::Root(), toTarget, 0, world);
    Gather(Scenes::Lasting(), toTarget, 0, world);
    std::stable_sort(world.begin(), world.end(),
                     [](const Shown& a, const Shown& b) { return a.depth > b.depth; });
    HueShiftingPainter shifting(painter, hueShift);
    Painter& brush = hueShift == HueShift{} ? painter : shifting;
    for (const Shown& one : world)
        Guarded("drawing", one.drawn->Owner().name, [&] { one.drawn->Draw(brush, one.place); });
}

void Camera::OnLateFrame()
{
    if (follow)
        Owner().SetScenePosition({follow->ScenePosition(), Owner().Depth()});
}

} // namespace stage
