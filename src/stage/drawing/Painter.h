#pragma once

#include "Geometry.h"
#include "Picture.h"

#include <array>
#include <vector>

namespace stage
{

// Collects what a frame shows, back to front. A `place` maps local coordinates, whose y points up, to
// target pixels, whose y points down. No picture may be null.
class Painter
{
public:
    virtual ~Painter() = default;
    // The target's size in pixels: that of the window's view, or of a picture that is painted.
    // Its upper left corner is 0, 0 also where the view doesn't fill the window.
    virtual Vec2 Size() const = 0;

    // The one primitive: any quadrangle of a picture. Corners are target pixels, in
    // order around it; `from` are the picture's pixels there (top left is 0, 0).
    virtual void Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners,
                      const std::array<Vec2, 4>& from, Color tint) = 0;
    // Until PopClip, nothing is drawn outside this rectangle of target pixels. Earlier clips still count.
    virtual void PushClip(const Rect& pixels) = 0;
    virtual void PopClip() = 0;

    // A picture stretched over a rectangle.
    void Draw(const PicturePtr& picture, const Affine& place, const Rect& to, Color tint = {});
    // Only a part of the picture, in its pixels.
    void DrawPart(const PicturePtr& picture, const Rect& part, const Affine& place, const Rect& to,
                  Color tint = {});
    // A frame whose border keeps its width (in the picture's pixels) while the middle
    // stretches; `scale` is the border's size in local units per picture pixel.
    void DrawFramed(const PicturePtr& picture, const Affine& place, const Rect& to, float border,
                    float scale = 1, Color tint = {});
    void Fill(const Affine& place, const Rect& to, Color color);
    // A line through points, its edges softened. Except in sharp turns, nothing is drawn twice.
    void Path(const Affine& place, const std::vector<Vec2>& points, float width, Color color);
    // Clips to a local rectangle, or to its bounds if `place` turns it.
    void PushClip(const Affine& place, const Rect& local);
};

} // namespace stage
