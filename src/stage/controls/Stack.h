#pragma once

#include "Arrangement.h"

namespace stage
{

// A row, or a column: one thing after the other.
class Stack : public Arrangement
{
public:
    explicit Stack(Axis along_ = Axis::Down) : along(along_) {}

    // Makes all children as wide as the column, or as high as the row.
    bool stretch = false;

    float Needed(Axis axis) const override;

private:
    std::vector<Slot> Plan(Axis axis) const override;
    bool Stretches(Axis axis) const override { return stretch && axis != along; }
    Axis along;
};

} // namespace stage
