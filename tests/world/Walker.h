#pragma once

#include "Camera.h"
#include "Input.h"
#include "config/names/ShortcutType.h"
#include "npc/StoryPlayer.h"
#include "world/PathFindUtil.h"
#include "world/WorldMapItem.h"
#include "world/events/GameEventManager.h"
#include "world/screens/ActorController.h"

// Walks the real map with the player's own keys.
class Walker
{
public:
    // `player` deals with whatever is met on the way.
    Walker(stage::Driver& driver_, StoryPlayer& player_) : driver(driver_), player(player_) {}

    // Round foes and chests, to this tile or into what stands on it. What begins there is left for the test
    // to play. False if there is no way, or if something on it leads off the map or keeps turning the party
    // back.
    bool WalkTo(GridPos goal)
    {
        constexpr int longest = 2000, mostStops = 30;
        for (int stops = 0; stops < mostStops && player.Finish(driver) && ActorController::Current(); ++stops)
        {
            const auto route =
                PathFindUtil::startFindPath(GameParty::Pos(), goal, longest, [](GridPos pos)
                                            { return ActorController::Current()->GridCanMove(pos); });
            if (!route)
                return false;
            if (Follow(*route))
                return true;
        }
        return false;
    }

    // A tap on the key that leads to this neighbouring tile, and the step that follows.
    void StepTo(GridPos tile)
    {
        const GridPos step = tile - GameParty::Pos();
        driver.Press(ShortcutKeyManager::GetShortcutKeys(step.x > 0   ? ShortcutType::Right
                                                         : step.x < 0 ? ShortcutType::Left
                                                         : step.y > 0 ? ShortcutType::Up
                                                                      : ShortcutType::Down));
        Halt();
    }
    // A click on a tile that is in view. The walk has only begun.
    void Click(GridPos tile)
    {
        driver.Click(stage::Camera::Main()->ToWindow(WorldMapItem::GetPosWithTilemapLocation(tile)));
    }
    // Until the party stands still, or something has begun.
    void Halt()
    {
        driver.WaitFor([] { return !IsFree() || !ActorController::Current()->isMoving(); });
    }
    static bool IsFree() { return ActorController::Current() && !ActorController::Current()->CheckIsBusy(); }

private:
    // True if the last step was taken, or tried against an event.
    bool Follow(const PathFindUtil::Route& route)
    {
        for (const GridPos tile : route)
        {
            const bool isBarred = !GameEventManager::checkPassable(tile);
            if (!IsFree() || (isBarred && tile != route.back()))
                return false;
            StepTo(tile);
            if (GameParty::Pos() != tile && tile != route.back())
                return false;
        }
        return true;
    }

    stage::Driver& driver;
    StoryPlayer& player;
};
