#include "Label.h"

#include <cmath>

namespace stage
{

void Label::OnMade()
{
    Owner().Get<Box>();
}

void Label::SetText(std::string_view utf8)
{
    if (utf8 == block.Text())
        return;
    block.SetText(utf8);
    naturalWidth = -1;
}

void Label::SetStyle(const TextStyle& style)
{
    if (style == block.Style())
        return;
    block.SetStyle(style);
    naturalWidth = -1;
}

void Label::SetColor(Color color)
{
    TextStyle style = Style();
    style.color = color;
    SetStyle(style);
}

void Label::SetMargins(const Margins& to)
{
    margins = to;
}

void Label::FitBlock()
{
    const Vec2 size = Owner().Get<Box>().Size();
    block.SetBox({size.x - margins.left - margins.right, size.y - margins.top - margins.bottom});
}

void Label::FitSize(float most, float least)
{
    TextStyle style = Style();
    for (style.size = most;; style.size -= 4)
    {
        SetStyle(style);
        const Vec2 box = Owner().Get<Box>().Size();
        const bool fits = Needed(Axis::Down) <= box.y && (style.wrap || Needed(Axis::Across) <= box.x);
        if (fits || style.size <= least)
            return;
    }
}

float Label::Needed(Axis axis)
{
    if (axis == Axis::Down)
    {
        FitBlock();
        return block.Extent().y + margins.top + margins.bottom;
    }
    if (naturalWidth < 0)
    {
        block.SetBox({}); // unbroken
        naturalWidth = std::ceil(block.Extent().x);
    }
    return naturalWidth + margins.left + margins.right;
}

void Label::Draw(Painter& painter, const Affine& place)
{
    FitBlock();
    const Rect box = Owner().Get<Box>().Local();
    block.Draw(painter, place, {box.x + margins.left, box.y + box.height - margins.top});
}

} // namespace stage
