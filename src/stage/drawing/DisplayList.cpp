#include "DisplayList.h"

#include "Log.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace stage
{

namespace
{

// The first pixel whose centre lies on this edge or beyond it.
int FirstCentre(float edge)
{
    return static_cast<int>(std::ceil(std::clamp(edge, -32000.f, 32000.f) - 0.5f));
}

// To 1/256 of a pixel, so that neighbours that share an edge leave no gap.
Vec2 Snapped(Vec2 corner)
{
    return {std::round(corner.x * 256) / 256, std::round(corner.y * 256) / 256};
}

Area AreaOf(Vec2 least, Vec2 most)
{
    return {FirstCentre(least.x), FirstCentre(least.y), FirstCentre(most.x), FirstCentre(most.y)};
}

float PixelCount(const std::array<Vec2, 4>& p)
{
    const Vec2 a = p[2] - p[0], b = p[3] - p[1];
    return std::abs(a.x * b.y - a.y * b.x) / 2;
}

int LevelFor(const DisplayList::Item& item)
{
    constexpr float sharpest = 1.7f; // the most picture pixels for one target pixel, in each direction
    const float target = PixelCount(item.corners);
    float pixels = PixelCount(item.from);
    int level = 0;
    for (; pixels > sharpest * sharpest * target && level + 1 < item.picture->Levels(); pixels /= 4)
        ++level;
    return level;
}

std::uint64_t HashOf(const DisplayList::Item& item)
{
    std::uint64_t hash = static_cast<std::uint64_t>(item.picture->Serial()) << 32 | item.tint;
    const auto mix = [&](auto a, auto b)
    {
        hash = DisplayList::Mixed(hash, static_cast<std::uint64_t>(std::bit_cast<std::uint32_t>(a)) << 32 |
                                            std::bit_cast<std::uint32_t>(b));
    };
    for (const auto& points : {item.corners, item.from})
        for (const Vec2 point : points)
            mix(point.x, point.y);
    mix(item.covered.left, item.covered.top);
    mix(item.covered.right, item.covered.bottom);
    return hash;
}

} // namespace

void DisplayList::Clear(int newWidth, int newHeight)
{
    width = newWidth;
    height = newHeight;
    items.clear();
    clips = {{0, 0, width, height}};
}

void DisplayList::Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners,
                       const std::array<Vec2, 4>& from, Color tint)
{
    Item item;
    item.corners = corners;
    item.from = from;
    item.tint = ToPixel(tint);
    Vec2 least{1e9f, 1e9f}, most{-1e9f, -1e9f};
    for (Vec2& corner : item.corners)
    {
        if (!std::isfinite(corner.x) || !std::isfinite(corner.y))
            return;
        corner = Snapped(corner);
        least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
        most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
    }
    const Area bounds = AreaOf(least, most);
    item.covered = bounds.Overlap(clips.back());
    if (!picture || item.tint == 0 || item.covered.Empty())
        return;
    item.clipped = item.covered != bounds.Overlap({0, 0, width, height});
    for (Vec2& point : item.from)
        point = {std::clamp(point.x, 0.f, static_cast<float>(picture->Width())),
                 std::clamp(point.y, 0.f, static_cast<float>(picture->Height()))};
    item.picture = picture;
    item.level = LevelFor(item);
    item.hash = HashOf(item);
    items.push_back(std::move(item));
}

bool DisplayList::Item::Hides(const Area& area) const
{
    if (!covered.Holds(area) || tint >> 24 != 255 || !picture->Opaque())
        return false;
    const auto& [a, b, c, d] = corners;
    return (a.y == b.y && b.x == c.x && c.y == d.y && d.x == a.x) ||
           (a.x == b.x && b.y == c.y && c.x == d.x && d.y == a.y);
}

std::uint64_t DisplayList::Hash() const
{
    std::uint64_t hash = Mixed(static_cast<std::uint64_t>(width), static_cast<std::uint64_t>(height));
    for (const Item& item : items)
        hash = Mixed(hash, item.hash);
    return hash;
}

void DisplayList::PushClip(const Rect& pixels)
{
    const Area area = AreaOf({pixels.x, pixels.y}, {pixels.x + pixels.width, pixels.y + pixels.height});
    clips.push_back(area.Overlap(clips.back()));
}

void DisplayList::PopClip()
{
    if (clips.size() > 1)
        clips.pop_back();
    else
        Log::Error("a clip was taken back that nobody set");
}

} // namespace stage
