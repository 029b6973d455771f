#pragma once

#include "Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// Between a colour and a pixel 0xAARRGGBB with alpha multiplied in.
std::uint32_t ToPixel(const Color& color);
Color FromPixel(std::uint32_t pixel);
// Multiplies alpha into the colours of a plain pixel 0xAARRGGBB, such as files hold.
std::uint32_t MultiplyAlpha(std::uint32_t plain);
// From the digits RRGGBB or RRGGBBAA; nothing if they are neither.
std::optional<Color> ReadColor(std::string_view digits);

// A picture in memory, top row first; each pixel is 0xAARRGGBB with alpha
// multiplied in.
struct Pixels
{
    int width = 0, height = 0;
    std::vector<std::uint32_t> data;

    Pixels() = default;
    Pixels(int width_, int height_, std::uint32_t fill = 0)
        : width(width_), height(height_), data(static_cast<std::size_t>(width_) * height_, fill)
    {
    }
    std::uint32_t& At(int x, int y) { return data[static_cast<std::size_t>(y) * width + x]; }
    std::uint32_t At(int x, int y) const { return data[static_cast<std::size_t>(y) * width + x]; }
    bool Empty() const { return data.empty(); }

    // Empty if the file is missing or broken; the caller logs it. A JPEG is halved, up to three times,
    // while it stays at least `width` pixels wide, which takes less time than reading all of it.
    static Pixels Read(const std::string& file, float width = 1e9f);
    // As other programs want them, alpha not multiplied in.
    std::vector<std::uint32_t> Plain() const;
    bool WritePng(const std::string& file) const;
};

// Pixels to draw on, whoever owns them.
struct PixelView
{
    std::uint32_t* data = nullptr;
    int width = 0, height = 0;
    std::ptrdiff_t stride = 0;

    PixelView() = default;
    PixelView(std::uint32_t* data_, int width_, int height_, std::ptrdiff_t stride_)
        : data(data_), width(width_), height(height_), stride(stride_)
    {
    }
    PixelView(Pixels& pixels) : PixelView(pixels.data.data(), pixels.width, pixels.height, pixels.width) {}
    std::uint32_t* At(int x, int y) const { return data + y * stride + x; }
    friend bool operator==(const PixelView&, const PixelView&) = default;
};

} // namespace stage
