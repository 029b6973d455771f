#pragma once

#include "Box.h"
#include "TextBlock.h"

#include <array>
#include <vector>

namespace stage
{

// Places the children of a box in order; hidden ones take no room. In each frame it moves them only if their
// planned places have changed, so that code may animate them in between. RebuildLayout always moves them.
class Arrangement : public Component
{
public:
    Margins padding;
    Vec2 spacing;
    // How the children are aligned if there is room left.
    AlignX alignX = AlignX::Left;
    AlignY alignY = AlignY::Top;

    // The length that the children take together, padding included.
    virtual float Needed(Axis axis) const = 0;

protected:
    // A child's place along one axis, counted from the left or the top of the box.
    struct Slot
    {
        Handle<Box> box;
        float at, length;
        friend bool operator==(const Slot&, const Slot&) = default;
    };
    virtual std::vector<Slot> Plan(Axis axis) const = 0;
    // Whether the arrangement alone decides how long the children are along this axis.
    virtual bool Stretches(Axis axis) const = 0;

    std::vector<Box*> Things() const;
    // The box without padding.
    float Inner(Axis axis) const;
    float Padding(Axis axis) const;
    // Where something of this length begins so that it is aligned.
    float Aligned(Axis axis, float length) const;

private:
    friend class Layout;
    void Arrange(Axis axis, bool anew);
    struct Arranged
    {
        float edge = 0;
        std::vector<Slot> slots;
    };
    std::array<Arranged, 2> arranged;
};

} // namespace stage
