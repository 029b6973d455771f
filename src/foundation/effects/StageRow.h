#pragma once

#include <vector>

// One of those who stand or lie side by side on a stage.
struct InRow
{
    float x;           // where he would be
    float left, right; // how far he reaches from there
    bool lies;         // and needs all of that for himself
    float weight;      // the heavier make less room for the others
};

// Where each of them finds room: in this order, with nobody in the fallen and no fallen behind the portrait
// of who speaks, and otherwise as near to where they would be as can be. Where nobody lies they all stay.
std::vector<float> PlacesInRow(const std::vector<InRow>& row);
