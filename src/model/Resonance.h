#pragma once

#include "foundation/FunctionRef.h"
#include "model/AttributeEntry.h"

#include <span>

class GameItem;

// What soul stones give together, by how many there are of each element, before GameActor::resonateLevel
// raises it.
void EachResonance(std::span<const GameItem* const> soulStones,
                   FunctionRef<void(const AttributeEntry&)> visit);
