#pragma once

class Player;

// The help that the run allows itself in place of many hours of fighting: the developer menu's levels, and
// its equipment for all who fight. It also lights the stars that he has earned, and fills the line-up.
void GrowStrong(Player& you);
