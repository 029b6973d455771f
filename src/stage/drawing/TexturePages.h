#pragma once

#include "Picture.h"

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

namespace stage
{

// Where pictures lie in the graphics card's memory: small ones side by side on shared
// pages, large ones each on its own.
class TexturePages
{
public:
    explicit TexturePages(SDL_Renderer* renderer_) : renderer(renderer_) {}

    struct Place
    {
        SDL_Texture* texture = nullptr; // null if the driver couldn't make it
        float x = 0, y = 0;             // of the picture's upper left pixel
        float width = 1, height = 1;    // of the whole texture
    };
    // Uploads the picture if it isn't there yet.
    Place Find(const PicturePtr& picture, int level);
    // Between frames: gives back the room of pictures that are gone.
    void Tidy();

private:
    using Texture = std::shared_ptr<SDL_Texture>;
    struct Entry
    {
        Place place;
        Texture texture;
        std::weak_ptr<const Picture> picture;
    };
    using Entries = std::unordered_map<std::uint64_t, Entry>;
    // Pictures stand on it in rows, each as high as its highest.
    struct Page
    {
        Texture texture;
        int top = 0, bottom = 0, right = 0;
        bool MakeRoom(int width, int height);
    };

    Entry PutAlone(const Picture::Level& pixels) const;
    Entry PutOnPage(const Picture::Level& pixels);
    Texture Make(int width, int height) const;
    Entry Upload(const Picture::Level& pixels, const Texture& texture, int x, int y) const;

    SDL_Renderer* renderer;
    std::vector<Page> pages;
    Entries small, large;
    bool pageAdded = false;
};

} // namespace stage
