#pragma once

namespace stage
{
class Object;
}

// After `wait` seconds the object grows, or shrinks, from this scale to 1, whatever scale it had. Until then
// it shows at `from`; at 0 it can't be seen. Does nothing to a hidden object.
void GrowIn(stage::Object& thing, float from, float wait = 0);
// The same for everything that shows in a row or a grid, one after the other.
void GrowInTurn(const stage::Object& row, float from = 0);
