#pragma once

namespace stage
{

// How Chinese is set: which letters may be parted at a line's end, and where marks
// give up the blank half of their square.

bool IsBlank(char32_t letter);
// Whether a line may end after one letter and the next begin with the other.
bool MayPart(char32_t before, char32_t after);
// The blank that two marks side by side don't need, as a share of their size.
float SparedBetween(char32_t before, char32_t after);
// The blank right half that a closing mark may lose at a line's end.
float SparedAtEnd(char32_t letter);

} // namespace stage
