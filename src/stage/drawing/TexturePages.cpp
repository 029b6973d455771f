#include "TexturePages.h"

#include "Log.h"

#include <SDL.h>

#include <algorithm>

namespace stage
{

namespace
{

constexpr int pageSize = 2048, largestOnPage = 640;

} // namespace

TexturePages::Place TexturePages::Find(const PicturePtr& picture, int level)
{
    const std::uint64_t key =
        static_cast<std::uint64_t>(picture->Serial()) << 8 | static_cast<unsigned>(level);
    const Picture::Level& pixels = picture->At(level);
    const bool alone = std::max(pixels.width, pixels.height) > largestOnPage;
    Entries& entries = alone ? large : small;
    if (const auto known = entries.find(key); known != entries.end())
        return known->second.place;
    Entry entry = alone ? PutAlone(pixels) : PutOnPage(pixels);
    entry.picture = picture;
    return entries.emplace(key, std::move(entry)).first->second.place;
}

void TexturePages::Tidy()
{
    const auto gone = [](const auto& entry)
    {
        return entry.second.picture.expired();
    };
    std::erase_if(large, gone);
    if (!pageAdded)
        return;
    pageAdded = false;
    // What is still in use is uploaded again by Find.
    if (static_cast<std::size_t>(std::count_if(small.begin(), small.end(), gone)) * 2 > small.size())
    {
        small.clear();
        pages.clear();
    }
}

bool TexturePages::Page::MakeRoom(int width, int height)
{
    if (right + width > pageSize)
    {
        top = bottom;
        right = 0;
    }
    if (top + height > pageSize)
        return false;
    bottom = std::max(bottom, top + height);
    right += width;
    return true;
}

TexturePages::Entry TexturePages::PutOnPage(const Picture::Level& pixels)
{
    const int width = pixels.width + 2, height = pixels.height + 2;
    if (pages.empty() || !pages.back().MakeRoom(width, height))
    {
        pages.push_back({Make(pageSize, pageSize)});
        pages.back().MakeRoom(width, height);
        pageAdded = true;
    }
    const Page& page = pages.back();
    return Upload(pixels, page.texture, page.right - width, page.top);
}

TexturePages::Entry TexturePages::PutAlone(const Picture::Level& pixels) const
{
    return Upload(pixels, Make(pixels.width + 2, pixels.height + 2), 0, 0);
}

TexturePages::Texture TexturePages::Make(int width, int height) const
{
    Texture texture(
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height),
        [](SDL_Texture* made)
        {
            if (made)
                SDL_DestroyTexture(made);
        });
    // Alpha is multiplied in already.
    constexpr auto one = SDL_BLENDFACTOR_ONE, rest = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    const SDL_BlendMode over =
        SDL_ComposeCustomBlendMode(one, rest, SDL_BLENDOPERATION_ADD, one, rest, SDL_BLENDOPERATION_ADD);
    if (!texture || SDL_SetTextureBlendMode(texture.get(), over) != 0)
    {
        Log::Error("no texture of ", width, " x ", height, ": ", SDL_GetError());
        return nullptr;
    }
    SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
    return texture;
}

TexturePages::Entry TexturePages::Upload(const Picture::Level& pixels, const Texture& texture, int x,
                                         int y) const
{
    if (!texture)
        return {};
    const SDL_Rect part{x, y, pixels.width + 2, pixels.height + 2};
    SDL_UpdateTexture(texture.get(), &part, pixels.data.data(), pixels.stride * 4);
    int width = 1, height = 1;
    SDL_QueryTexture(texture.get(), nullptr, nullptr, &width, &height);
    return {{texture.get(), static_cast<float>(x + 1), static_cast<float>(y + 1), static_cast<float>(width),
             static_cast<float>(height)},
            texture,
            {}};
}

} // namespace stage
