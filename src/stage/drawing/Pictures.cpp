#include "Picture.h"

#include "DisplayList.h"
#include "Log.h"
#include "PictureCache.h"
#include "Raster.h"
#include "Resources.h"
#include "Workers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>

namespace stage
{

namespace
{

struct Maker
{
    std::string prefix;
    std::function<Pixels(const std::string&)> make;
};

// A picture's serial number and a shift's amounts, in steps too small to see: a shift that changes slowly
// doesn't need a new copy for every frame.
using ShiftKey = std::array<int, 6>;

ShiftKey KeyOf(const Picture& picture, const HueShift& shift)
{
    const auto steps = [](float amount)
    {
        return static_cast<int>(std::lround(std::clamp(amount, -100.f, 100.f) * 128));
    };
    return {static_cast<int>(picture.Serial()),
            steps(shift.hue - std::floor(shift.hue)),
            steps(shift.saturation),
            steps(shift.value),
            steps(shift.grey),
            shift.invert};
}

Pixels Recoloured(Pixels pixels, const HueShift& shift)
{
    constexpr int rows = 64;
    const auto recolour = [&](int band)
    {
        const int end = std::min((band + 1) * rows, pixels.height);
        std::uint32_t last = 0, lastShifted = 0;
        std::for_each(&pixels.At(0, band * rows), &pixels.At(0, end - 1) + pixels.width,
                      [&](std::uint32_t& pixel)
                      {
                          if (pixel != last)
                              lastShifted = ToPixel(shift(FromPixel(last = pixel)));
                          pixel = lastShifted;
                      });
    };
    Workers::Share((pixels.height + rows - 1) / rows, recolour);
    return pixels;
}

struct Gallery
{
    PictureCache<std::string> byPath{6 << 20};
    PictureCache<ShiftKey> shifted{2 << 20};
    std::mutex makersMutex;
    std::vector<Maker> makers;
    PicturePtr white = std::make_shared<Picture>(Pixels(1, 1, 0xffffffff));
    PicturePtr nothing = std::make_shared<Picture>(Pixels(1, 1, 0));
};

Gallery& TheGallery()
{
    static Gallery gallery;
    return gallery;
}

std::string FileOf(std::string_view path)
{
    for (const char* ending : {".jpg", ".png"})
        if (const std::string file = Resources::Find("pictures/" + std::string(path) + ending); !file.empty())
            return file;
    return {};
}

// `make` is empty if there is no maker for this path.
Maker MakerOf(std::string_view path)
{
    const std::lock_guard lock(TheGallery().makersMutex);
    for (const Maker& maker : TheGallery().makers)
        if (path.starts_with(maker.prefix))
            return maker;
    return {};
}

std::string ReducedKey(std::string_view path, float width)
{
    return std::string(path) + " at " + std::to_string(width);
}

Pixels ReadOrMake(std::string_view path, float width = 1e9f)
{
    if (const std::string file = FileOf(path); !file.empty())
    {
        Pixels pixels = Pixels::Read(file, width);
        if (pixels.Empty())
            Log::Error("picture is broken: ", file);
        return pixels;
    }
    const Maker maker = MakerOf(path);
    Pixels pixels = maker.make ? maker.make(std::string(path.substr(maker.prefix.size()))) : Pixels();
    if (pixels.Empty())
        Log::Error("picture is missing: ", path);
    return pixels;
}

} // namespace

PicturePtr Pictures::Load(std::string_view path)
{
    return TheGallery().byPath.Get(path, [&] { return Make(ReadOrMake(path)); });
}

PicturePtr Pictures::Reduced(std::string_view path, float width)
{
    const auto reduce = [&]
    {
        const PicturePtr whole = Make(ReadOrMake(path, width));
        int level = 0;
        while (level + 1 < whole->Levels() && static_cast<float>(whole->Width() >> (level + 1)) >= width)
            ++level;
        return level ? Make(whole->Read(level)) : whole;
    };
    return TheGallery().byPath.Get(ReducedKey(path, width), reduce);
}

std::vector<PicturePtr> Pictures::LoadTogether(std::vector<std::string> paths)
{
    std::ranges::sort(paths);
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    std::vector<PicturePtr> pictures(paths.size());
    std::vector<std::size_t> missing;
    for (std::size_t i = 0; i < paths.size(); ++i)
        if (!(pictures[i] = TheGallery().byPath.Find(paths[i])))
            missing.push_back(i);
    const auto load = [&](int piece)
    {
        const std::size_t place = missing[static_cast<std::size_t>(piece)];
        pictures[place] = Load(paths[place]);
    };
    Workers::Share(static_cast<int>(missing.size()), load);
    return pictures;
}

PicturePtr AtHand(std::string_view path)
{
    return TheGallery().byPath.Find(path);
}

PicturePtr ReducedAtHand(std::string_view path, float width)
{
    return TheGallery().byPath.Find(ReducedKey(path, width));
}

bool Pictures::Exists(std::string_view path)
{
    return !FileOf(path).empty() || MakerOf(path).make;
}

std::vector<std::string> Pictures::In(std::string_view folder)
{
    std::vector<std::string> paths;
    for (const char* ending : {".jpg", ".png"})
        for (const std::string& path : Resources::In("pictures/" + std::string(folder), ending))
            paths.push_back(path.substr(std::string_view("pictures/").size()));
    std::sort(paths.begin(), paths.end());
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

PicturePtr Pictures::Make(Pixels pixels)
{
    return pixels.Empty() ? TheGallery().nothing : std::make_shared<Picture>(std::move(pixels));
}

PicturePtr Pictures::White()
{
    return TheGallery().white;
}

PicturePtr Pictures::HueShifted(const PicturePtr& picture, const HueShift& shift)
{
    if (shift == HueShift{} || !picture)
        return picture;
    return TheGallery().shifted.Get(KeyOf(*picture, shift),
                                    [&] { return Make(Recoloured(Read(*picture), shift)); });
}

Pixels Pictures::Read(const Picture& picture)
{
    return picture.Read();
}

PicturePtr Pictures::Painted(int width, int height, const std::function<void(Painter&)>& paint)
{
    DisplayList list(width, height);
    paint(list);
    return Make(Raster::Once(list));
}

void Pictures::AddMaker(std::string prefix, std::function<Pixels(const std::string&)> maker)
{
    const std::lock_guard lock(TheGallery().makersMutex);
    TheGallery().makers.push_back({std::move(prefix), std::move(maker)});
}

} // namespace stage
