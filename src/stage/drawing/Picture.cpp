#include "Picture.h"

#include "FreshMemory.h"

#include <algorithm>

namespace stage
{

namespace
{

std::uint32_t NextSerial()
{
    static std::atomic<std::uint32_t> last = 0;
    return ++last;
}

// The mean of four pixels, channel by channel.
std::uint32_t Mean(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d)
{
    constexpr std::uint32_t mask = 0x00ff00ff, half = 0x00020002;
    const auto low = (a & mask) + (b & mask) + (c & mask) + (d & mask) + half;
    const auto high = (a >> 8 & mask) + (b >> 8 & mask) + (c >> 8 & mask) + (d >> 8 & mask) + half;
    return (low >> 2 & mask) | (high >> 2 & mask) << 8;
}

Pixels Half(const Picture::Level& whole)
{
    Pixels half = Picture::Blank((whole.width + 1) / 2, (whole.height + 1) / 2);
    for (int y = 0; y < half.height; ++y)
    {
        const std::uint32_t *upper = whole.Row(2 * y), *lower = whole.Row(2 * y + 1);
        for (int x = 0; x < half.width; ++x)
            half.At(x, y) = Mean(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
    }
    return half;
}

// Where this row or the next isn't clear.
std::pair<int, int> FilledPart(const std::uint32_t* row, int stride)
{
    const auto isClear = [&](int column)
    {
        return (row[column] | row[column + stride]) == 0;
    };
    int first = 0, end = stride;
    while (first < end && isClear(first))
        ++first;
    while (first < end && isClear(end - 1))
        --end;
    return {first, end};
}

} // namespace

Picture::Level::Level(Pixels pixels)
    : width(pixels.width), height(pixels.height), stride(width + 2), data(std::move(pixels.data))
{
    data.reserve(Room(width, height));
    data.resize(Room(width, height));
    // The last row first, so that none is overwritten before it has moved.
    for (std::ptrdiff_t y = height; y >= 0; --y)
    {
        const std::uint32_t* from = data.data() + std::min<std::ptrdiff_t>(y, height - 1) * width;
        std::uint32_t* to = data.data() + (y + 1) * stride;
        std::copy_backward(from, from + width, to + 1 + width);
        to[0] = to[1];
        to[width + 1] = to[width];
    }
    std::copy_n(data.data() + stride, stride, data.data());
    filled.reserve(static_cast<std::size_t>(height) + 1);
    for (int y = -1; y < height; ++y)
        filled.push_back(FilledPart(Row(y) - 1, stride));
}

Picture::Picture(Pixels pixels)
    : serial(NextSerial()), opaque(std::all_of(pixels.data.begin(), pixels.data.end(),
                                               [](std::uint32_t pixel) { return pixel >> 24 == 255; })),
      white(std::all_of(pixels.data.begin(), pixels.data.end(),
                        [](std::uint32_t pixel) { return pixel == (pixel >> 24) * 0x01010101; })),
      levelCount(1)
{
    levels[0] = std::make_unique<Level>(std::move(pixels));
    ready[0] = levels[0].get();
    for (int size = std::max(Width(), Height()); size > 1 && levelCount < maxLevels; size = (size + 1) / 2)
        ++levelCount;
}

Pixels Picture::Blank(int width, int height, std::uint32_t fill)
{
    Pixels pixels;
    pixels.width = width;
    pixels.height = height;
    pixels.data.reserve(Level::Room(width, height));
    PrepareToFill(pixels.data.data(), pixels.data.capacity() * sizeof fill);
    pixels.data.resize(static_cast<std::size_t>(width) * height, fill);
    return pixels;
}

const Picture::Level& Picture::At(int level) const
{
    if (const Level* made = ready[level])
        return *made;
    const Level& larger = At(level - 1);
    const std::lock_guard lock(making);
    if (!levels[level])
    {
        levels[level] = std::make_unique<Level>(Half(larger));
        ready[level] = levels[level].get();
    }
    return *levels[level];
}

Pixels Picture::Read(int level) const
{
    const Level& from = At(level);
    Pixels pixels = Blank(from.width, from.height);
    for (int y = 0; y < from.height; ++y)
        std::copy(from.Row(y), from.Row(y) + from.width, &pixels.At(0, y));
    return pixels;
}

} // namespace stage
