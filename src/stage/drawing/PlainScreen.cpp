#include "Raster.h"
#include "Screen.h"

#include "Log.h"

#include <SDL.h>

namespace stage
{

namespace
{

// Copies what the processor drew to the window: what has changed or, if the window is stale, all of it.
class PlainScreen final : public Screen
{
public:
    PlainScreen(SDL_Window* window_, Raster& raster_) : window(window_), raster(raster_) {}

    bool Show(const DisplayList& frame, const Area& view, bool stale) override
    {
        std::vector<Area> changed = raster.Draw(frame);
        SDL_Surface* target = SDL_GetWindowSurface(window);
        if (!target)
        {
            Log::Error("the window can't be drawn to: ", SDL_GetError());
            return false;
        }
        if (stale)
        {
            SDL_FillRect(target, nullptr,
                         SDL_MapRGB(target->format, ground >> 16 & 255, ground >> 8 & 255, ground & 255));
            changed = {{0, 0, frame.Width(), frame.Height()}};
        }
        std::vector<SDL_Rect> sent = Copy(raster.Result(), changed, view, target);
        if (stale)
            sent = {{0, 0, target->w, target->h}};
        return sent.empty() ||
               SDL_UpdateWindowSurfaceRects(window, sent.data(), static_cast<int>(sent.size())) == 0;
    }

    Pixels Snapshot(const DisplayList& frame) override
    {
        raster.Draw(frame);
        return raster.Result();
    }

private:
    static std::vector<SDL_Rect> Copy(const Pixels& pixels, const std::vector<Area>& parts, const Area& view,
                                      SDL_Surface* target)
    {
        const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> source(
            SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels.data.data()), pixels.width,
                                               pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGB888),
            SDL_FreeSurface);
        std::vector<SDL_Rect> copied;
        for (const Area& part : parts)
        {
            const SDL_Rect from{part.left, part.top, part.right - part.left, part.bottom - part.top};
            SDL_Rect to{view.left + part.left, view.top + part.top, from.w, from.h};
            SDL_BlitSurface(source.get(), &from, target, &to);
            if (to.w > 0 && to.h > 0)
                copied.push_back(to);
        }
        return copied;
    }

    SDL_Window* window;
    Raster& raster;
};

} // namespace

std::unique_ptr<Screen> Screen::Plain(SDL_Window* window, Raster& raster)
{
    return std::make_unique<PlainScreen>(window, raster);
}

} // namespace stage
