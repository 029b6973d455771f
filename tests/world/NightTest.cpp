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
    const GridPos party = GameParty::Pos(), near = party - GridPos{1, 2}, far = party - GridPos{8, 5};
    for (int x = -12; x <= 12; ++x)
        for (int y = -9; y <= 9; ++y)
            MaskTilemap::SetPosExplored(party + GridPos{x, y});

    const auto light = [&](GridPos pos)
    {
        const Vec2 at = Camera::Main()->ToWindow(WorldMapItem::GetPosWithTilemapLocation(pos));
        return FromPixel(Stage::Paint().At(static_cast<int>(at.x), static_cast<int>(at.y))).r;
    };
    const auto wait = [&](int steps)
    {
        GameParty::TimeElapse(steps);
        driver.Wait(3); // the fog lifts
    };
    wait(GameParty::stepPerDay / 4);
    const float nearAtNoon = light(near), farAtNoon = light(far);
    wait(GameParty::stepPerDay / 2);
    EXPECT_GT(light(near), 0.9f * nearAtNoon);
    EXPECT_LT(light(far), 0.75f * farAtNoon);
    EXPECT_EQ(errors.said, std::vector<std::string>());
}
