#pragma once

#include "Errors.h"
#include "battle/Arena.h"

#include <gtest/gtest.h>

// Settings and achievements go into a folder of the test's own.
struct OwnDataFolder
{
    OwnDataFolder();
};

// A test in the arena. It fails if an error is logged.
class Fighting : public testing::Test, OwnDataFolder, public Arena
{
protected:
    Fighting();
    ~Fighting() override;

    GameEnemy& Enemy(std::size_t place = 0) const { return *battle->enemyList.at(place); }
    std::string Toast() const { return driver.Text("ToastCanvas/提示"); }

    Errors errors;
    GameActor& hero; // of level 10
};
