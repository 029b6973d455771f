/*
 * Draws a display list into memory, later items over earlier ones. Draw makes one Shape of an
 * item, or two triangles, with a Mapping from target pixels back to the picture. Fill walks the
 * Span of each row, blends four neighbouring picture pixels, tints the blend and lays it over the
 * target. Over relies on colours already multiplied by their alpha.
 */
#include "Raster.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

// Picks two of the four channels with eight free bits above each, so one multiplication scales
// both: 255 * 256 is 65280 and still fits 16 bits.
constexpr std::uint32_t mask = 0x00ff00ff;

// Both times a share of 256.
std::uint32_t Scaled(std::uint32_t pixel, std::uint32_t share)
{
    return ((pixel & mask) * share >> 8 & mask) | ((pixel >> 8 & mask) * share & ~mask);
}

std::uint32_t Mixed(std::uint32_t a, std::uint32_t b, std::uint32_t share)
{
    const std::uint32_t low = ((a & mask) * (256 - share) + (b & mask) * share) >> 8 & mask;
    const std::uint32_t high = ((a >> 8 & mask) * (256 - share) + (b >> 8 & mask) * share) & ~mask;
    return low | high;
}

std::uint32_t Tinted(std::uint32_t pixel, std::uint32_t tint)
{
    const auto times = [&](int shift)
    {
        return (((pixel >> shift) & 255) * ((tint >> shift) & 255) + 127) / 255 << shift;
    };
    return times(24) | times(16) | times(8) | times(0);
}

std::uint32_t Over(std::uint32_t above, std::uint32_t below)
{
    const std::uint32_t alpha = above >> 24;
    // Alpha 255 gives a share of 0 and alpha 0 gives 256, so both ends are exact; the shift takes
    // off one more from 128 up.
    return above + Scaled(below, 256 - alpha - (alpha >> 7));
}

// Where a pixel's centre falls in the picture, linear over the target.
struct Mapping
{
    float ux, uy, u, vx, vy, v;
};

// A convex shape of up to four corners, filled with a picture.
class Shape
{
public:
    Shape(const DisplayList::Item& item, std::initializer_list<int> corners)
    {
        for (const int corner : corners)
            points[count++] = item.corners[corner];
        const auto at = corners.begin();
        const Vec2 a = points[0], b = points[1] - a, c = points[count - 1] - a;
        const Vec2 from = item.from[at[0]], along = item.from[at[1]] - from,
                   down = item.from[at[corners.size() - 1]] - from;
        // Solves for the mapping that takes b to along and c to down. With b = (10, 0), c = (0,
        // 10) and a picture 20 wide, det is 100 and ux is 20 * 10 / 100 = 2. A flat shape can't be
        // solved and keeps a zero map, so Flat has to be asked first.
        const float det = b.x * c.y - b.y * c.x;
        flat = std::abs(det) < 1e-3f;
        if (flat)
            return;
        map.ux = (along.x * c.y - down.x * b.y) / det;
        map.uy = (down.x * b.x - along.x * c.x) / det;
        map.vx = (along.y * c.y - down.y * b.y) / det;
        map.vy = (down.y * b.x - along.y * c.x) / det;
        map.u = from.x - map.ux * a.x - map.uy * a.y;
        map.v = from.y - map.vx * a.x - map.vy * a.y;
    }

    bool Flat() const { return flat; }
    const Mapping& Map() const { return map; }

    // The pixels of a row whose centres lie inside.
    std::pair<int, int> Span(int y) const
    {
        const float middle = static_cast<float>(y) + 0.5f;
        float left = 1e9f, right = -1e9f;
        for (int i = 0; i < count; ++i)
        {
            Vec2 high = points[i], low = points[(i + 1) % count];
            if (high.y > low.y)
                std::swap(high, low);
            // The half-open test drops level edges, which would divide by zero below.
            if (middle < high.y || middle >= low.y)
                continue;
            const float x = high.x + (low.x - high.x) * ((middle - high.y) / (low.y - high.y));
            left = std::min(left, x);
            right = std::max(right, x);
        }
        // A centre on the left edge is in, on the right edge out: 2.5 to 5.5 gives pixels 2, 3 and
        // 4. So two triangles don't both fill a pixel on their diagonal. A row that meets no edge
        // gets left above right, hence nothing.
        return {static_cast<int>(std::ceil(left - 0.5f)), static_cast<int>(std::ceil(right - 0.5f))};
    }

private:
    Vec2 points[4];
    int count = 0;
    bool flat;
    Mapping map{};
};

void Fill(Pixels& target, const DisplayList::Item& item, const Shape& shape)
{
    if (shape.Flat())
        return;
    const Mapping& map = shape.Map();
    const float texels = std::sqrt(std::abs(map.ux * map.vy - map.uy * map.vx));
    // Moves to the next level from about 1.68 picture pixels per pixel: for 1.7, log2 is 0.77,
    // plus 0.25 is 1.02, so level 1.
    const int level =
        std::clamp(static_cast<int>(std::log2(std::max(texels, 1.f)) + 0.25f), 0, item.image->Levels() - 1);
    const Image::Level& from = item.image->At(level);
    const float scale = 1.f / static_cast<float>(1 << level);
    for (int y = item.covered.top; y < item.covered.bottom; ++y)
    {
        auto [left, right] = shape.Span(y);
        left = std::max(left, item.covered.left);
        right = std::min(right, item.covered.right);
        for (int x = left; x < right; ++x)
        {
            const float px = static_cast<float>(x) + 0.5f, py = static_cast<float>(y) + 0.5f;
            const float u =
                std::clamp((map.ux * px + map.uy * py + map.u) * scale, 0.f, static_cast<float>(from.width));
            const float v =
                std::clamp((map.vx * px + map.vy * py + map.v) * scale, 0.f, static_cast<float>(from.height));
            const int fixedU = static_cast<int>((u + 0.5f) * 256),
                      fixedV = static_cast<int>((v + 0.5f) * 256);
            // Centres lie at halves: u = 2.5 gives 768, pixel 2 with share 0; u = 3 gives 896,
            // pixels 2 and 3 by halves. u = 0 reads column -1 and the full width reads one column
            // past the end, likewise for rows, so each level needs a border one pixel wide.
            const std::uint32_t* row = from.Row((fixedV >> 8) - 1) + (fixedU >> 8) - 1;
            const std::uint32_t *next = row + from.stride, shareX = fixedU & 255, shareY = fixedV & 255;
            const std::uint32_t pixel =
                Mixed(Mixed(row[0], row[1], shareX), Mixed(next[0], next[1], shareX), shareY);
            std::uint32_t& to = target.At(x, y);
            to = Over(item.tint == 0xffffffff ? pixel : Tinted(pixel, item.tint), to);
        }
    }
}

bool IsParallelogram(const std::array<Vec2, 4>& p)
{
    // Opposite corners add up alike only in a parallelogram, and only then does one linear mapping
    // fit all four.
    return (p[0] + p[2] - p[1] - p[3]).Length() < 0.05f;
}

} // namespace

void Raster::Draw(const DisplayList& list)
{
    result = Pixels(list.Width(), list.Height(), ground);
    for (const DisplayList::Item& item : list.Items())
        if (IsParallelogram(item.corners) && IsParallelogram(item.from))
            Fill(result, item, Shape(item, {0, 1, 2, 3}));
        else
        {
            Fill(result, item, Shape(item, {0, 1, 2}));
            Fill(result, item, Shape(item, {0, 2, 3}));
        }
}

} // namespace stage
