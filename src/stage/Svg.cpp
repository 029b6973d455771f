/*
 * Renders SVG text with SDL_image and copies the surface row by row into Pixels, each colour
 * multiplied by its alpha.
 */
#include "Svg.h"

#include <SDL_image.h>

#include <memory>

namespace stage
{

namespace
{

std::uint32_t MultiplyAlpha(const unsigned char* rgba)
{
    const std::uint32_t alpha = rgba[3];
    const auto times = [&](std::uint32_t value)
    {
        // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100.
        return (value * alpha + 127) / 255;
    };
    return alpha << 24 | times(rgba[0]) << 16 | times(rgba[1]) << 8 | times(rgba[2]);
}

} // namespace

Pixels RenderSvg(const std::string& text, int width)
{
    SDL_RWops* source = SDL_RWFromConstMem(text.data(), static_cast<int>(text.size()));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        IMG_LoadSizedSVG_RW(source, width, 0), SDL_FreeSurface);
    // The loader leaves the source open, so it is closed here whether or not a surface came back.
    SDL_RWclose(source);
    if (!surface)
        return {};
    Pixels pixels(surface->w, surface->h);
    for (int y = 0; y < pixels.height; ++y)
    {
        // A row may take more bytes than four times the width, hence the pitch.
        const auto* row = static_cast<const unsigned char*>(surface->pixels) +
                          static_cast<std::ptrdiff_t>(y) * surface->pitch;
        for (int x = 0; x < pixels.width; ++x)
            pixels.At(x, y) = MultiplyAlpha(row + static_cast<std::ptrdiff_t>(x) * 4);
    }
    return pixels;
}

} // namespace stage
