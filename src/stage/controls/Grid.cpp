#include "Grid.h"

#include <algorithm>

namespace stage
{

namespace
{

int Shares(int count, int each)
{
    return (count + each - 1) / each;
}

} // namespace

int Grid::Columns() const
{
    if (columns > 0)
        return columns;
    if (rows > 0)
        return std::max(1, Shares(static_cast<int>(Things().size()), rows));
    const float room = Inner(Axis::Across) + spacing.x, each = cell.x + spacing.x;
    return each > 0 ? std::max(1, static_cast<int>(room / each + 1e-4f)) : 1;
}

int Grid::Rows() const
{
    return Shares(static_cast<int>(Things().size()), Columns());
}

float Grid::Needed(Axis axis) const
{
    const int count = axis == Axis::Across ? Columns() : Rows();
    const float gaps = static_cast<float>(std::max(0, count - 1)) * Along(spacing, axis);
    return Padding(axis) + static_cast<float>(count) * Along(cell, axis) + gaps;
}

std::vector<Arrangement::Slot> Grid::Plan(Axis axis) const
{
    const std::vector<Box*> things = Things();
    const int across = Columns();
    const float start = Aligned(axis, Needed(axis) - Padding(axis)), length = Along(cell, axis);
    std::vector<Slot> slots;
    for (int i = 0; i < static_cast<int>(things.size()); ++i)
    {
        const int place = axis == Axis::Across ? i % across : i / across;
        slots.push_back({things[static_cast<std::size_t>(i)],
                         start + static_cast<float>(place) * (length + Along(spacing, axis)), length});
    }
    return slots;
}

} // namespace stage
