#pragma once

#include "Drawn.h"

namespace stage
{

// Arrows at the edges of a scroll view beyond which its content goes on, along axes without a scroll bar.
class MoreBeyond : public Drawn
{
public:
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
