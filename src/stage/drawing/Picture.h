#pragma once

#include "HueShift.h"
#include "Pixels.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace stage
{

class Painter;

// Something that can be drawn, with copies at half its size, a quarter and so on, each made when it is first
// needed. Shared and never changed. With a graphics driver, small ones share texture pages, so that hundreds
// of them are drawn at once.
class Picture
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

    explicit Picture(Pixels pixels);
    // Pixels with room for the margin, which become a picture without being copied.
    static Pixels Blank(int width, int height, std::uint32_t fill = 0);

    int Width() const { return levels[0]->width; }
    int Height() const { return levels[0]->height; }
    // 0 is the picture itself, each further one half as large.
    const Level& At(int level) const;
    int Levels() const { return levelCount; }
    bool Opaque() const { return opaque; }
    // All of it is white, more or less transparent.
    bool White() const { return white; }
    // A number that no other picture of this process has.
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

using PicturePtr = std::shared_ptr<const Picture>;

// Finds pictures by their resource path without ending ("UIResource/场景/城镇场景"), and makes others.
class Pictures
{
public:
    // Never null: a missing or broken file is logged once and drawn as nothing.
    static PicturePtr Load(std::string_view path);
    // The same, halved while it stays at least `width` pixels wide: for many large ones shown small.
    static PicturePtr Reduced(std::string_view path, float width);
    // Loads several on several cores. The result is sorted by path and has each picture once. While the
    // caller holds it, Load finds the pictures in the cache.
    static std::vector<PicturePtr> LoadTogether(std::vector<std::string> paths);
    // Whether there is a file or a maker for this path. The maker may still fail.
    static bool Exists(std::string_view path);
    // The paths of all pictures that have a file in this folder, sorted.
    static std::vector<std::string> In(std::string_view folder);
    static PicturePtr Make(Pixels pixels);
    // What this function paints, on a transparent ground. The `place` for things to stand upright there is
    // {1, 0, 0, -1, 0, height}.
    static PicturePtr Painted(int width, int height, const std::function<void(Painter&)>& paint);
    // A plain white one, for fills.
    static PicturePtr White();
    static PicturePtr HueShifted(const PicturePtr& picture, const HueShift& shift);
    static Pixels Read(const Picture& picture);
    // Pictures whose path begins with `prefix`, and that have no file, are made by `maker` from the rest of
    // the path when they are loaded: plates of items, seals of skills. Several threads may call `maker`
    // at once.
    static void AddMaker(std::string prefix, std::function<Pixels(const std::string& name)> maker);
};

} // namespace stage
