#include "Typeface.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>

namespace stage
{

namespace
{

// Lives as long as the game, so that it outlives every face.
FT_Library TheLibrary()
{
    static const FT_Library library = []
    {
        FT_Library made = nullptr;
        return FT_Init_FreeType(&made) ? nullptr : made;
    }();
    return library;
}

// Lets FreeType read only what it needs. By default it maps the file, and in time all of it would be in the
// game's memory. The stream frees itself when FreeType closes it.
FT_Stream StreamOf(int file)
{
    const auto read = [](FT_Stream stream, unsigned long offset, unsigned char* to, unsigned long count)
    {
        const ssize_t got =
            pread(static_cast<int>(stream->descriptor.value), to, count, static_cast<off_t>(offset));
        return static_cast<unsigned long>(std::max<ssize_t>(got, 0));
    };
    const auto end = [](FT_Stream stream)
    {
        close(static_cast<int>(stream->descriptor.value));
        delete stream;
    };
    return new FT_StreamRec{.size = static_cast<unsigned long>(lseek(file, 0, SEEK_END)),
                            .descriptor = {file},
                            .read = read,
                            .close = end};
}

FT_Pos Units(float pixels)
{
    return static_cast<FT_Pos>(pixels * 64);
}

struct GlyphDeleter
{
    void operator()(FT_Glyph glyph) const { FT_Done_Glyph(glyph); }
};
using GlyphOwner = std::unique_ptr<FT_GlyphRec_, GlyphDeleter>;

GlyphOwner Widened(GlyphOwner glyph, float by)
{
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(TheLibrary(), &stroker))
        return glyph;
    FT_Stroker_Set(stroker, Units(by), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph wide = glyph.get();
    const bool failed = FT_Glyph_StrokeBorder(&wide, stroker, false, false);
    FT_Stroker_Done(stroker);
    return failed ? std::move(glyph) : GlyphOwner(wide);
}

// A free pixel on each side lets turned and stretched letters fade out softly.
Typeface::Drawing Inked(const FT_BitmapGlyphRec& glyph)
{
    const FT_Bitmap& ink = glyph.bitmap;
    if (ink.width == 0 || ink.rows == 0)
        return {};
    const int width = static_cast<int>(ink.width), height = static_cast<int>(ink.rows);
    Typeface::Drawing drawing{Pixels(width + 2, height + 2), glyph.left - 1, -glyph.top - 1};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            drawing.pixels.At(x + 1, y + 1) = ink.buffer[y * ink.pitch + x] * 0x01010101u;
    return drawing;
}

} // namespace

std::unique_ptr<Typeface> Typeface::Open(const std::string& file)
{
    const int opened = TheLibrary() ? open(file.c_str(), O_RDONLY | O_CLOEXEC) : -1;
    if (opened < 0)
        return nullptr;
    const FT_Open_Args source{.flags = FT_OPEN_STREAM, .stream = StreamOf(opened)};
    FT_Face face = nullptr;
    if (FT_Open_Face(TheLibrary(), &source, 0, &face))
        return nullptr;
    std::unique_ptr<Typeface> typeface(new Typeface(face));
    return FT_IS_SCALABLE(face) && face->charmap ? std::move(typeface) : nullptr;
}

Typeface::~Typeface()
{
    FT_Done_Face(face);
}

unsigned Typeface::GlyphOf(char32_t letter) const
{
    return FT_Get_Char_Index(face, letter);
}

float Typeface::Advance(unsigned glyph) const
{
    FT_Fixed advance = 0;
    FT_Get_Advance(face, glyph, FT_LOAD_NO_SCALE, &advance);
    return static_cast<float>(advance) / face->units_per_EM;
}

Typeface::Drawing Typeface::Draw(unsigned glyph, const Manner& manner) const
{
    // Small letters are hinted, which puts their horizontal strokes on whole rows of pixels.
    constexpr int small = 26;
    const FT_Int32 hinting =
        manner.size <= small ? FT_LOAD_TARGET_LIGHT | FT_LOAD_FORCE_AUTOHINT : FT_LOAD_NO_HINTING;
    if (FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(manner.size)) ||
        FT_Load_Glyph(face, glyph, hinting | FT_LOAD_NO_BITMAP))
        return {};
    FT_Outline& shape = face->glyph->outline;
    if (manner.fatter > 0)
        FT_Outline_Embolden(&shape, Units(manner.fatter));
    if (manner.right != 0)
        FT_Outline_Translate(&shape, Units(manner.right), 0);
    FT_Glyph copy = nullptr;
    if (FT_Get_Glyph(face->glyph, &copy))
        return {};
    GlyphOwner letter(copy);
    if (manner.outline > 0)
        letter = Widened(std::move(letter), manner.outline);
    FT_Glyph inked = letter.get();
    if (FT_Glyph_To_Bitmap(&inked, FT_RENDER_MODE_NORMAL, nullptr, false))
        return {};
    const GlyphOwner owner(inked);
    return Inked(*reinterpret_cast<FT_BitmapGlyph>(inked));
}

} // namespace stage
