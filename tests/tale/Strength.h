#pragma once

class Player;

// Fills the line-up, and takes the only help that the run allows itself: the developer menu's levels, and its
// equipment for those who fight.
void GrowStrong(Player& you);
