#pragma once

#include "Box.h"
#include "Drawn.h"
#include "TextBlock.h"

#include <string>
#include <string_view>

namespace stage
{

// A text in a control's box.
class Label : public Drawn
{
public:
    void SetText(std::string_view utf8);
    const std::string& Text() const { return block.Text(); }
    // Without tags.
    std::string Plain() const { return block.Plain(); }
    int Letters() const { return block.Letters(); }
    // Draws only the first `count` letters, until another text is set.
    void ShowLetters(int count) { block.ShowLetters(count); }

    void SetStyle(const TextStyle& style);
    const TextStyle& Style() const { return block.Style(); }
    void SetColor(Color color);
    // Kept free between the text and the edges.
    void SetMargins(const Margins& to);

    // Sets the largest text size, from `most` down to `least`, at which the present text fits the box.
    void FitSize(float most, float least);

    // The length that all of its text takes, margins included: its width unbroken, its
    // height as it breaks in the box.
    float Needed(Axis axis);

    void Draw(Painter& painter, const Affine& place) override;

private:
    void OnMade() override;
    void FitBlock();
    TextBlock block;
    Margins margins;
    float naturalWidth = -1;
};

} // namespace stage
