#include "Log.h"
#include "Screen.h"
#include "TexturePages.h"

#include <SDL.h>

#include <filesystem>
#include <string_view>

namespace stage
{

namespace
{

using Renderer = std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)>;

// Draws with the graphics driver, in one call for successive items that share a texture page.
class AcceleratedScreen final : public Screen
{
public:
    explicit AcceleratedScreen(Renderer renderer_) : renderer(std::move(renderer_)), pages(renderer.get()) {}

    bool Show(const DisplayList& frame, const Area& view, bool) override
    {
        if (!Draw(frame, view))
            return false;
        SDL_RenderPresent(renderer.get());
        return true;
    }

    Pixels Snapshot(const DisplayList& frame) override
    {
        Pixels pixels(frame.Width(), frame.Height());
        const Area all{0, 0, pixels.width, pixels.height};
        const SDL_Rect part = RectOf(all);
        if (!Draw(frame, all) || SDL_RenderReadPixels(renderer.get(), &part, SDL_PIXELFORMAT_ARGB8888,
                                                      pixels.data.data(), pixels.width * 4) != 0)
            return {};
        return pixels;
    }

private:
    bool Draw(const DisplayList& frame, const Area& view)
    {
        pages.Tidy();
        SDL_RenderSetViewport(renderer.get(), nullptr);
        SDL_RenderSetClipRect(renderer.get(), nullptr);
        SDL_SetRenderDrawColor(renderer.get(), ground >> 16 & 255, ground >> 8 & 255, ground & 255, 255);
        SDL_RenderClear(renderer.get());
        const SDL_Rect part = RectOf(view);
        SDL_RenderSetViewport(renderer.get(), &part);
        const Area whole{0, 0, frame.Width(), frame.Height()};
        SetClip(whole);
        for (const DisplayList::Item& item : frame.Items())
            if (!Add(item, item.clipped ? item.covered : whole))
                return false;
        return Flush();
    }

    static SDL_Rect RectOf(const Area& area)
    {
        return {area.left, area.top, area.right - area.left, area.bottom - area.top};
    }

    void SetClip(const Area& area)
    {
        clip = area;
        const SDL_Rect part = RectOf(area);
        SDL_RenderSetClipRect(renderer.get(), &part);
    }

    bool Add(const DisplayList::Item& item, const Area& within)
    {
        const TexturePages::Place place = pages.Find(item.picture, item.level);
        if (!place.texture)
            return false;
        if (place.texture != texture || within != clip)
        {
            if (!Flush())
                return false;
            texture = place.texture;
            SetClip(within);
        }
        const SDL_Color tint{static_cast<Uint8>(item.tint >> 16), static_cast<Uint8>(item.tint >> 8),
                             static_cast<Uint8>(item.tint), static_cast<Uint8>(item.tint >> 24)};
        // Where an edge runs exactly through the middle of a pixel, drivers that count rows from below give
        // that pixel to the wrong side. Moving all corners up by this little avoids that.
        constexpr float up = 1.f / 256;
        const float scale = 1.f / static_cast<float>(1 << item.level);
        const auto first = static_cast<int>(vertices.size());
        for (std::size_t i = 0; i < 4; ++i)
            vertices.push_back({{item.corners[i].x, item.corners[i].y - up},
                                tint,
                                {(place.x + item.from[i].x * scale) / place.width,
                                 (place.y + item.from[i].y * scale) / place.height}});
        for (const int corner : {0, 1, 2, 0, 2, 3})
            corners.push_back(first + corner);
        return true;
    }

    // Draws what was gathered.
    bool Flush()
    {
        const bool drawn =
            vertices.empty() ||
            SDL_RenderGeometry(renderer.get(), texture, vertices.data(), static_cast<int>(vertices.size()),
                               corners.data(), static_cast<int>(corners.size())) == 0;
        if (!drawn)
            Log::Error("the graphics driver failed: ", SDL_GetError());
        vertices.clear();
        corners.clear();
        return drawn;
    }

    Renderer renderer;
    TexturePages pages;
    SDL_Texture* texture = nullptr;
    Area clip;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> corners;
};

// Without a graphics device, the driver would draw on the processor: slower than Raster, with much memory.
bool HasDevice()
{
#ifdef __linux__
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator("/dev/dri", none))
        if (entry.path().filename().string().starts_with("render"))
            return true;
    return std::filesystem::exists("/dev/nvidiactl", none);
#else
    return true;
#endif
}

// A virtual machine may have a device whose driver draws on the processor all the same.
bool DrawsByProcessor()
{
    using GetString = const unsigned char* (*)(unsigned);
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    constexpr unsigned rendererName = 0x1f01;
    const unsigned char* name = getString ? getString(rendererName) : nullptr;
    const std::string_view text = name ? reinterpret_cast<const char*>(name) : "";
    return text.find("llvmpipe") != text.npos || text.find("softpipe") != text.npos;
}

} // namespace

std::unique_ptr<Screen> Screen::Accelerated(SDL_Window* window)
{
    // The player may name a driver, or "software", by the variable SDL_RENDER_DRIVER.
    const char* named = SDL_GetHint(SDL_HINT_RENDER_DRIVER);
    if (named ? std::string_view(named) == "software" : !HasDevice())
        return nullptr;
    Renderer renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC),
                      SDL_DestroyRenderer);
    if (!renderer || (!named && DrawsByProcessor()))
        return nullptr;
    return std::make_unique<AcceleratedScreen>(std::move(renderer));
}

} // namespace stage
