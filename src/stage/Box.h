#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Object.h"

#include <functional>

namespace stage
{

// The rectangle of a control. Its object's position is where the pivot lies,
// relative to the parent's pivot. Anchors tie it to the parent's rectangle: they are
// shares of it, from the lower left; where a pair of them differs, the box stretches
// along with the parent. Anchoring is worked out when the parent's size or the anchors
// change, so code may move a control freely in between.
class Box : public Component
{
public:
    Vec2 Size() const { return size; }
    void SetSize(Vec2 size);
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 pivot);
    // The rectangle in the object's own coordinates, so around its pivot.
    Rect Local() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }

    struct Anchors
    {
        Vec2 least{0.5f, 0.5f}, most{0.5f, 0.5f};
        // Where the pivot lies from the anchor point; for a stretched axis, unused.
        Vec2 offset;
        // For stretched axes: the distance kept to the parent's edges.
        float left = 0, right = 0, top = 0, bottom = 0;
        friend bool operator==(const Anchors&, const Anchors&) = default;
    };
    void Tie(const Anchors& anchors);

    // Centre in the scene; whether a point of the window lies in it.
    Vec3 SceneCentre() const;
    bool UnderPoint(Vec2 windowPixels) const;
    Vec2 ToLocal(Vec2 windowPixels) const;

    // Called after its size changed.
    std::function<void()> resized;

private:
    friend class Canvas;
    void FollowParent();
    Vec2 size{100, 100}, pivot{0.5f, 0.5f}, parentSize{-1, -1};
    Anchors anchors;
    bool tied = false;
};

} // namespace stage
