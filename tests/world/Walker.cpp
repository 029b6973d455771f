#include "world/Walker.h"

#include "Camera.h"
#include "Driver.h"
#include "config/names/ShortcutType.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "npc/StoryPlayer.h"
#include "state/PartyPlace.h"
#include "world/WorldMapItem.h"
#include "world/events/GameEventManager.h"
#include "world/screens/ActorController.h"

bool Walker::WalkTo(GridPos goal)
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

bool Walker::Follow(const PathFindUtil::Route& route)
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

void Walker::StepTo(GridPos tile)
{
    const GridPos step = tile - GameParty::Pos();
    driver.Press(ShortcutKeyManager::GetShortcutKeys(step.x > 0   ? ShortcutType::Right
                                                     : step.x < 0 ? ShortcutType::Left
                                                     : step.y > 0 ? ShortcutType::Up
                                                                  : ShortcutType::Down));
    Halt();
}

void Walker::Click(GridPos tile)
{
    driver.Click(stage::Camera::Main()->ToWindow(WorldMapItem::GetPosWithTilemapLocation(tile)));
}

void Walker::Halt()
{
    driver.WaitFor([] { return !IsFree() || !ActorController::Current()->isMoving(); });
}

bool Walker::IsFree()
{
    return ActorController::Current() && !ActorController::Current()->CheckIsBusy();
}
