#pragma once

#include "Geometry.h"

#include <memory>
#include <string>
#include <string_view>

namespace stage
{

class Painter;

enum class AlignX
{
    Left,
    Centre,
    Right
};
enum class AlignY
{
    Top,
    Middle,
    Bottom
};

struct TextStyle
{
    float size = 60; // of a letter, in local units
    Color color = Color::Hex(0x2a1d16);
    bool bold = false;
    float outline = 0; // its width in local units; 0 for none
    Color outlineColor = Color::Hex(0x2a1d16);
    float lineHeight = 1.35f; // times the size
    float letterSpace = 0;    // in local units
    AlignX alignX = AlignX::Left;
    AlignY alignY = AlignY::Top;
    bool wrap = true;
    bool tags = true; // off for what a player types: there they are plain text
    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// Text laid out in a box: lines broken as Chinese breaks them (no closing mark at a line's start), with the
// tags <color=#RRGGBB>, <size=n> and <b>, nested or left open. A tag's colour is changed if it couldn't be
// read beside the style's own (Legible.h).
class TextBlock
{
public:
    TextBlock();
    ~TextBlock();
    TextBlock(TextBlock&&) noexcept;
    TextBlock& operator=(TextBlock&&) noexcept;

    void SetStyle(const TextStyle& style);
    const TextStyle& Style() const;
    // Lines are aligned within the box, and break at its width unless that is 0 or the style doesn't wrap.
    void SetBox(Vec2 size);
    void SetText(std::string_view utf8);
    const std::string& Text() const;
    // Without tags.
    std::string Plain() const;

    // What the laid out text covers.
    Vec2 Extent() const;
    // How many letters Plain() has, blanks and line breaks included. After ShowLetters only the first
    // `count` of them are drawn, until SetText comes again.
    int Letters() const;
    void ShowLetters(int count);
    // Caret tells where the caret stands before letter `index`: the top of its line, from the box's top
    // left, y down. LetterAt gives the letter before which a caret stands closest to the point.
    Vec2 Caret(int index) const;
    int LetterAt(Vec2 point) const;

    // `place` maps local coordinates to target pixels, and `corner` is the box's top left in local ones.
    void Draw(Painter& painter, const Affine& place, Vec2 corner, Color tint = {}) const;

private:
    struct Layout;
    std::unique_ptr<Layout> layout;
};

} // namespace stage
