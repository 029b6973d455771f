#pragma once

#include "Painter.h"
#include "Picture.h"

#include <array>
#include <vector>

namespace stage
{

// Whole target pixels, right and bottom not included.
struct Area
{
    int left = 0, top = 0, right = 0, bottom = 0;

    bool Empty() const { return left >= right || top >= bottom; }
    Area Overlap(const Area& other) const
    {
        return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
                std::min(bottom, other.bottom)};
    }
    bool Holds(const Area& other) const { return Overlap(other) == other; }
    friend bool operator==(const Area&, const Area&) = default;
};

// A frame as a list of textured quadrangles, which a Screen or a Raster draws.
class DisplayList final : public Painter
{
public:
    struct Item
    {
        PicturePtr picture;
        std::array<Vec2, 4> corners, from;
        std::uint32_t tint = 0; // 0xAARRGGBB, alpha multiplied in
        int level = 0;          // index of the Picture::Level whose pixels are about as large as the target's
        Area covered;           // what it can touch: its bounds within the clip
        bool clipped = false;   // the clip is smaller than it
        std::uint64_t hash = 0; // items with the same hash look the same

        // If true, nothing below it shows there.
        bool Hides(const Area& area) const;
    };

    DisplayList(int width_, int height_) { Clear(width_, height_); }
    void Clear(int newWidth, int newHeight);
    int Width() const { return width; }
    int Height() const { return height; }
    const std::vector<Item>& Items() const { return items; }
    // Two frames with the same hash look the same.
    std::uint64_t Hash() const;
    static std::uint64_t Mixed(std::uint64_t hash, std::uint64_t more)
    {
        hash = (hash ^ more) * 0x9e3779b97f4a7c15u;
        return hash ^ hash >> 32;
    }

    Vec2 Size() const override { return {static_cast<float>(width), static_cast<float>(height)}; }
    void Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>& from,
              Color tint) override;
    void PushClip(const Rect& pixels) override;
    void PopClip() override;

private:
    int width = 0, height = 0;
    std::vector<Item> items;
    std::vector<Area> clips;
};

} // namespace stage
