#pragma once

#include "Drawn.h"

namespace stage
{

// The arrows of a scroll view, at the edges where its content goes on. An axis with a scroll bar has none.
class MoreBeyond : public Drawn
{
public:
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
