#pragma once

#include "foundation/GridPos.h"

#include <vector>

// The tiles that lie exactly so many steps from a centre. Ring 0 is the centre.
inline std::vector<GridPos> Ring(GridPos centre, int steps)
{
    if (steps == 0)
        return {centre};
    std::vector<GridPos> ring;
    for (int j = 0; j < steps; ++j)
        for (const GridPos offset : {GridPos{j - steps, j}, {j, steps - j}, {steps - j, -j}, {-j, j - steps}})
            ring.push_back(centre + offset);
    return ring;
}
