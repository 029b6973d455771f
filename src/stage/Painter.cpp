/*
 * Reduces pictures, frames, fills and lines to textured quads, and placed clips to upright
 * rectangles. Draw, DrawFramed and Fill end in DrawPart, which calls Quad; Line becomes a turned
 * Fill. Target rectangles have y growing upwards, parts of a picture have it growing downwards, so
 * whatever pairs the two has to flip.
 */
#include "Painter.h"

#include <algorithm>

namespace stage
{

void Painter::Draw(const PicturePtr& picture, const Affine& place, const Rect& to, Color tint)
{
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    DrawPart(picture, {0, 0, width, height}, place, to, tint);
}

void Painter::DrawPart(const PicturePtr& picture, const Rect& part, const Affine& place, const Rect& to,
                       Color tint)
{
    const float right = to.x + to.width, top = to.y + to.height;
    const float partRight = part.x + part.width, partLow = part.y + part.height;
    // Both lists run top left, top right, bottom right, bottom left. Changing one order alone
    // would mirror or twist the picture.
    Quad(picture, {place({to.x, top}), place({right, top}), place({right, to.y}), place({to.x, to.y})},
         {{{part.x, part.y}, {partRight, part.y}, {partRight, partLow}, {part.x, partLow}}}, tint);
}

void Painter::DrawFramed(const PicturePtr& picture, const Affine& place, const Rect& to, float border,
                         float scale, Color tint)
{
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    border = std::min({border, width / 2, height / 2});
    // The border is in picture pixels and scale turns it into target units. With border 10 and
    // scale 2, a target 100 wide gets columns of 20, 60 and 20, one 30 wide gets 15, 0 and 15.
    const float edgeX = std::min(border * scale, to.width / 2),
                edgeY = std::min(border * scale, to.height / 2);
    const float fromX[] = {0, border, width - border, width}, fromY[] = {0, border, height - border, height};
    const float toX[] = {to.x, to.x + edgeX, to.x + to.width - edgeX, to.x + to.width};
    // Runs from the top down to match fromY, so a cell's lower edge is the next entry.
    const float toY[] = {to.y + to.height, to.y + to.height - edgeY, to.y + edgeY, to.y};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
        {
            const Rect part{fromX[column], fromY[row], fromX[column + 1] - fromX[column],
                            fromY[row + 1] - fromY[row]};
            const Rect cell{toX[column], toY[row + 1], toX[column + 1] - toX[column],
                            toY[row] - toY[row + 1]};
            if (!cell.Empty())
                DrawPart(picture, part, place, cell, tint);
        }
}

void Painter::Fill(const Affine& place, const Rect& to, Color color)
{
    Draw(Pictures::White(), place, to, color);
}

void Painter::Line(const Affine& place, Vec2 from, Vec2 to, float width, Color color)
{
    const Vec2 along = to - from;
    const float length = along.Length();
    if (length == 0)
        return;
    // From (0, 0) to (3, 4) the length is 5 and the x axis becomes (0.6, 0.8), so (5, 0) lands on
    // (3, 4). Equal ends would divide by zero here.
    const Affine turned{along.x / length, along.y / length, -along.y / length,
                        along.x / length, from.x,           from.y};
    Fill(place * turned, {0, -width / 2, length, width}, color);
}

void Painter::PushClip(const Affine& place, const Rect& local)
{
    const Vec2 corners[] = {place({local.x, local.y}), place({local.x + local.width, local.y}),
                            place({local.x, local.y + local.height}),
                            place({local.x + local.width, local.y + local.height})};
    Vec2 least = corners[0], most = corners[0];
    for (const Vec2 corner : corners)
    {
        least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
        most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
    }
    // A turned clip grows to the box around its corners: 10 by 10 at 45 degrees becomes about 14.1
    // by 14.1.
    PushClip({least.x, least.y, most.x - least.x, most.y - least.y});
}

} // namespace stage
