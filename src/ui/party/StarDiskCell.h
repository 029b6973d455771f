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
    // The lines that lead to this star. They are drawn as bright as the star.
    std::vector<StraightLine*> lines;
};
