#pragma once

#include "Arrangement.h"

namespace stage
{

// Equal cells, row by row.
class Grid : public Arrangement
{
public:
    Vec2 cell{160, 160};
    // How many lie side by side; 0 for as many as there is room for.
    int columns = 0;
    // If `columns` is 0, this fixes the number of rows instead, and the columns follow.
    int rows = 0;

    int Columns() const;
    float Needed(Axis axis) const override;

private:
    int Rows() const;
    std::vector<Slot> Plan(Axis axis) const override;
    bool Stretches(Axis) const override { return true; }
};

} // namespace stage
