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

// The rectangle of a control. Its object's position is where the pivot lies,
// relative to the parent's pivot. Anchors tie it to the parent's rectangle: they are
// shares of it, from the lower left; where a pair of them differs, the box stretches
// along with the parent. A tied box moves by as much as its parent's rectangle does, so
// code may place it freely in between, or before it has a parent; under a new parent it
// stays as it came.
class Box : public Component
{
public:
    Vec2 Size() const { return size; }
    void SetSize(Vec2 size);
    void SetLength(Axis axis, float length);
    Vec2 Pivot() const { return pivot; }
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
    void Tie(const Anchors& anchors);

    // As wide, as high as its text or the row, column or grid that it holds.
    bool fitWidth = false, fitHeight = false;
    bool Fits(Axis axis) const { return axis == Axis::Across ? fitWidth : fitHeight; }
    // What lies below it shows, and feels the pointer, only within it.
    bool clips = false;
    // Multiplied into all that it and what lies below it draw: fades whole views.
    Color tint;
    // Multiplied only into what lies below it: pales what lies on a control out of use.
    Color shade;

    // Centre in the scene; whether a point of the window lies in it.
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
