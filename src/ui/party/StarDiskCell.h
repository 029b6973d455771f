#pragma once

#include "Component.h"

#include <vector>

class StarDiskDraft;
class StraightLine;
struct StarDiskItem;

// One star of the chart: dark while it is out of reach, ringed when it can be lit, golden with levels.
class StarDiskCell : public stage::Component
{
public:
    explicit StarDiskCell(const StarDiskItem& star) : starDiskItem(star) {}

    void ReloadCell(const StarDiskDraft& chart, bool selected);

    const StarDiskItem& starDiskItem;
    // Those that lead to it. They are as bright as it is.
    std::vector<StraightLine*> lines;
};
