#pragma once

#include "Drawn.h"

namespace stage
{

// The arrows of a scroll view without a bar, at the edges where its content goes on.
class MoreBeyond : public Drawn
{
public:
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
