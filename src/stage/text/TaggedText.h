#pragma once

#include "Tag.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// A text as letters with the size, colour and weight that its tags give them.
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

    TaggedText() = default;
    // `withTags` is false for what a player types: there tags are plain text.
    TaggedText(std::string_view utf8, bool withTags);

    const std::string& Source() const { return source; }
    const std::vector<Letter>& Letters() const { return letters; }
    // Those that the tags name, each once; a letter's `color` counts them from 1.
    const std::vector<Color>& Colors() const { return colors; }

private:
    void Apply(const Tag& tag);

    std::string source;
    std::vector<Letter> letters;
    std::vector<Color> colors;
    // Those of the tags that are open, the innermost last.
    std::vector<std::uint16_t> openColors;
    std::vector<float> openSizes;
    int openBold = 0;
};

} // namespace stage
