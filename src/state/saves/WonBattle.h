#pragma once

#include "config/Names.h"
#include "foundation/telling/GameRewards.h"

#include <vector>

// A battle of a story that was won before the window closed on that story. When it is told again, what the
// battle brought is handed out, and it isn't fought again.
struct WonBattle
{
    GameEventType enemies{};
    int subType = 0;
    GameRewards rewards;
    std::vector<CharacterIndex> fighters; // who learned from it

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"enemies", &WonBattle::enemies}, Saved{"subType", &WonBattle::subType},
                      Saved{"rewards", &WonBattle::rewards}, Saved{"fighters", &WonBattle::fighters});
    }
};
