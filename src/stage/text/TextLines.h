#pragma once

#include "TaggedText.h"

#include <vector>

namespace stage
{

// Sets letters in lines. Each line takes what fits; the rest goes to the next line, along with the letters
// that must stay with it. The last letter of a paragraph doesn't stand alone.
class TextLines
{
public:
    // In the text's units; `lineHeight` is a multiple of the size.
    struct Measure
    {
        float size = 60, lineHeight = 1.35f, letterSpace = 0;
        bool bold = false;
        float width = 0; // 0 for lines of any length
        friend bool operator==(const Measure&, const Measure&) = default;
    };
    struct Line
    {
        int first = 0;   // index of its first letter
        int parting = 0; // the last letter before which it may end
        float top = 0, size = 0, width = 0;
    };
    // Where a letter stands in its line.
    struct Spot
    {
        float x = 0, advance = 0;
    };

    void Set(const std::vector<TaggedText::Letter>& letters, const Measure& measure);

    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<Spot>& Spots() const { return spots; }
    const Measure& Measures() const { return measure; }
    // One past its last letter.
    int End(std::size_t line) const;
    // CaretIn tells how far from the line's left end a caret before this letter stands. LetterAt gives the
    // letter before which a caret stands closest to `x`.
    float CaretIn(std::size_t line, int letter) const;
    int LetterAt(std::size_t line, float x) const;
    float SizeOf(const TaggedText::Letter& letter) const
    {
        return letter.size > 0 ? letter.size : measure.size;
    }
    float Height(const Line& line) const;
    // From the top of its line to the foot of its letters.
    float Baseline(const Line& line) const;
    Vec2 Extent() const;

private:
    using Letters = std::vector<TaggedText::Letter>;
    Spot Next(const Letters& letters) const;
    void Take(const TaggedText::Letter& letter, const Spot& spot);
    void NewLine(int first);
    void Part(const Letters& letters);

    Measure measure;
    std::vector<Line> lines{Line{}};
    std::vector<Spot> spots;
    float widest = 0; // of the finished lines
};

} // namespace stage
