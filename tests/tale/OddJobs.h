#pragma once

#include "tasks/GameTask.h"

class Player;

// As it reads in a menu.
std::string TitleOf(const GameTask& task);
// Whether they are to be met in a place that the party has seen.
bool IsAtHome(CharacterIndex who);

// A piece of the bag that fills this order of equipment by itself; null if there is none.
GameItemPtr PieceFor(const GameTask& task);

// One errand of each kind. The delivery is the present that 严世豪 sends, with all that comes of it.
void RunErrands(Player& you);
// One bounty of each kind.
void EarnBounties(Player& you);
// Digs up the treasures of all maps that he has found in dungeons.
void DigUpTreasures(Player& you);
