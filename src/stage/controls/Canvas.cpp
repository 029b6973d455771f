#include "Canvas.h"

#include "Control.h"
#include "Guarded.h"
#include "Layout.h"
#include "OwnLight.h"
#include "Scenes.h"
#include "TintingPainter.h"
#include "Window.h"

#include <algorithm>
#include <ranges>

namespace stage
{

namespace
{

std::vector<Canvas*> showing;

std::vector<const Object*> FromTop(const Object& object)
{
    std::vector<const Object*> path;
    for (const Object* at = &object; at; at = at->Parent())
        path.insert(path.begin(), at);
    return path;
}

// Whether the stage paints `a` before `b` if their canvases have the same `order`: the scene comes in tree
// order, then Scenes::Lasting().
bool Precedes(const Object& a, const Object& b)
{
    const auto pathA = FromTop(a), pathB = FromTop(b);
    if (pathA.front() != pathB.front())
        return pathB.front() == &Scenes::Lasting();
    const auto [forkA, forkB] = std::mismatch(pathA.begin(), pathA.end(), pathB.begin(), pathB.end());
    if (forkA == pathA.end() || forkB == pathB.end())
        return forkA == pathA.end() && forkB != pathB.end();
    return (*forkA)->Order() < (*forkB)->Order();
}

void PaintTree(Painter& painter, Object& object, const Affine& above);

void PaintChildren(Painter& painter, Object& object, const Affine& place)
{
    for (std::size_t i = 0; i < object.Children().size(); ++i)
        if (Object& child = *object.Children()[i]; !child.Find<Canvas>())
            PaintTree(painter, child, place);
}

template <class Paint>
void Tinted(Painter& painter, Color tint, Paint paint)
{
    if (tint == Color{})
        return paint(painter);
    TintingPainter tinting(painter, tint);
    paint(tinting);
}

void PaintTree(Painter& painter, Object& object, const Affine& above)
{
    const Box* box = object.Find<Box>();
    if (!object.Active() || (box && box->tint.a <= 0))
        return;
    const Affine place = above * object.LocalPlace();
    const auto paintParts = [&](Painter& tinted)
    {
        for (std::size_t i = 0; i < object.Components().size(); ++i)
            if (auto* drawn = As<Drawn>(*object.Components()[i]); drawn && drawn->Enabled())
                Guarded("drawing", object.name, [&] { drawn->Draw(tinted, place); });
        if (box && box->clips)
            tinted.PushClip(place, box->Local());
        Tinted(tinted, box ? box->tintBelow : Color{},
               [&](Painter& shaded) { PaintChildren(shaded, object, place); });
        if (box && box->clips)
            tinted.PopClip();
    };
    Tinted(painter, box ? box->tint : Color{}, paintParts);
}

// Draws a light around the control that the arrow keys are on. It is drawn after everything else on the
// canvas, so that no neighbour covers it and no scroll view cuts it off.
void PaintWhereKeysAre(Painter& painter, const Canvas& canvas, const Affine& toTarget)
{
    constexpr const char* path = "UIResource/框架/所在";
    static const PicturePtr light = Pictures::Exists(path) ? Pictures::Load(path) : nullptr;
    constexpr float width = 36, border = 48;
    const Control* lead = Control::UnderKeys();
    if (!light || !lead || lead->Owner().Find<OwnLight>() || lead->Owner().FindAbove<Canvas>() != &canvas ||
        canvas.Covered())
        return;
    const Rect box = lead->Owner().Get<Box>().Local();
    painter.DrawFramed(light, toTarget * lead->Owner().Place(),
                       {box.x - width, box.y - width, box.width + 2 * width, box.height + 2 * width}, border);
}

} // namespace

Vec2 Canvas::FromWindow(Vec2 pixels)
{
    const Rect view = Window::View();
    return {((pixels.x - view.x) / view.width - 0.5f) * size.x,
            (0.5f - (pixels.y - view.y) / view.height) * size.y};
}

Vec2 Canvas::ToWindow(Vec2 units)
{
    const Rect view = Window::View();
    return {view.x + (units.x / size.x + 0.5f) * view.width,
            view.y + (0.5f - units.y / size.y) * view.height};
}

bool Canvas::Covered() const
{
    for (const Canvas* above : std::views::reverse(All()))
        if (above == this || above->modal)
            return above != this;
    return false;
}

void Canvas::OnMade()
{
    Owner().Get<Box>().SetSize(size);
}

void Canvas::OnLateFrame()
{
    Layout::Refresh(Owner());
}

void Canvas::Paint(Painter& painter)
{
    Layout::Refresh(Owner());
    const Vec2 target = painter.Size();
    const float pixels = target.x / size.x;
    const Affine toTarget{pixels, 0, 0, -pixels, target.x / 2, target.y / 2};
    const Object* above = Owner().Parent();
    PaintTree(painter, Owner(), above ? toTarget * above->Place() : toTarget);
    PaintWhereKeysAre(painter, *this, toTarget);
}

void Canvas::OnShown()
{
    showing.push_back(this);
}

void Canvas::OnHidden()
{
    std::erase(showing, this);
}

std::vector<Canvas*> Canvas::All()
{
    std::vector<Canvas*> canvases = showing;
    std::sort(canvases.begin(), canvases.end(), [](const Canvas* a, const Canvas* b)
              { return a->order != b->order ? a->order < b->order : Precedes(a->Owner(), b->Owner()); });
    return canvases;
}

} // namespace stage
