#pragma once

#include "Camera.h"
#include "Game.h"
#include "battle/Arena.h"
#include "battle/BattleManager.h"
#include "config/names/SceneIndex.h"
#include "story/Deeds.h"

// Gives an arena the game's own battle scene, to be played by hand. All other scenes stay empty.
class ScreenArena
{
public:
    explicit ScreenArena(Arena& arena_) : arena(arena_)
    {
        Game::Start();
        for (const SceneIndex scene : Members<SceneIndex>())
            if (scene != SceneIndex::BattleScene)
                stage::Scenes::Describe(static_cast<int>(scene), {"nothing", [](stage::Object&) {}});
        arena.driver.WaitFor(stage::Scenes::Settled);
    }

    // Up to the first frame of the field.
    BattleCrtl& Open(Story::Enemies enemies, const Story::BattleMap& map = {})
    {
        BattleManager::GotoBattleScene(enemies, map, [this](EventTriggerResult result)
                                       { arena.results.push_back(result); });
        arena.driver.WaitFor(stage::Scenes::Settled);
        arena.driver.Frames(1);
        arena.battle = stage::Scenes::Root().FindBelow<BattleCrtl>();
        return *arena.battle;
    }

    // Where a cell is in the window, or a point so many cells' widths above it.
    static stage::Vec2 At(GridPos cell, float height = 0)
    {
        const stage::Vec2 centre = BattleField::GetPosWithTilemapLocation(cell);
        return stage::Camera::Main()->ToWindow(centre + stage::Vec2{0, height});
    }

private:
    Arena& arena;
};
