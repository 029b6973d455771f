#pragma once

#include "foundation/Saved.h"

#include <memory>
#include <vector>

class GameItem;
using GameItemPtr = std::shared_ptr<GameItem>;

// What is handed out together. Amounts are given by name: GameRewards{.gold = 100, .prestige = 50}.
struct GameRewards
{
    // Stands first so that bare numbers don't compile: nobody can tell which of them is what.
    struct NameTheAmounts
    {
    };
    [[no_unique_address]] NameTheAmounts nameTheAmounts{};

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
