#pragma once

#include "Pixels.h"

#include <memory>
#include <string>

struct FT_FaceRec_;

namespace stage
{

// A font file. Letters are read from it as they are needed; it is never read as a whole.
class Typeface
{
public:
    // Null if there is no such file, or it isn't a scalable font.
    static std::unique_ptr<Typeface> Open(const std::string& file);
    ~Typeface();
    Typeface(const Typeface&) = delete;
    Typeface& operator=(const Typeface&) = delete;

    // 0 for a letter it lacks.
    unsigned GlyphOf(char32_t letter) const;
    // As a share of the letter's size.
    float Advance(unsigned glyph) const;

    struct Drawing
    {
        Pixels pixels;
        // From where the letter stands to the top left, y down.
        int left = 0, top = 0;
    };
    // All in pixels.
    struct Manner
    {
        int size;
        float fatter = 0;
        float outline = 0; // how far the letter is widened on all sides
        float right = 0;   // how far it is moved
    };
    // In white.
    Drawing Draw(unsigned glyph, const Manner& manner) const;

private:
    explicit Typeface(FT_FaceRec_* face_) : face(face_) {}
    FT_FaceRec_* face;
};

} // namespace stage
