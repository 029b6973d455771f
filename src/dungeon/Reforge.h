#pragma once

#include "model/GameItem.h"

// What a station of this kind works on: equipment or soul stones.
ItemType ReforgedAt(SecretPlaceLotType station);

// What it takes to draw an item's affixes anew at a station that has done so `reforgeNum` times already.
// `canRevert` buys the choice of going back to the old ones; locked affixes stay as they are.
GameItemList GetReforgeCost(const GameItem& item, int reforgeNum, bool canRevert,
                            const std::vector<bool>& lockDatas);
