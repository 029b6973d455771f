#pragma once

#include "skills/PassiveDeeds.h"

#include <string>

// What several families of equipment skills share.
namespace formulas
{

// Of the piece that the skill comes from; 0 without one. `Gathered` is what kills have added to it.
extern const Formula Strengthened, Gathered;
// The subject's bonds that don't hold in this battle.
extern const Formula BrokenBonds;

// V1 counts of 耐药性, by which medicine heals less. They stay for the whole battle.
extern const Deed GainTolerance;
// Adds V1 to what the piece has gathered, up to `most`.
Deed Gather(Formula most);
// The "[DES]" of such a piece: these words, and how much it is.
std::function<std::string(const GameSkill&)> TellGathered(std::string words);
// Pays so much mana, or none at all if there is less. `Remembered` then tells what was paid.
Deed PayMana(Formula cost);

} // namespace formulas
