#pragma once

#include "DisplayList.h"

#include <memory>

struct SDL_Window;

namespace stage
{

class Raster;

// Brings frames into the window.
class Screen
{
public:
    virtual ~Screen() = default;
    // Shows the frame in this part of the window, with dark bars beside it. A lost window
    // has to be filled again, even where nothing changed. False: it can't go on.
    virtual bool Show(const DisplayList& frame, const Area& view, bool lost) = 0;
    // The frame as it looks here; empty if that can't be told.
    virtual Pixels Snapshot(const DisplayList& frame) = 0;

    // Draws with the graphics driver; null where there is none worth it.
    static std::unique_ptr<Screen> Accelerated(SDL_Window* window);
    // Sends what the raster drew.
    static std::unique_ptr<Screen> Plain(SDL_Window* window, Raster& raster);

    // Below everything and beside the view: night, not black.
    static constexpr std::uint32_t ground = 0xff140d09;
};

} // namespace stage
