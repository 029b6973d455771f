#include "Raster.h"
#include "Screen.h"

#include "Log.h"

#include <SDL.h>

namespace stage
{

namespace
{

// Draws on the processor, right into the window's pixels if they are like ours; else what has changed is
// copied to them.
class PlainScreen final : public Screen
{
public:
    PlainScreen(SDL_Window* window_, Raster& raster_) : window(window_), raster(raster_) {}

    bool Show(const DisplayList& frame, const Area& view, bool stale) override
    {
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
            raster = Raster(ground);
        }
        std::vector<SDL_Rect> sent;
        for (const Area& part : Draw(frame, view, target))
            sent.push_back(
                {view.left + part.left, view.top + part.top, part.right - part.left, part.bottom - part.top});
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
    std::vector<Area> Draw(const DisplayList& frame, const Area& view, SDL_Surface* target)
    {
        if (target->format->format == SDL_PIXELFORMAT_RGB888 && Area{0, 0, target->w, target->h}.Holds(view))
        {
            const int stride = target->pitch / 4;
            auto* first = static_cast<std::uint32_t*>(target->pixels) + view.top * stride + view.left;
            return raster.Draw(frame, {first, frame.Width(), frame.Height(), stride});
        }
        const std::vector<Area> changed = raster.Draw(frame);
        Copy(raster.Result(), changed, view, target);
        return changed;
    }

    static void Copy(const Pixels& pixels, const std::vector<Area>& parts, const Area& view,
                     SDL_Surface* target)
    {
        const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> source(
            SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels.data.data()), pixels.width,
                                               pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGB888),
            SDL_FreeSurface);
        for (const Area& part : parts)
        {
            const SDL_Rect from{part.left, part.top, part.right - part.left, part.bottom - part.top};
            SDL_Rect to{view.left + part.left, view.top + part.top, from.w, from.h};
            SDL_BlitSurface(source.get(), &from, target, &to);
        }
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
