#pragma once

#include "foundation/Saved.h"

#include <memory>
#include <vector>

class GameItem;
using GameItemPtr = std::shared_ptr<GameItem>;

// What is handed out together.
struct GameRewards
{
    int gold = 0, exp = 0, prestige = 0;
    std::vector<GameItemPtr> items;

    bool IsNotEmpty() const { return gold > 0 || exp > 0 || prestige > 0 || !items.empty(); }
    // Both together, with like things in one stack. Neither of the two is changed.
    friend GameRewards operator+(const GameRewards& a, const GameRewards& b);

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"gold", &GameRewards::gold}, Saved{"exp", &GameRewards::exp},
                      Saved{"prestige", &GameRewards::prestige}, Saved{"items", &GameRewards::items});
    }
};
