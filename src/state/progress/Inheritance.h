#pragma once

#include "state/progress/InheritData.h"

// What the points of earlier runs can buy for a new one, in the order in which it is shown.
namespace Inheritance
{

std::vector<InheritObject> Packs();
// The offers of one item each, which can be chosen up to MostOf times.
std::vector<InheritObject> SingleItems();
// What this player's trials have left.
std::vector<InheritObject> TrialItems();
std::vector<InheritObject> Companions();

// The most that can be taken of a single item, however many points there are.
int MostOf(const InheritObject& singleItem);

} // namespace Inheritance
