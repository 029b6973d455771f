#pragma once

#include "Picture.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace stage
{

// A picture's pixels, with copies at half its size, a quarter and so on, each made when it is first needed.
class Image final : public Picture
{
public:
    // Rows with a margin of one pixel on each side that repeats the edge, so that
    // filtering needs no tests.
    struct Level
    {
        // Takes over the memory of `pixels`; copies it only if there is no room for the margin (see Blank).
        explicit Level(Pixels pixels);
        static std::size_t Room(int width, int height)
        {
            return static_cast<std::size_t>(width + 2) * (height + 2);
        }
        int width, height, stride;
        std::vector<std::uint32_t> data;
        // For each row of `data` but the last: where it or the next one isn't clear, from the first column to
        // beyond the last.
        std::vector<std::pair<int, int>> filled;
        const std::uint32_t* Row(int y) const
        {
            return data.data() + static_cast<std::ptrdiff_t>(y + 1) * stride + 1;
        }
    };

    explicit Image(Pixels pixels);
    // Pixels with room for the margin, which become an image without being copied.
    static Pixels Blank(int width, int height, std::uint32_t fill = 0);
    // Every Picture is an Image.
    static const Image& Of(const Picture& picture) { return static_cast<const Image&>(picture); }

    // 0 is the picture itself, each further one half as large.
    const Level& At(int level) const;
    int Levels() const { return levelCount; }
    bool Opaque() const { return opaque; }
    // All of it is white, more or less transparent.
    bool White() const { return white; }
    // A number that no other image of this process has.
    std::uint32_t Serial() const { return serial; }
    Pixels Read(int level = 0) const;

private:
    static constexpr int maxLevels = 12;
    std::uint32_t serial;
    bool opaque, white;
    int levelCount;
    mutable std::mutex making;
    mutable std::atomic<const Level*> ready[maxLevels]{};
    mutable std::unique_ptr<const Level> levels[maxLevels];
};

} // namespace stage
