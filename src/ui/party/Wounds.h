#pragma once

namespace stage
{
class Object;
}
class GameActor;

// Shows the actor's remaining HP on the cell's bar 生命 and its image 生命条. At full HP the bar is hidden.
void ShowWounds(stage::Object& cell, const GameActor& actor);
