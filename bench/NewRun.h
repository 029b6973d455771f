#pragma once

#include "Driver.h"
#include "Files.h"
#include "Game.h"
#include "Random.h"
#include "Raster.h"
#include "Scenes.h"
#include "Stage.h"
#include "state/GameParty.h"

#include <filesystem>

// A sixtieth of a second, and its picture at 1280 x 720, drawn by the processor.
inline void Frame()
{
    static stage::DisplayList frame(0, 0);
    static stage::Raster raster(0);
    stage::Stage::Frame(1 / 60.f);
    frame.Clear(1280, 720);
    stage::Stage::Paint(frame);
    raster.Draw(frame);
}

// A new run, the same each time. Its files lie in a temporary folder named `folder`, and are deleted with it.
class NewRun
{
public:
    explicit NewRun(const char* folder)
    {
        stage::Files::SetDataFolder((std::filesystem::temp_directory_path() / folder).string());
        stage::Random::Seed(1);
        Game::Start();
        driver.Wait(1);
        GameParty::StartNewGame(0);
        driver.Wait(1);
    }
    ~NewRun() { std::filesystem::remove_all(stage::Files::DataFolder()); }

    // Up to the first picture of the scene that is on its way.
    void AwaitIt()
    {
        driver.Frames(1);
        driver.WaitFor(stage::Scenes::Settled);
        Frame();
    }

    stage::Driver driver;
};
