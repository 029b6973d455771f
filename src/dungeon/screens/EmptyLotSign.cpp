#include "dungeon/screens/EmptyLotSign.h"

#include "ControlFace.h"
#include "Object.h"
#include "Painter.h"
#include "Time.h"
#include "dungeon/screens/LotView.h"

#include <algorithm>
#include <cmath>

using namespace stage;

namespace
{

constexpr float turning = 0.35f, shaken = 1, fades = 1.5f, gone = 1.9f; // seconds
constexpr float overTheHead = 138, underTheFeet = -66;

} // namespace

void EmptyLotSign::OnMade()
{
    emblem = Pictures::Load(LotView::PathOf("区块图案-空"));
    words.SetStyle(LotView::TitleStyle(false));
    words.SetText("空空如也");
}

void EmptyLotSign::OnLateFrame()
{
    seconds += Time::FrameSeconds();
    if (seconds >= gone)
        Owner().Destroy();
}

void EmptyLotSign::Draw(Painter& painter, const Affine& place)
{
    const float turned = std::min(seconds / turning, 1.f);
    const float shakes = seconds > turning && seconds < shaken ? 10 * std::sin(30 * (seconds - turning)) : 0;
    const Color tint{1, 1, 1, std::clamp((gone - seconds) / (gone - fades), 0.f, 1.f)};
    const Affine inPixels = place * Affine::Scale(1 / LotView::pixelsPerUnit, 1 / LotView::pixelsPerUnit);
    const Vec2 size{static_cast<float>(emblem->Width()), static_cast<float>(emblem->Height())};
    painter.Draw(emblem,
                 inPixels * Affine::Move({0, overTheHead}) * Affine::Turn(150 * turned * turned + shakes),
                 {-size.x / 2, -size.y / 2, size.x, size.y}, tint);
    static const ControlFace plaque = ControlFace::Frame("提示");
    const Vec2 extent = words.Extent(), edge{13, 7};
    const Rect around{-extent.x / 2 - edge.x, underTheFeet - extent.y / 2 - edge.y, extent.x + 2 * edge.x,
                      extent.y + 2 * edge.y};
    plaque.Draw(painter, inPixels, around, Mood::Calm, tint);
    words.Draw(painter, inPixels, {-extent.x / 2, underTheFeet + extent.y / 2}, tint);
}
