#pragma once

class Player;

// One errand of each kind. The delivery is the present of 严世豪, with all that comes of it.
void RunErrands(Player& you);
// One bounty of each kind, and the treasures of whatever maps he has found.
void EarnBounties(Player& you);
