#pragma once

#include "model/GameItem.h"
#include "state/progress/SettlementData.h"

// What the nine trials, numbered from 0, leave to this run and to later ones.
namespace Trials
{

// Of the trial's pools, at a level of difficulty; empty for a number that is no trial.
std::vector<int> Weights(int trial, int level);
// Three pieces of myth; none for a number that is no trial.
GameItemList Draw(int trial, int level);

// What a run keeps of a trial for later ones; null for nothing.
GameItemPtr Kept(const SettlementData& run, int trial);
// Stores the record of the running game with a copy of the piece; with null, the piece kept before stays.
// Does nothing if the stored record has a higher score than `run`.
void Keep(SettlementData run, int trial, const GameItemPtr& piece);

} // namespace Trials
