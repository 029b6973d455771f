/*
 * Hands out shared pictures by path, each loaded once and then kept in one gallery. A path is
 * looked up in the cache, then among the resource files, then among the makers registered with
 * MakeWith. Failure gives a transparent pixel instead of null, so callers can draw the result
 * untested.
 */
#include "Picture.h"

#include "DisplayList.h"
#include "Image.h"
#include "Log.h"
#include "Raster.h"
#include "Resources.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <tuple>

namespace stage
{

namespace
{

struct Maker
{
    std::string prefix;
    std::function<Pixels(const std::string&)> make;
};

struct Gallery
{
    // Recursive because Load holds it while a maker runs, and a maker may itself call Load.
    std::recursive_mutex mutex;
    std::map<std::string, PicturePtr, std::less<>> byPath;
    std::vector<Maker> makers;
    PicturePtr white = std::make_shared<Image>(Pixels(1, 1, 0xffffffff));
    PicturePtr nothing = std::make_shared<Image>(Pixels(1, 1, 0));
};

Gallery& TheGallery()
{
    static Gallery gallery;
    return gallery;
}

std::string FileOf(std::string_view path)
{
    for (const char* ending : {".png", ".jpg"})
        if (const std::string file = Resources::Find("pictures/" + std::string(path) + ending); !file.empty())
            return file;
    return {};
}

const Maker* MakerOf(std::string_view path)
{
    // The first registered prefix that fits wins, even if a later one is longer.
    for (const Maker& maker : TheGallery().makers)
        if (path.starts_with(maker.prefix))
            return &maker;
    return nullptr;
}

Pixels ReadOrMake(std::string_view path)
{
    if (const std::string file = FileOf(path); !file.empty())
    {
        // A file that exists but can't be read doesn't fall back to a maker.
        Pixels pixels = Pixels::Read(file);
        if (pixels.Empty())
            Log::Error("picture is broken: ", file);
        return pixels;
    }
    const Maker* maker = MakerOf(path);
    // The maker gets what follows its prefix: with the prefix "dot/", the path "dot/red" gives it
    // "red".
    Pixels pixels = maker ? maker->make(std::string(path.substr(maker->prefix.size()))) : Pixels();
    if (pixels.Empty())
        Log::Error("picture is missing: ", path);
    return pixels;
}

} // namespace

PicturePtr Pictures::Load(std::string_view path)
{
    Gallery& gallery = TheGallery();
    const std::lock_guard lock(gallery.mutex);
    if (const auto found = gallery.byPath.find(path); found != gallery.byPath.end())
        return found->second;
    const Pixels pixels = ReadOrMake(path);
    const PicturePtr picture = pixels.Empty() ? gallery.nothing : Make(pixels);
    // Failures are kept too, so a bad path is logged once, and a file or maker added later isn't
    // noticed.
    gallery.byPath.emplace(path, picture);
    return picture;
}

bool Pictures::Exists(std::string_view path)
{
    return !FileOf(path).empty() || MakerOf(path);
}

std::vector<std::string> Pictures::In(std::string_view folder)
{
    std::vector<std::string> paths;
    for (const char* ending : {".png", ".jpg"})
        for (const std::string& path : Resources::In("pictures/" + std::string(folder), ending))
            paths.push_back(path.substr(std::string_view("pictures/").size()));
    // unique drops only neighbouring repeats, so the sorting has to come first.
    std::sort(paths.begin(), paths.end());
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

PicturePtr Pictures::Make(Pixels pixels)
{
    return pixels.Empty() ? TheGallery().nothing : std::make_shared<Image>(pixels);
}

PicturePtr Pictures::White()
{
    return TheGallery().white;
}

PicturePtr Pictures::Shifted(const PicturePtr& picture, const HueShift&)
{
    return picture;
}

Pixels Pictures::Read(const Picture& picture)
{
    return Image::Of(picture).Read();
}

PicturePtr Pictures::Painted(int width, int height, const std::function<void(Painter&)>& paint)
{
    // The list only records what paint draws; the raster then plays it over a transparent ground
    // of 0.
    DisplayList list(width, height);
    paint(list);
    Raster raster(0);
    raster.Draw(list);
    return Make(raster.Result());
}

void Pictures::MakeWith(std::string prefix, std::function<Pixels(const std::string&)> maker)
{
    const std::lock_guard lock(TheGallery().mutex);
    TheGallery().makers.push_back({std::move(prefix), std::move(maker)});
}

} // namespace stage
