#pragma once

#include "Drawn.h"
#include "Picture.h"
#include "foundation/GridPos.h"

#include <deque>

// The way that lies before the party after a click, as a row of dots that ends in a mark. Its object stays at
// the origin.
class RouteLine : public stage::Drawn
{
public:
    std::deque<GridPos> tiles;

    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    const stage::PicturePtr dot = stage::Pictures::Load("UIResource/行路/路点");
    const stage::PicturePtr goal = stage::Pictures::Load("UIResource/行路/去处");
};
