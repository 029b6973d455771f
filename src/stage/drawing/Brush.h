#pragma once

#include "DisplayList.h"

namespace stage
{

// Fills a triangle or parallelogram with a picture, on the processor. Any other quadrangle takes two
// brushes, a triangle each.
class Brush
{
public:
    // `corners` are indices into the item's corners: three, or all four of a parallelogram.
    Brush(const DisplayList::Item& item, std::initializer_list<std::size_t> corners);
    void Paint(const PixelView& target, const Area& within) const;

private:
    struct Edge
    {
        float top, bottom, x, slope;
    };
    // Where the middle of a target pixel falls in the picture.
    struct Mapping
    {
        float x, y, start;
        float operator()(float atX, float atY) const { return x * atX + y * atY + start; }
    };

    std::pair<int, int> Span(float middle) const;
    void PaintRow(std::uint32_t* to, float x, float y, int count) const;

    const Picture::Level* picture = nullptr;
    std::array<Edge, 4> edges;
    int edgeCount = 0;
    Mapping u{}, v{};
    std::uint32_t tint;
    bool opaque; // hides what lies below
    bool solid;  // of one colour
};

} // namespace stage
