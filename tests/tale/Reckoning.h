#pragma once

class Player;

// After the settlement. Expects that every task of the story is done, that everybody who can join is in the
// party, and that the achievements which such a run must earn are given.
void TakeStock(Player& you);
