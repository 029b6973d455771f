#include "Painter.h"

#include <algorithm>
#include <cmath>

namespace stage
{

namespace
{

// Nothing above, white below.
Pixels SoftEdge()
{
    Pixels pixels(1, 2, 0xffffffff);
    pixels.At(0, 0) = 0;
    return pixels;
}

Vec2 Normal(Vec2 from, Vec2 to)
{
    const Vec2 along = (to - from) * (1 / (to - from).Length());
    return {-along.y, along.x};
}

// Where two stretches of a line meet, both end along this vector, made from their normals, without gap or
// overlap; but in sharp turns each keeps its own normal.
Vec2 Slant(Vec2 own, Vec2 other)
{
    const Vec2 both = own + other;
    const float length = both.Length();
    return length < 1 ? own : both * (2 / (length * length));
}

} // namespace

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
    Quad(picture, {place({to.x, top}), place({right, top}), place({right, to.y}), place({to.x, to.y})},
         {{{part.x, part.y}, {partRight, part.y}, {partRight, partLow}, {part.x, partLow}}}, tint);
}

void Painter::DrawFramed(const PicturePtr& picture, const Affine& place, const Rect& to, float border,
                         float scale, Color tint)
{
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    border = std::min({border, width / 2, height / 2});
    const float edgeX = std::min(border * scale, to.width / 2),
                edgeY = std::min(border * scale, to.height / 2);
    const float fromX[] = {0, border, width - border, width}, fromY[] = {0, border, height - border, height};
    const float toX[] = {to.x, to.x + edgeX, to.x + to.width - edgeX, to.x + to.width};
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

void Painter::Path(const Affine& place, const std::vector<Vec2>& points, float width, Color color)
{
    static const PicturePtr edge = Pictures::Make(SoftEdge());
    std::vector<Vec2> path;
    for (const Vec2 point : points)
        if (const Vec2 next = place(point); path.empty() || (next - path.back()).Length() > 0.01f)
            path.push_back(next);
    if (path.size() < 2)
        return;
    // A line thinner than a pixel becomes fainter instead.
    const float pixels = width * std::sqrt(std::abs(place.Determinant())), half = std::max(pixels, 1.f) / 2;
    color.a *= std::min(pixels, 1.f);

    std::vector<Vec2> normals;
    for (std::size_t i = 0; i + 1 < path.size(); ++i)
        normals.push_back(Normal(path[i], path[i + 1]));
    // Three strips side by side: a soft edge one pixel wide, the solid middle, and another soft edge.
    const float offsets[] = {-half - 0.5f, -half + 0.5f, half - 0.5f, half + 0.5f};
    const float cover[] = {0.5f, 1.5f, 1.5f, 0.5f};
    for (std::size_t i = 0; i < normals.size(); ++i)
    {
        const Vec2 start = i == 0 ? normals[i] : Slant(normals[i], normals[i - 1]);
        const Vec2 end = i + 1 == normals.size() ? normals[i] : Slant(normals[i], normals[i + 1]);
        for (int strip = 0; strip < 3; ++strip)
        {
            const float upper = offsets[strip], lower = offsets[strip + 1];
            const Vec2 from{0.5f, cover[strip]}, to{0.5f, cover[strip + 1]};
            Quad(edge,
                 {path[i] + start * upper, path[i + 1] + end * upper, path[i + 1] + end * lower,
                  path[i] + start * lower},
                 {from, from, to, to}, color);
        }
    }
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
    PushClip({least.x, least.y, most.x - least.x, most.y - least.y});
}

} // namespace stage
