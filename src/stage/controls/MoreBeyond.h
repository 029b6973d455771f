#pragma once

#include "Drawn.h"

namespace stage
{

// Arrows at those edges of a scroll view beyond which its content goes on, where no scroll bar tells it.
class MoreBeyond : public Drawn
{
public:
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
