#pragma once

#include "Picture.h"

namespace stage
{

// The game's typeface, LXGW WenKai. Letters it lacks come from other widespread fonts, if they are installed;
// those that none of these has are shown as a box. Letters are drawn as white pictures, in the size in which
// they are shown, and kept for a while.
class Font
{
public:
    // In pixels. For larger letters, the caller stretches those of this size.
    static constexpr int largest = 400;

    struct Cut
    {
        int size = 16;
        bool bold = false;
        // How far it reaches beyond the letter, in quarters of a pixel; 0 for the letter itself.
        int outline = 0;
        bool shifted = false; // half a pixel to the right
    };
    struct Glyph
    {
        PicturePtr picture; // none for a blank
        // Pixels from where the letter stands on its line to the picture's top left, y down.
        float left = 0, top = 0;
    };

    // How much of its line a letter takes, as a share of its size.
    static float Advance(char32_t letter, bool bold);
    static Glyph Of(char32_t letter, const Cut& cut);
};

} // namespace stage
