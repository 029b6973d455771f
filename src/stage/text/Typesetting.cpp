#include "Typesetting.h"

#include <string_view>

namespace stage
{

namespace
{

constexpr std::u32string_view blanks = U" \t\n\u3000";
// Full-width marks whose ink fills one half of their square.
constexpr std::u32string_view inkLeft = U"，。、！？：；）】」』》〉〕｝］";
constexpr std::u32string_view inkRight = U"（【「『《〈〔｛［";
// Beside these, other marks that may not begin or end a line.
constexpr std::u32string_view noStart = U"…·～”’％‰℃°々ー,.!?:;)]}>%/";
constexpr std::u32string_view openingQuotes = U"“‘", closingQuotes = U"”’";
constexpr std::u32string_view noEnd = U"“‘([{<#$￥";

bool In(std::u32string_view marks, char32_t letter)
{
    return marks.find(letter) != std::u32string_view::npos;
}

bool IsSquare(char32_t letter)
{
    return letter >= 0x2e80 && !IsBlank(letter);
}

// Letters, figures and signs that make up words and numbers of other scripts.
bool OfAWord(char32_t letter)
{
    return letter < 0x2000 || letter == U'’';
}

} // namespace

bool IsBlank(char32_t letter)
{
    return In(blanks, letter);
}

bool MayPart(char32_t before, char32_t after)
{
    if (IsBlank(after))
        return false; // the blank stays at the end of the line, unseen
    if (IsBlank(before))
        return true;
    if (OfAWord(before) && OfAWord(after))
        return false;
    if (before == U'—' && after == U'—')
        return false;
    return !In(inkLeft, after) && !In(noStart, after) && !In(inkRight, before) && !In(noEnd, before);
}

float GapBetween(char32_t before, char32_t after)
{
    const bool closed = In(inkLeft, before), opens = In(openingQuotes, after);
    if (In(inkRight, after))
        return closed || In(inkRight, before) ? -0.5f : 0;
    if (closed)
        return In(inkLeft, after) || In(closingQuotes, after) ? -0.5f : opens ? -0.3f : 0;
    const bool apart = (opens && IsSquare(before)) || (In(closingQuotes, before) && IsSquare(after));
    return apart && !In(inkLeft, after) ? 0.15f : 0;
}

float SparedAtEnd(char32_t letter)
{
    return In(inkLeft, letter) ? 0.5f : 0;
}

} // namespace stage
