#pragma once

namespace stage
{
class Object;
}

// It comes into view after so many seconds and grows, or shrinks, from this share of its size to the whole.
void GrowIn(stage::Object& thing, float from, float wait = 0);
// The same for everything that shows in a row or a grid, one after the other.
void DealOut(const stage::Object& row, float from = 0);
