#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Object.h"

#include <functional>

namespace stage
{

enum class Axis
{
    Across,
    Down
};

inline float Along(Vec2 v, Axis axis)
{
    return axis == Axis::Across ? v.x : v.y;
}

// Distances kept to the edges of a box.
struct Margins
{
    float left = 0, right = 0, top = 0, bottom = 0;
    friend bool operator==(const Margins&, const Margins&) = default;
};

// The rectangle of a control. Its object's position is where the pivot lies, relative to the parent's pivot.
// Anchors tie the box to its parent's rectangle: they are shares of that rectangle, counted from its lower
// left; where `least` and `most` differ, the box stretches along with the parent. When the parent's rectangle
// changes, a tied box moves as far as its anchor point does, so code may place it freely. Along a stretched
// axis that works only once it has a parent. Under a new parent it keeps its position and size.
class Box : public Component
{
public:
    Vec2 Size() const { return size; }
    void SetSize(Vec2 size);
    void SetLength(Axis axis, float length);
    Vec2 Pivot() const { return pivot; }
    // The object stays where it is, so the rectangle moves.
    void SetPivot(Vec2 pivot);
    // The rectangle in the object's own coordinates, so around its pivot.
    Rect Local() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }

    struct Anchors
    {
        Vec2 least{0.5f, 0.5f}, most{0.5f, 0.5f};
        // Where the pivot lies from the anchor point; for a stretched axis, unused.
        Vec2 offset{};
        // For stretched axes: the distance kept to the parent's edges.
        float left = 0, right = 0, top = 0, bottom = 0;
        friend bool operator==(const Anchors&, const Anchors&) = default;
    };
    // Ties the box and places it by its anchors: a position that was set before is lost.
    void Tie(const Anchors& anchors);

    // Makes the box as wide or as high as its text, or as the row, column or grid that it holds. That is done
    // when the frame ends, or at once by RebuildLayout.
    bool fitWidth = false, fitHeight = false;
    bool Fits(Axis axis) const { return axis == Axis::Across ? fitWidth : fitHeight; }
    // What lies below this object on the same canvas shows, and takes the pointer, only within the box.
    bool clips = false;
    // Multiplied into the colours of this object and all below it on the same canvas: fades whole views. With
    // an alpha of 0 they don't take the pointer either.
    Color tint;
    // Multiplied only into the colours of what lies below it: pales what lies on a disabled control.
    Color tintBelow;

    // The box's centre in the scene, and whether a point of the window lies in the box.
    Vec3 SceneCentre() const;
    bool UnderPoint(Vec2 windowPixels) const;
    Vec2 ToLocal(Vec2 windowPixels) const;

    // Called after its size changed.
    std::function<void()> resized;

private:
    friend class Layout;
    void FollowParent();
    void Settle(const Rect& parent);
    void Follow(const Rect& before, const Rect& now);
    void PullChildren();

    Vec2 size{100, 100}, pivot{0.5f, 0.5f};
    Anchors anchors;
    enum class Tied
    {
        No,
        Waiting, // for a parent with a rectangle
        Yes
    } tied = Tied::No;
    Vec2 tiedAt;
    Handle<Box> followed;
    Rect followedRect;
};

} // namespace stage
