#include "TextLines.h"

#include "Font.h"
#include "Typesetting.h"

#include <algorithm>

namespace stage
{

void TextLines::Set(const Letters& letters, const Measure& measure_)
{
    constexpr float tolerance = 0.05f; // a box may have been measured by this very text
    measure = measure_;
    lines.assign(1, {});
    spots.clear();
    widest = 0;
    while (spots.size() < letters.size())
    {
        const int index = static_cast<int>(spots.size());
        const TaggedText::Letter& letter = letters[index];
        Line& line = lines.back();
        if (index > line.first && MayPart(letters[index - 1].code, letter.code))
            line.parting = index;

        Spot spot = Next(letters);
        const float over = spot.x + spot.advance - measure.letterSpace - measure.width - tolerance;
        if (measure.width > 0 && over > 0 && index > line.first && !IsBlank(letter.code))
        {
            const float spared = SparedAtEnd(letter.code) * SizeOf(letter);
            if (over > spared)
            {
                Part(letters);
                continue;
            }
            spot.advance -= spared;
        }
        spots.push_back(spot);
        Take(letter, spot);
        if (letter.code == U'\n')
            NewLine(index + 1);
    }
}

TextLines::Spot TextLines::Next(const Letters& letters) const
{
    const std::size_t index = spots.size();
    const TaggedText::Letter& letter = letters[index];
    const float size = SizeOf(letter);
    Spot spot;
    if (letter.code != U'\n')
        spot.advance = Font::Advance(letter.code, letter.bold || measure.bold) * size + measure.letterSpace;
    if (static_cast<int>(index) > lines.back().first)
    {
        const TaggedText::Letter& before = letters[index - 1];
        const float gap = GapBetween(before.code, letter.code) * std::min(size, SizeOf(before));
        spot.x = spots.back().x + spots.back().advance + gap;
    }
    return spot;
}

void TextLines::Take(const TaggedText::Letter& letter, const Spot& spot)
{
    Line& line = lines.back();
    line.size = std::max(line.size, SizeOf(letter));
    // Where the width is limited, blanks at a line's end don't count: they may reach beyond it, unseen.
    if (!IsBlank(letter.code) || measure.width <= 0)
        line.width = std::max(line.width, spot.x + spot.advance - measure.letterSpace);
}

void TextLines::NewLine(int first)
{
    const Line& line = lines.back();
    widest = std::max(widest, line.width);
    lines.push_back({.first = first, .parting = first, .top = line.top + Height(line)});
}

// Whether the paragraph ends with this letter, or with a mark or two behind it.
static bool IsLastOfAll(const std::vector<TaggedText::Letter>& letters, int index)
{
    constexpr int most = 3;
    int end = index + 1;
    while (end < std::ssize(letters) && letters[end].code != U'\n')
        if (MayPart(letters[end - 1].code, letters[end].code) || ++end - index > most)
            return false;
    return true;
}

// Ends the line where it may end, or else right here; the letters behind are set anew.
void TextLines::Part(const Letters& letters)
{
    constexpr int least = 6; // letters that a line keeps when it gives some to the next
    Line& line = lines.back();
    int end = line.parting > line.first ? line.parting : static_cast<int>(spots.size());
    if (IsLastOfAll(letters, end))
        for (int earlier = end - 1; earlier - line.first >= least; --earlier)
            if (MayPart(letters[earlier - 1].code, letters[earlier].code))
            {
                end = earlier;
                break;
            }
    spots.resize(end);
    line.size = line.width = 0;
    for (int index = line.first; index < end; ++index)
        Take(letters[index], spots[index]);
    NewLine(end);
}

int TextLines::End(std::size_t line) const
{
    return line + 1 < lines.size() ? lines[line + 1].first : static_cast<int>(spots.size());
}

float TextLines::CaretIn(std::size_t line, int letter) const
{
    if (letter < End(line))
        return spots[letter].x;
    return letter > lines[line].first ? spots[letter - 1].x + spots[letter - 1].advance : 0;
}

int TextLines::LetterAt(std::size_t line, float x) const
{
    // Except in the last line, a caret behind a line's last letter would stand in the next line.
    const int last = line + 1 < lines.size() ? End(line) - 1 : End(line);
    int letter = lines[line].first;
    while (letter < last && x > spots[letter].x + spots[letter].advance / 2)
        ++letter;
    return letter;
}

float TextLines::Height(const Line& line) const
{
    return (line.size > 0 ? line.size : measure.size) * measure.lineHeight;
}

float TextLines::Baseline(const Line& line) const
{
    // The middle of a Chinese letter lies this high above its foot.
    constexpr float middle = 0.35f;
    return Height(line) / 2 + line.size * middle;
}

Vec2 TextLines::Extent() const
{
    if (spots.empty())
        return {};
    return {std::max(widest, lines.back().width), lines.back().top + Height(lines.back())};
}

} // namespace stage
