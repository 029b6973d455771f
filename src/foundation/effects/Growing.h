#pragma once

namespace stage
{
class Object;
}

// After `wait` seconds the object grows, or shrinks, from this share of its size to the whole. Until then it
// shows at that share; at 0 it can't be seen.
void GrowIn(stage::Object& thing, float from, float wait = 0);
// The same for everything that shows in a row or a grid, one after the other.
void GrowInTurn(const stage::Object& row, float from = 0);
