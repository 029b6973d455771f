#include "TextBlock.h"

#include "Font.h"
#include "Legible.h"
#include "Painter.h"
#include "TextLines.h"
#include "Utf8.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace stage
{

namespace
{

// Draws letters on the target. The pictures of upright letters lie on whole pixels, as crisp as they were
// drawn; turned, squeezed or very large letters are drawn exactly where `place` maps them.
class Pen
{
public:
    Pen(Painter& painter_, const Affine& place_, Vec2 corner_)
        : painter(painter_), place(place_), corner(corner_), scale(std::sqrt(std::abs(place_.Determinant()))),
          upright(place_.b == 0 && place_.c == 0 && place_.a > 0 &&
                  std::abs(place_.a + place_.d) < place_.a / 1000)
    {
        const Vec2 exact = place(corner);
        origin = {std::round(exact.x), std::round(exact.y)};
    }

    // Whether something this far below the corner can be on the target.
    bool Reaches(float top, float bottom) const
    {
        return !upright || (origin.y + bottom * scale > 0 && origin.y + top * scale < painter.Size().y);
    }

    // `foot` is where the letter stands, from the corner, y down.
    void Put(char32_t letter, Vec2 foot, float size, bool bold, float outline, Color color) const
    {
        const float pixels = size * scale;
        const int drawn = std::clamp(static_cast<int>(std::lround(pixels)), 1, Font::largest);
        const float reach = std::min(outline / size, 1.f) * static_cast<float>(drawn); // in pixels
        // Small letters may stand on half pixels, too: on whole ones alone their gaps would look uneven.
        constexpr int small = 32;
        const float grid = drawn <= small ? 2 : 1;
        const float right = std::round(foot.x * scale * grid) / grid;
        const bool shifted = upright && right != std::floor(right);
        const Font::Glyph glyph =
            Font::Of(letter, {drawn, bold, static_cast<int>(std::ceil(reach * 4)), shifted});
        if (!glyph.picture)
            return;
        const auto width = static_cast<float>(glyph.picture->Width());
        const auto height = static_cast<float>(glyph.picture->Height());
        if (upright && pixels < Font::largest + 1)
        {
            const float left = origin.x + std::floor(right) + glyph.left;
            const float top = origin.y + std::round(foot.y * scale) + glyph.top;
            painter.Quad(glyph.picture, Corners(left, top, width, height), Corners(0, 0, width, height),
                         color);
            return;
        }
        const float unit = size / static_cast<float>(drawn);
        const Rect to{corner.x + foot.x + glyph.left * unit, corner.y - foot.y - (glyph.top + height) * unit,
                      width * unit, height * unit};
        painter.Draw(glyph.picture, place, to, color);
    }

private:
    static std::array<Vec2, 4> Corners(float left, float top, float width, float height)
    {
        return {{{left, top}, {left + width, top}, {left + width, top + height}, {left, top + height}}};
    }

    Painter& painter;
    const Affine& place;
    Vec2 corner, origin;
    float scale;
    bool upright;
};

} // namespace

struct TextBlock::Layout
{
    TextStyle style;
    Vec2 box;
    TaggedText text;
    std::vector<Color> tagColors; // as they are drawn
    TextLines lines;
    int shown = std::numeric_limits<int>::max();

    TextLines::Measure Measure() const
    {
        return {style.size, style.lineHeight, style.letterSpace, style.bold, style.wrap ? box.x : 0};
    }
    void FollowMeasure()
    {
        if (lines.Measures() != Measure())
            lines.Set(text.Letters(), Measure());
    }
    // The top left of a line, from the box's, y down.
    Vec2 Corner(const TextLines::Line& line) const
    {
        constexpr float shares[] = {0, 0.5f, 1};
        const float x = (box.x - line.width) * shares[static_cast<int>(style.alignX)];
        const float y = (box.y - lines.Extent().y) * shares[static_cast<int>(style.alignY)];
        return {x, y + line.top};
    }
    void MixColors()
    {
        tagColors.clear();
        for (const Color color : text.Colors())
            tagColors.push_back(LegibleBeside(style.color, color) * Color{1, 1, 1, style.color.a});
    }
    Color ColorOf(const TaggedText::Letter& letter) const
    {
        return letter.color == 0 ? style.color : tagColors[letter.color - 1u];
    }
    void Draw(const Pen& pen, float outline, Color tint) const;
};

void TextBlock::Layout::Draw(const Pen& pen, float outline, Color tint) const
{
    for (std::size_t index = 0; index < lines.Lines().size(); ++index)
    {
        const TextLines::Line& line = lines.Lines()[index];
        const Vec2 at = Corner(line);
        if (!pen.Reaches(at.y, at.y + lines.Height(line)))
            continue;
        const float foot = at.y + lines.Baseline(line);
        for (int i = line.first; i < std::min(lines.End(index), shown); ++i)
        {
            const TaggedText::Letter& letter = text.Letters()[i];
            const Color own = ColorOf(letter);
            const Color color = outline > 0 ? style.outlineColor * Color{1, 1, 1, own.a} : own;
            pen.Put(letter.code, {at.x + lines.Spots()[i].x, foot}, lines.SizeOf(letter),
                    letter.bold || style.bold, outline, color * tint);
        }
    }
}

TextBlock::TextBlock() : layout(std::make_unique<Layout>()) {}
TextBlock::~TextBlock() = default;
TextBlock::TextBlock(TextBlock&&) noexcept = default;
TextBlock& TextBlock::operator=(TextBlock&&) noexcept = default;

void TextBlock::SetStyle(const TextStyle& style)
{
    const bool tagsChange = style.tags != layout->style.tags;
    layout->style = style;
    if (tagsChange)
        SetText(Text());
    layout->MixColors();
    layout->FollowMeasure();
}

const TextStyle& TextBlock::Style() const
{
    return layout->style;
}

void TextBlock::SetBox(Vec2 size)
{
    layout->box = size;
    layout->FollowMeasure();
}

void TextBlock::SetText(std::string_view utf8)
{
    layout->text = TaggedText(utf8, layout->style.tags);
    layout->shown = std::numeric_limits<int>::max();
    layout->MixColors();
    layout->lines.Set(layout->text.Letters(), layout->Measure());
}

const std::string& TextBlock::Text() const
{
    return layout->text.Source();
}

std::string TextBlock::Plain() const
{
    std::string plain;
    for (const TaggedText::Letter& letter : layout->text.Letters())
        AddLetter(plain, letter.code);
    return plain;
}

Vec2 TextBlock::Extent() const
{
    return layout->lines.Extent();
}

int TextBlock::Letters() const
{
    return static_cast<int>(layout->text.Letters().size());
}

void TextBlock::ShowLetters(int count)
{
    layout->shown = count;
}

Vec2 TextBlock::Caret(int index) const
{
    const TextLines& lines = layout->lines;
    index = std::clamp(index, 0, Letters());
    std::size_t line = lines.Lines().size() - 1;
    while (lines.Lines()[line].first > index)
        --line;
    const Vec2 corner = layout->Corner(lines.Lines()[line]);
    return {corner.x + lines.CaretIn(line, index), corner.y};
}

int TextBlock::LetterAt(Vec2 point) const
{
    const TextLines& lines = layout->lines;
    std::size_t line = lines.Lines().size() - 1;
    while (line > 0 && layout->Corner(lines.Lines()[line]).y > point.y)
        --line;
    return lines.LetterAt(line, point.x - layout->Corner(lines.Lines()[line]).x);
}

void TextBlock::Draw(Painter& painter, const Affine& place, Vec2 corner, Color tint) const
{
    if (tint.a <= 0 || place.Determinant() == 0 || layout->style.size <= 0)
        return;
    const Pen pen(painter, place, corner);
    // All outlines lie beneath all letters.
    if (layout->style.outline > 0)
        layout->Draw(pen, layout->style.outline, tint);
    layout->Draw(pen, 0, tint);
}

} // namespace stage
