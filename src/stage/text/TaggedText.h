#pragma once

#include "Tag.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// A text as letters with the size, colour and weight that its tags give them. A tag may come in pieces.
class TaggedText
{
public:
    struct Letter
    {
        char32_t code = 0;
        float size = 0;          // 0 for the text's own
        std::uint16_t color = 0; // 0 for the text's own
        bool bold = false;
    };

    // `withTags` is false for what a player types: there tags are plain text.
    void Set(std::string_view utf8, bool withTags);
    // A tag or letter that is cut off at the end waits for its rest. False if all letters were read anew,
    // because the text given to Set ended in such a piece.
    bool Append(std::string_view utf8);

    const std::string& Source() const { return source; }
    const std::vector<Letter>& Letters() const { return letters; }
    // Those that the tags name, each once; a letter's `color` counts them from 1.
    const std::vector<Color>& Colors() const { return colors; }

private:
    void Read(bool toTheEnd);
    void Apply(const Tag& tag);

    std::string source;
    std::size_t read = 0; // how much of it has become letters
    bool tagged = true, guessed = false;
    std::vector<Letter> letters;
    std::vector<Color> colors;
    // Those of the tags that are open, the innermost last.
    std::vector<std::uint16_t> openColors;
    std::vector<float> openSizes;
    int openBold = 0;
};

} // namespace stage
