#pragma once

#include "Drawn.h"

namespace stage
{

// The arrows that a scroll view adds at the edges beyond which its content goes on, along axes without a
// scroll bar.
class MoreBeyond : public Drawn
{
public:
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
