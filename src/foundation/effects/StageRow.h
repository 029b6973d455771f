#pragma once

#include <vector>

// One of those who stand or lie side by side on a stage.
struct InRow
{
    float x;           // where he would stand or lie if nobody were in the way
    float left, right; // how far he reaches from there
    bool lies;         // and needs all of that for himself
    float weight;      // the heavier make less room for the others
};

// The x that each of them gets, in the order of the row, which must go from left to right. It is as near to
// his own x as can be, but nobody stands in the fallen, and if there is room, no fallen lie behind the
// portrait or the button at the edges. If nobody lies, all keep their x.
std::vector<float> PlacesInRow(const std::vector<InRow>& row);
