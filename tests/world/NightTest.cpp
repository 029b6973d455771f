#include "Errors.h"

#include "Camera.h"
#include "Driver.h"
#include "Files.h"
#include "Game.h"
#include "Stage.h"
#include "config/names/SceneIndex.h"
#include "state/GameParty.h"
#include "world/MaskTilemap.h"
#include "world/WorldMapItem.h"

#include <gtest/gtest.h>

using namespace stage;

TEST(Night, LeavesTheLandDarkButForThePartysLamp)
{
    Files::SetDataFolder(testing::TempDir() + "night");
    Errors errors;
    Driver driver;
    Game::Start();
    driver.Wait(1);
    GameParty::StartNewGame(0);
    driver.Wait(1);
    GameParty::GotoScene(SceneIndex::WorldMapScene);
    driver.Wait(2);
    const GridPos party = GameParty::Pos();
    for (int x = -12; x <= 12; ++x)
        for (int y = -9; y <= 9; ++y)
            MaskTilemap::SetPosExplored(party + GridPos{x, y});

    // The mean of six times six tiles, since things stir on the land.
    const auto light = [&](GridPos middle)
    {
        const auto pixelAt = [&](GridPos pos)
        {
            return Camera::Main()->ToWindow(WorldMapItem::GetPosWithTilemapLocation(pos));
        };
        const Vec2 from = pixelAt(middle + GridPos{-3, 3}), to = pixelAt(middle + GridPos{3, -3});
        const Pixels picture = Stage::Paint();
        float sum = 0, count = 0;
        for (int x = static_cast<int>(from.x); x < static_cast<int>(to.x); ++x)
            for (int y = static_cast<int>(from.y); y < static_cast<int>(to.y); ++y, ++count)
                sum += FromPixel(picture.At(x, y)).r;
        return sum / count;
    };
    const GridPos far = party - GridPos{9, 0};
    const auto wait = [&](int steps)
    {
        GameParty::TimeElapse(steps);
        driver.Wait(3); // the fog lifts
    };
    wait(GameParty::stepPerDay / 4);
    const float nearAtNoon = light(party), farAtNoon = light(far);
    wait(GameParty::stepPerDay / 2);
    EXPECT_GT(light(party), 0.85f * nearAtNoon);
    EXPECT_LT(light(far), 0.75f * farAtNoon);
    EXPECT_EQ(errors.said, std::vector<std::string>());
}
