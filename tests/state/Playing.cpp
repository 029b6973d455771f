#include "state/Playing.h"

#include "Application.h"
#include "Files.h"
#include "Game.h"
#include "Scenes.h"
#include "Settings.h"
#include "foundation/ThreadManager.h"
#include "foundation/views/LoadingCanvas.h"
#include "npc/StoryPlayer.h"
#include "state/GameParty.h"

#include <cstdlib>
#include <filesystem>

Playing::Playing(const char* earlier, stage::Vec2 pixels) : driver(pixels)
{
    std::filesystem::remove_all(folder);
    if (earlier)
        std::filesystem::copy(earlier, folder, std::filesystem::copy_options::recursive);
    stage::Files::SetDataFolder(folder);
    stage::Settings::Reload();
    Game::Start();
    driver.Wait(2);
}

Playing::~Playing()
{
    stage::Application::SetClock({}); // a test's own clock ends with it
    ThreadManager::Wait();            // for an autosave on its way to the folder
    EXPECT_EQ(errors.said, std::vector<std::string>{});
    GameParty::EndGame();
}

void Playing::NewGame(const char* difficulty)
{
    ASSERT_TRUE(driver.Click("开始"));
    ASSERT_TRUE(driver.ClickText(difficulty));
    SetOut();
}

void Playing::SetOut()
{
    ASSERT_TRUE(driver.WaitFor([this] { return driver.Reachable("继承Canvas/完成"); }));
    driver.Click("继承Canvas/完成");
    ASSERT_TRUE(driver.WaitFor([] { return GameParty::gameStart && stage::Scenes::Settled(); }));
    driver.Frames(5);
}

void Playing::Begin()
{
    NewGame();
    StoryPlayer player;
    player.skips = true;
    ASSERT_TRUE(player.Finish(driver));
}

void Playing::Arrive()
{
    ASSERT_TRUE(driver.WaitFor([] { return stage::Scenes::Settled() && !LoadingCanvas::isLoading(); }));
    driver.Frames(5);
}

std::string Playing::Toast() const
{
    return driver.Text("ToastCanvas/提示");
}

void Playing::KeepPicture(const std::string& name) const
{
    if (const char* pictures = std::getenv("RUN_PICTURES"))
        driver.TakePicture(std::string(pictures) + "/" + name + ".png");
}
