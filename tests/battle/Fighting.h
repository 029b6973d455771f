#pragma once

#include "Errors.h"
#include "Files.h"
#include "Settings.h"
#include "battle/Arena.h"
#include "config/names/CharacterIndex.h"

#include <gtest/gtest.h>

#include <filesystem>

// Settings and achievements go into a folder of the test's own.
struct OwnDataFolder
{
    OwnDataFolder()
    {
        const std::string folder = testing::TempDir() + "arena";
        std::filesystem::remove_all(folder);
        stage::Files::SetDataFolder(folder);
        stage::Settings::Reload();
    }
};

// A test in the arena. It fails if an error is logged.
class Fighting : public testing::Test, OwnDataFolder, public Arena
{
protected:
    ~Fighting() override { EXPECT_EQ(errors.said, std::vector<std::string>{}); }

    GameEnemy& Enemy(std::size_t place = 0) const { return *battle->enemyList.at(place); }
    std::string Toast() const { return driver.Text("ToastCanvas/提示"); }

    Errors errors;
    GameActor& hero = Join(CharacterIndex::zud, 10);
};
