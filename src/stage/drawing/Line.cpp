#include "Line.h"

#include "Painter.h"

namespace stage
{

void Line::Draw(Painter& painter, const Affine& place)
{
    painter.Path(place, points, width, color);
}

} // namespace stage
