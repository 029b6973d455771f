#pragma once

namespace stage
{
class Object;
}
class GameActor;

// Shows the actor's remaining HP on the bar 生命 of the cell. At full HP the bar is hidden.
void ShowWounds(stage::Object& cell, const GameActor& actor);
