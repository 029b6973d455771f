#pragma once

#include <string>
#include <string_view>

namespace stage
{

// Shown for bytes that are no letter.
constexpr char32_t replacementMark = 0xfffd;

// Takes the first letter off a text that isn't empty. A letter that breaks off counts as one replacement
// mark, and so does a byte that can't begin a letter.
char32_t TakeLetter(std::string_view& utf8);
void AddLetter(std::string& utf8, char32_t letter);
std::u32string LettersOf(std::string_view utf8);
std::string Utf8Of(std::u32string_view letters);

} // namespace stage
