#include "Svg.h"

#include "Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>

namespace stage
{

namespace
{

// The size is given as whole pixels, so that the scale is exact.
std::string Document(const std::string& shapes, const Rect& view, float scale)
{
    char head[256];
    const double width = std::ceil(view.width * scale), height = std::ceil(view.height * scale);
    std::snprintf(head, sizeof head,
                  "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"%.0f\" height=\"%.0f\" "
                  "viewBox=\"%.3f %.3f %.3f %.3f\">",
                  width, height, static_cast<double>(view.x), static_cast<double>(view.y),
                  width / static_cast<double>(scale), height / static_cast<double>(scale));
    return head + shapes + "</svg>";
}

} // namespace

Pixels RenderSvg(const std::string& shapes, const Rect& view, float scale)
{
    const std::string text = Document(shapes, view, scale);
    SDL_RWops* source = SDL_RWFromConstMem(text.data(), static_cast<int>(text.size()));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(IMG_LoadSizedSVG_RW(source, 0, 0),
                                                                           SDL_FreeSurface);
    SDL_RWclose(source);
    if (!surface)
        return {};
    Pixels pixels = Picture::Blank(surface->w, surface->h);
    for (int y = 0; y < pixels.height; ++y)
    {
        const auto* rgba = static_cast<const unsigned char*>(surface->pixels) +
                           static_cast<std::ptrdiff_t>(y) * surface->pitch;
        for (int x = 0; x < pixels.width; ++x, rgba += 4)
            if (const std::uint32_t alpha = rgba[3])
                pixels.At(x, y) = MultiplyAlpha(alpha << 24 | rgba[0] << 16 | rgba[1] << 8 | rgba[2]);
    }
    return pixels;
}

Rect InkedPart(const Pixels& pixels)
{
    int left = pixels.width, top = pixels.height, right = 0, bottom = 0;
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
            if (pixels.At(x, y) >> 24)
            {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = y + 1;
            }
    if (right <= left)
        return {};
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
            static_cast<float>(bottom - top)};
}

} // namespace stage
