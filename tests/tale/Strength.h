#pragma once

class Player;

// The only help that the run takes: the developer menu's levels, and its equipment for those who fight.
void GrowStrong(Player& you);
