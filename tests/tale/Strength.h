#pragma once

class Player;

// The only help that the run allows itself, in place of many hours of fighting: the developer menu's levels
// and star stones, and for all who fight its equipment, soul stones and pills. It also fills the line-up.
void GrowStrong(Player& you);
