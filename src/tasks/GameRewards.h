#pragma once

#include <memory>
#include <vector>

class GameItem;
using GameItemPtr = std::shared_ptr<GameItem>;

// What is handed out together.
struct GameRewards
{
    int gold = 0, exp = 0, prestige = 0;
    std::vector<GameItemPtr> items;
};
