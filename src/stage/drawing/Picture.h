#pragma once

#include "HueShift.h"
#include "Pixels.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

class Painter;

// Something that can be drawn. With a graphics driver, small ones share texture pages, so that hundreds of
// them are drawn at once. Shared and never changed.
class Picture
{
public:
    virtual ~Picture() = default;
    int Width() const { return width; }
    int Height() const { return height; }

protected:
    Picture(int width_, int height_) : width(width_), height(height_) {}

private:
    int width, height;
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
