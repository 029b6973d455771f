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
    // Shows the frame in this part of the window, with dark bars beside it. If the window is `stale`
    // (covered or resized), all of it is filled again. False if this screen can't draw any more.
    virtual bool Show(const DisplayList& frame, const Area& view, bool stale) = 0;
    // The frame as this screen draws it; empty if it can't be read back.
    virtual Pixels Snapshot(const DisplayList& frame) = 0;

    // Draws with the graphics driver; null if there is none, or if it would only draw on the processor and
    // the player hasn't asked for it.
    static std::unique_ptr<Screen> Accelerated(SDL_Window* window);
    // Draws on the processor, by `raster`, and copies the result to the window.
    static std::unique_ptr<Screen> Plain(SDL_Window* window, Raster& raster);

    // The colour below everything and of the bars beside the view.
    static constexpr std::uint32_t ground = 0xff140d09;
};

} // namespace stage
