#pragma once

#include "Driver.h"
#include "Errors.h"
#include "Files.h"
#include "Game.h"
#include "Scenes.h"
#include "Settings.h"
#include "foundation/ThreadManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "npc/StoryPlayer.h"
#include "state/GameParty.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

// The game from its start, with a data folder of its own.
class Playing : public testing::Test
{
protected:
    // It begins as a copy of `earlier`, if that names one.
    explicit Playing(const char* earlier = nullptr, stage::Vec2 pixels = {1920, 1080}) : driver(pixels)
    {
        std::filesystem::remove_all(folder);
        if (earlier)
            std::filesystem::copy(earlier, folder, std::filesystem::copy_options::recursive);
        stage::Files::SetDataFolder(folder);
        stage::Settings::Reload();
        Game::Start();
        driver.Wait(2);
    }
    ~Playing() override
    {
        ThreadManager::Wait(); // for an autosave on its way to the folder
        EXPECT_EQ(errors.said, std::vector<std::string>{});
        GameParty::EndGame();
    }
    // From the title into the first night.
    void NewGame(const char* difficulty = "普通")
    {
        ASSERT_TRUE(driver.Click("开始"));
        ASSERT_TRUE(driver.ClickText(difficulty));
        SetOut();
    }
    // From the inheritance, with whatever was chosen there.
    void SetOut()
    {
        ASSERT_TRUE(driver.WaitFor([this] { return driver.Reachable("继承Canvas/完成"); }));
        driver.Click("继承Canvas/完成");
        ASSERT_TRUE(driver.WaitFor([] { return GameParty::gameStart && stage::Scenes::Settled(); }));
        driver.Frames(5);
    }
    // And on to the morning, when the hero can do as he likes.
    void Begin()
    {
        NewGame();
        StoryPlayer player;
        player.skips = true;
        ASSERT_TRUE(player.Finish(driver));
    }
    // Until the next scene stands there.
    void Arrive()
    {
        ASSERT_TRUE(driver.WaitFor([] { return stage::Scenes::Settled() && !LoadingCanvas::isLoading(); }));
        driver.Frames(5);
    }
    std::string Toast() const { return driver.Text("ToastCanvas/提示"); }
    // RUN_PICTURES names a folder for those who want to look.
    void Look(const std::string& name) const
    {
        if (const char* pictures = std::getenv("RUN_PICTURES"))
            driver.TakePicture(std::string(pictures) + "/" + name + ".png");
    }

    const std::string folder = testing::TempDir() + "run";
    Errors errors;
    stage::Driver driver;
};
