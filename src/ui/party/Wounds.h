#pragma once

namespace stage
{
class Object;
}
class GameActor;

// What is left of their life, on the bar 生命 of their cell. Whoever is whole has none.
void ShowWounds(stage::Object& cell, const GameActor& actor);
