#include "Brush.h"

#include "PixelPair.h"

#include <cmath>
#include <utility>

namespace stage
{

namespace
{

using pair::Bytes;
using pair::Pair;

// Reads a picture along a line, two points at a time, with bilinear filtering. Places are in 1/65536 pixel,
// counted from the middle of the margin's first pixel. If `alongRow`, the line is horizontal in the picture.
template <bool alongRow>
class Walk
{
public:
    Walk(const Image::Level& from, std::uint32_t startU, std::uint32_t startV, std::uint32_t stepU,
         std::uint32_t stepV)
        : row(from.data.data() + (alongRow ? (startV >> 16) * static_cast<std::size_t>(from.stride) : 0)),
          stride(static_cast<std::size_t>(from.stride)), u(startU), v(startV), du(stepU), dv(stepV),
          right(pair::Each(u, u + du)), down(pair::Each(v, v + dv)), moreRight(pair::Each(2 * du, 2 * du)),
          moreDown(pair::Each(2 * dv, 2 * dv))
    {
    }

    // Alone means that the second point doesn't count, as it may lie beyond the picture.
    Pair Next(bool alone)
    {
        const std::uint32_t *a = At(u, v), *b = alone ? a : At(u + du, v + dv);
        const Bytes upper = Sorted(pair::LoadBytes(a), pair::LoadBytes(b));
        const Bytes lower = Sorted(pair::LoadBytes(a + stride), pair::LoadBytes(b + stride));
        const Pair shareDown = reinterpret_cast<Pair>(down >> 9),
                   shareRight = reinterpret_cast<Pair>(right >> 9);
        const Pair left = pair::Mix(pair::Lower(upper), pair::Lower(lower), shareDown);
        const Pair mixed =
            pair::Mix(left, pair::Mix(pair::Upper(upper), pair::Upper(lower), shareDown), shareRight);
        u += 2 * du;
        right += moreRight;
        if (!alongRow)
        {
            v += 2 * dv;
            down += moreDown;
        }
        return mixed;
    }

private:
    const std::uint32_t* At(std::uint32_t atU, std::uint32_t atV) const
    {
        return row + (alongRow ? 0 : (atV >> 16) * stride) + (atU >> 16);
    }
    // Both left pixels, then both right ones.
    static Bytes Sorted(Bytes a, Bytes b)
    {
        return __builtin_shufflevector(a, b, 0, 1, 2, 3, 16, 17, 18, 19, 4, 5, 6, 7, 20, 21, 22, 23);
    }

    const std::uint32_t* row;
    std::size_t stride;
    std::uint32_t u, v, du, dv;
    pair::Unsigned right, down, moreRight, moreDown;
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
bool OnPixels(std::uint32_t start, std::uint32_t step, int count)
{
    const auto length = static_cast<std::uint32_t>(count - 1), end = start + step * length;
    return ((start | end) & 0xfe00) == 0 && (end >> 16) - (start >> 16) == length;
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
    : tint(item.tint), opaque(item.image->Opaque() && item.tint >> 24 == 255),
      solid(item.image->Width() == 1 && item.image->Height() == 1 && item.image->White() &&
            item.image->Opaque())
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

    picture = &item.image->At(item.level);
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

void Brush::Paint(Pixels& target, const Area& within) const
{
    if (!picture)
        return;
    for (int y = within.top; y < within.bottom; ++y)
    {
        const float middle = static_cast<float>(y) + 0.5f;
        const auto [first, end] = Span(middle);
        const int left = std::max(first, within.left), right = std::min(end, within.right);
        if (left < right)
            PaintRow(&target.At(left, y), static_cast<float>(left) + 0.5f, middle, right - left);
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
    if (stepV == 0 && OnPixels(startU, stepU, count) && OnPixels(startV, 1 << 16, 1))
    {
        const auto stride = static_cast<std::size_t>(picture->stride);
        const std::uint32_t* from = picture->data.data() + (startV >> 16) * stride + (startU >> 16);
        if (opaque && tint == 0xffffffff)
            std::copy_n(from, count, to);
        else
            Texture(to, count, Straight{from}, tint, opaque);
    }
    else if (stepV == 0)
        Texture(to, count, Walk<true>(*picture, startU, startV, stepU, stepV), tint, opaque);
    else
        Texture(to, count, Walk<false>(*picture, startU, startV, stepU, stepV), tint, opaque);
}

} // namespace stage
