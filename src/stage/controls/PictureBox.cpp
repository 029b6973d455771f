#include "PictureBox.h"

#include "Box.h"
#include "Canvas.h"
#include "Painter.h"
#include "PictureCache.h"
#include "Time.h"

#include <algorithm>
#include <utility>

namespace stage
{

namespace
{

Vec2 SizeOf(const Picture& picture)
{
    return {static_cast<float>(picture.Width()), static_cast<float>(picture.Height())};
}

Rect InShape(const Rect& box, Vec2 size)
{
    const float scale = std::min(box.width / size.x, box.height / size.y);
    const Vec2 shown = size * scale, centre = box.Centre();
    return {centre.x - shown.x / 2, centre.y - shown.y / 2, shown.x, shown.y};
}

// The part of the unit square, counted from the lower left, that a straight fill shows.
Rect FilledPart(PictureBox::Fill fill, float amount)
{
    switch (fill)
    {
    case PictureBox::Fill::FromLeft:
        return {0, 0, amount, 1};
    case PictureBox::Fill::FromRight:
        return {1 - amount, 0, amount, 1};
    case PictureBox::Fill::FromBelow:
        return {0, 0, 1, amount};
    case PictureBox::Fill::FromAbove:
        return {0, 1 - amount, 1, amount};
    default:
        return {0, 0, 1, 1};
    }
}

// Where a clock hand at this angle, long enough, crosses the edge of the unit square.
Vec2 EdgeAt(float degrees)
{
    const float radians = degrees * pi / 180, x = std::sin(radians), y = std::cos(radians);
    const float reach = 0.5f / std::max(std::abs(x), std::abs(y));
    return {0.5f + x * reach, 0.5f + y * reach};
}

void DrawRound(Painter& painter, const PicturePtr& picture, const Affine& place, const Rect& to, float amount,
               Color tint)
{
    const Vec2 size = SizeOf(*picture);
    const float end = amount * 360;
    constexpr float corners[] = {45, 135, 225, 315, 360};
    float from = 0;
    for (const float corner : corners)
    {
        const float until = std::min(corner, end);
        if (until <= from)
            break;
        const Vec2 shares[] = {{0.5f, 0.5f}, EdgeAt(from), EdgeAt(until), {0.5f, 0.5f}};
        std::array<Vec2, 4> target, source;
        for (std::size_t i = 0; i < 4; ++i)
        {
            target[i] = place({to.x + shares[i].x * to.width, to.y + shares[i].y * to.height});
            source[i] = {shares[i].x * size.x, (1 - shares[i].y) * size.y};
        }
        painter.Quad(picture, target, source, tint);
        from = until;
    }
}

// True for the first twelve calls in each frame: twelve small pictures may be loaded beside a large one.
bool TakeSmallTurn()
{
    constexpr int room = 12;
    static long long frame = -1;
    static int taken = 0;
    if (std::exchange(frame, Time::Frames()) != Time::Frames())
        taken = 0;
    return taken++ < room;
}

} // namespace

void PictureBox::OnMade()
{
    Owner().Get<Box>();
}

void PictureBox::ShowReduced(std::string_view path)
{
    picture = nullptr;
    awaited = path;
    comesReduced = true;
}

void PictureBox::ShowInTurn(std::string_view path)
{
    ShowReduced(path);
    comesReduced = false;
}

void PictureBox::TakeAwaited()
{
    const Vec2 across = Canvas::ToWindow({Owner().Get<Box>().Local().width, 0}) - Canvas::ToWindow({});
    picture = comesReduced ? ReducedAtHand(awaited, across.x) : AtHand(awaited);
    if (!picture && (!takesTurns || (comesReduced ? Time::TakeTurn() : TakeSmallTurn())))
        picture = comesReduced ? Pictures::Reduced(awaited, across.x) : Pictures::Load(awaited);
    if (picture)
        awaited.clear();
}

void PictureBox::TakeNativeSize()
{
    if (picture)
        Owner().Get<Box>().SetSize(SizeOf(*picture));
}

void PictureBox::Draw(Painter& painter, const Affine& place)
{
    const Rect box = Owner().Get<Box>().Local();
    frame.Draw(painter, place, box, Mood::Calm, tint);
    if (!awaited.empty())
        TakeAwaited();
    if (box.Empty() || (!picture && (frame || !awaited.empty())))
        return;
    const PicturePtr& drawn = picture ? picture : Pictures::White();
    const Vec2 size = SizeOf(*drawn);
    const Rect room{box.x + inset, box.y + inset, box.width - 2 * inset, box.height - 2 * inset};
    const Rect to = keepsShape ? InShape(room, size) : room;
    const float share = std::clamp(amount, 0.f, 1.f);
    if (fill == Fill::Round && share < 1)
        return DrawRound(painter, drawn, place, to, share, tint);
    const Rect part = FilledPart(fill, share);
    painter.DrawPart(
        drawn,
        {part.x * size.x, (1 - part.y - part.height) * size.y, part.width * size.x, part.height * size.y},
        place,
        {to.x + part.x * to.width, to.y + part.y * to.height, part.width * to.width, part.height * to.height},
        tint);
}

} // namespace stage
