#include "Brush.h"

#include "PixelPair.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace stage
{

namespace
{

using pair::Bytes;
using pair::Pair;

// The points of a picture that a row of target pixels shows. Places are in 1/65536 pixel, counted from the
// middle of the margin's first pixel.
struct Line
{
    std::uint32_t u, v, stepU, stepV;
    int count;

    std::uint32_t EndU() const { return u + stepU * static_cast<std::uint32_t>(count - 1); }
};

const std::uint32_t* At(const Picture::Level& from, std::uint32_t u, std::uint32_t v)
{
    return from.data.data() + (v >> 16) * static_cast<std::size_t>(from.stride) + (u >> 16);
}

// Takes the clear points off both ends of a level line, so that nobody reads them. Returns how many that were
// at its start.
int CutClearEnds(Line& line, const Picture::Level& from)
{
    const auto [first, end] = from.filled[line.v >> 16];
    const auto isClear = [first, end](std::uint32_t u)
    {
        const auto column = static_cast<int>(u >> 16);
        return column + 1 < first || column >= end;
    };
    if (first == end)
        line.count = 0;
    while (line.count > 0 && isClear(line.EndU()))
        --line.count;
    int cut = 0;
    for (; cut < line.count && isClear(line.u); ++cut)
        line.u += line.stepU;
    line.count -= cut;
    return cut;
}

// Both left pixels, then both right ones.
Bytes Sorted(Bytes a, Bytes b)
{
    return __builtin_shufflevector(a, b, 0, 1, 2, 3, 16, 17, 18, 19, 4, 5, 6, 7, 20, 21, 22, 23);
}

// Reads a picture along a line, two points at a time, with bilinear filtering.
class Walk
{
public:
    Walk(const Picture::Level& from, const Line& line)
        : picture(from), u(line.u), v(line.v), du(line.stepU), dv(line.stepV), right(pair::Each(u, u + du)),
          down(pair::Each(v, v + dv)), moreRight(pair::Each(2 * du, 2 * du)),
          moreDown(pair::Each(2 * dv, 2 * dv))
    {
    }

    // Alone means that the second point doesn't count, as it may lie beyond the picture.
    Pair Next(bool alone)
    {
        const std::uint32_t *a = At(picture, u, v), *b = alone ? a : At(picture, u + du, v + dv);
        const Bytes upper = Sorted(pair::LoadBytes(a), pair::LoadBytes(b));
        const Bytes lower = Sorted(pair::LoadBytes(a + picture.stride), pair::LoadBytes(b + picture.stride));
        const Pair shareDown = reinterpret_cast<Pair>(down >> 9),
                   shareRight = reinterpret_cast<Pair>(right >> 9);
        const Pair left = pair::Mix(pair::Lower(upper), pair::Lower(lower), shareDown);
        const Pair mixed =
            pair::Mix(left, pair::Mix(pair::Upper(upper), pair::Upper(lower), shareDown), shareRight);
        u += 2 * du;
        v += 2 * dv;
        right += moreRight;
        down += moreDown;
        return mixed;
    }

private:
    const Picture::Level& picture;
    std::uint32_t u, v, du, dv;
    pair::Unsigned right, down, moreRight, moreDown;
};

// A walk along the rows of a picture. The two that it runs between are mixed first, once for all points.
class LevelWalk
{
public:
    LevelWalk(const Picture::Level& from, const Line& line)
        : u(line.u), du(line.stepU), right(pair::Each(u, u + du)), moreRight(pair::Each(2 * du, 2 * du))
    {
        const auto [least, most] = std::minmax({line.u >> 16, line.EndU() >> 16});
        const std::uint32_t *upper = At(from, least << 16, line.v), *lower = upper + from.stride;
        const std::size_t width = most - least + 2;
        static thread_local std::vector<std::uint32_t> mixed;
        mixed.resize(std::max(mixed.size(), width));
        const Pair share = Pair{} + static_cast<std::int16_t>((line.v & 0xffff) >> 9);
        for (std::size_t x = 0; x < width; x += 2)
        {
            const std::size_t at = std::min(x, width - 2);
            pair::Store(&mixed[at], pair::Mix(pair::Load(upper + at), pair::Load(lower + at), share));
        }
        row = mixed.data();
        u -= least << 16;
    }

    Pair Next(bool alone)
    {
        const std::uint32_t *a = row + (u >> 16), *b = alone ? a : row + ((u + du) >> 16);
        const Bytes both = Sorted(pair::LoadBytes(a), pair::LoadBytes(b));
        const Pair mixed =
            pair::Mix(pair::Lower(both), pair::Upper(both), reinterpret_cast<Pair>(right >> 9));
        u += 2 * du;
        right += moreRight;
        return mixed;
    }

private:
    const std::uint32_t* row;
    std::uint32_t u, du;
    pair::Unsigned right, moreRight;
};

// Covers a row, or lays something translucent over it.
template <bool opaque, class Source>
void Lay(std::uint32_t* to, int count, Source next)
{
    const auto lay = [](std::uint32_t* two, Pair above)
    {
        pair::Store(two, opaque ? above : pair::Over(above, pair::Load(two)));
    };
    for (; count >= 2; count -= 2, to += 2)
        lay(to, next(false));
    if (count > 0)
    {
        std::uint32_t last[] = {*to, 0};
        lay(last, next(true));
        *to = last[0];
    }
}

// Whether the points of a line lie so close to the middles of successive pixels that Walk mixes nothing.
bool OnPixels(const Line& line)
{
    const std::uint32_t end = line.EndU();
    return line.stepV == 0 && ((line.u | end | line.v) & 0xfe00) == 0 &&
           (end >> 16) - (line.u >> 16) == static_cast<std::uint32_t>(line.count - 1);
}

// A walk that meets each pixel in its middle.
struct Straight
{
    const std::uint32_t* next;
    Pair Next(bool) { return pair::Load(std::exchange(next, next + 2)); }
};

template <class Way>
void Texture(std::uint32_t* to, int count, Way walk, std::uint32_t tint, bool opaque)
{
    const auto lay = [&](auto next)
    {
        opaque ? Lay<true>(to, count, next) : Lay<false>(to, count, next);
    };
    if (tint == 0xffffffff)
        return lay([&](bool alone) { return walk.Next(alone); });
    // Times takes shares of 256, so 255 becomes 256.
    const Pair dye = pair::Both(tint) + (pair::Both(tint) >> 7);
    lay([&](bool alone) { return pair::Times(walk.Next(alone), dye); });
}

void Colour(std::uint32_t* to, int count, std::uint32_t color)
{
    if (color >> 24 == 255)
    {
        std::fill_n(to, count, color);
        return;
    }
    const Pair above = pair::Both(color);
    Lay<false>(to, count, [&](bool) { return above; });
}

} // namespace

Brush::Brush(const DisplayList::Item& item, std::initializer_list<std::size_t> corners)
    : tint(item.tint), opaque(item.picture->Opaque() && item.tint >> 24 == 255),
      solid(item.picture->Width() == 1 && item.picture->Height() == 1 && item.picture->White() &&
            item.picture->Opaque())
{
    const std::size_t* at = corners.begin();
    const std::size_t last = at[corners.size() - 1];
    const Vec2 origin = item.corners[at[0]], b = item.corners[at[1]] - origin,
               c = item.corners[last] - origin;
    const float det = b.x * c.y - b.y * c.x;
    if (std::abs(det) < 1e-3f)
        return;
    const Vec2 from = item.from[at[0]], along = item.from[at[1]] - from, down = item.from[last] - from;
    u = {(along.x * c.y - down.x * b.y) / det, (down.x * b.x - along.x * c.x) / det, 0};
    v = {(along.y * c.y - down.y * b.y) / det, (down.y * b.x - along.y * c.x) / det, 0};
    u.start = from.x - u(origin.x, origin.y);
    v.start = from.y - v(origin.x, origin.y);

    picture = &item.picture->At(item.level);
    const float scale = 1.f / static_cast<float>(1 << item.level);
    for (Mapping* mapping : {&u, &v})
        *mapping = {mapping->x * scale, mapping->y * scale, mapping->start * scale};

    for (std::size_t i = 0; i < corners.size(); ++i)
    {
        Vec2 top = item.corners[at[i]], bottom = item.corners[at[(i + 1) % corners.size()]];
        if (top.y > bottom.y)
            std::swap(top, bottom);
        if (top.y < bottom.y)
            edges[static_cast<std::size_t>(edgeCount++)] = {top.y, bottom.y, top.x,
                                                            (bottom.x - top.x) / (bottom.y - top.y)};
    }
}

std::pair<int, int> Brush::Span(float middle) const
{
    float left = 1e6f, right = -1e6f;
    for (int i = 0; i < edgeCount; ++i)
    {
        const Edge& edge = edges[static_cast<std::size_t>(i)];
        if (middle < edge.top || middle >= edge.bottom)
            continue;
        const float x = edge.x + (middle - edge.top) * edge.slope;
        left = std::min(left, x);
        right = std::max(right, x);
    }
    return {static_cast<int>(std::ceil(left - 0.5f)), static_cast<int>(std::ceil(right - 0.5f))};
}

void Brush::Paint(const PixelView& target, const Area& within) const
{
    if (!picture)
        return;
    for (int y = within.top; y < within.bottom; ++y)
    {
        const float middle = static_cast<float>(y) + 0.5f;
        const auto [first, end] = Span(middle);
        const int left = std::max(first, within.left), right = std::min(end, within.right);
        if (left < right)
            PaintRow(target.At(left, y), static_cast<float>(left) + 0.5f, middle, right - left);
    }
}

void Brush::PaintRow(std::uint32_t* to, float x, float y, int count) const
{
    if (solid)
        return Colour(to, count, tint);
    // Rounding may carry the ends just out of the picture.
    const auto end = static_cast<float>(count - 1);
    const auto clamped = [&](const Mapping& mapping, int size)
    {
        const float first = mapping(x, y), last = first + mapping.x * end;
        const auto inside = [&](float place)
        {
            return std::clamp(place, 0.f, static_cast<float>(size));
        };
        const float start = inside(first), step = count > 1 ? (inside(last) - start) / end : 0;
        return std::pair{static_cast<std::uint32_t>((start + 0.5f) * 65536),
                         static_cast<std::uint32_t>(static_cast<std::int32_t>(step * 65536))};
    };
    const auto [startU, stepU] = clamped(u, picture->width);
    const auto [startV, stepV] = clamped(v, picture->height);
    Line line{startU, startV, stepU, stepV, count};
    if (stepV == 0)
        to += CutClearEnds(line, *picture);
    if (line.count == 0)
        return;
    const std::uint32_t* from = At(*picture, line.u, line.v);
    if (OnPixels(line) && opaque && tint == 0xffffffff)
        std::copy_n(from, line.count, to);
    else if (OnPixels(line))
        Texture(to, line.count, Straight{from}, tint, opaque);
    else if (stepV == 0)
        Texture(to, line.count, LevelWalk(*picture, line), tint, opaque);
    else
        Texture(to, line.count, Walk(*picture, line), tint, opaque);
}

} // namespace stage
