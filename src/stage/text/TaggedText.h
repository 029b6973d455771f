#pragma once

#include "Tag.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// A text as its tags dress it, letter by letter. It may grow in the midst of a tag.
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

    // Tags are plain text in what a player types.
    void Set(std::string_view utf8, bool withTags);
    // The beginning of a tag at the end waits for its rest. False if letters that were
    // there before changed, because the text had been set with such a beginning.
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
