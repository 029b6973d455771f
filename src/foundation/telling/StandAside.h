#pragma once

namespace stage
{
class Box;
}

// To be called in each frame. Fades this panel of the scene out while a story is told, and in again after it.
void StandAside(stage::Box& panel);
