#pragma once

namespace stage
{

// How Chinese is set: which letters may be parted at a line's end, and where marks
// give up the blank half of their square.

bool IsBlank(char32_t letter);
// Whether a line may end after one letter and the next begin with the other.
bool MayPart(char32_t before, char32_t after);
// What to add between two letters, as a share of their size: less than nothing between some marks, a little
// where a narrow quotation mark meets a square letter.
float GapBetween(char32_t before, char32_t after);
// The blank right half that a closing mark may lose at a line's end.
float SparedAtEnd(char32_t letter);

} // namespace stage
