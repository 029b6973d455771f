#pragma once

#include "Component.h"
#include "foundation/Action.h"
#include "foundation/GridPos.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "world/screens/Steering.h"

#include <deque>

class AvatarFigure;
class Joystick;
class MaskTilemap;
class RouteLine;

// Leads the party over the world map, from tile to tile: by keys, joystick and clicks, or as a story tells
// it. Each tile reached lifts the fog, takes a step of time and, unless a story leads, plays what stands
// there. It rests while a view over the map takes the input.
class ActorController : public stage::Component
{
public:
    // Fog, route and joystick must live as long as it does.
    ActorController(MaskTilemap& fog, RouteLine& route, Joystick& stick);

    // Nullptr in any other scene.
    static ActorController* Current();
    static constexpr float moveDuration = 0.2f; // seconds a tile
    static constexpr int maxPathfinding = 32;   // steps; enough for most tiles in view

    // The player has no say: a story or an event is being told, or the next scene is coming. The party still
    // walks as a story leads it.
    bool isBusy() const;
    // Nobody walks at all: something lies over the scene and wants an answer first.
    static bool CheckUpdatePause();
    // Either of the two.
    bool CheckIsBusy() const { return isBusy() || CheckUpdatePause(); }
    bool isMoving() const { return !targetPositionList.empty(); }
    // By the land alone; events are not asked. True everywhere outside the map.
    bool GridCanMove(GridPos pos) const;

    // Puts the party there at once. No time passes and nothing is played. If it walks, call MoveStop first.
    void UpdatePos(GridPos pos);
    void SetDirection(Direction direction);
    // False hides the party's figure, as while the party acts on the stage of a story.
    void ShowParty(bool isSeen);
    // Drops all steps, also the one in progress. Whoever waits for MoveTowards then hears true.
    void MoveStop();
    // Walks so many tiles, the other way for a negative number, deaf to the player and to events. Turns
    // the party that way only with `turnRound`. The callback hears false if a tile after the first was
    // barred; for 0 steps it hears true at once.
    void MoveTowards(Direction direction, int step, bool turnRound, Action<bool> callback);
    // Walks to what lies under this point of the window. A mark shows if it is unexplored or there is no way.
    void OnClickMap(stage::Vec2 windowPixels);

    // What the story has to tell as the map comes up. Defined in world/stories/.
    static void CheckStartGlobalEvent();

private:
    void OnMade() override;
    void OnShown() override { ShortcutKeyManager::AddShortcutFunc(shortcutFunc); }
    void OnHidden() override { ShortcutKeyManager::RemoveShortcutFunc(shortcutFunc); }
    void OnLateFrame() override;

    // Starts whatever story the map has for the party's tile now.
    static void CheckGlobalEvent();

    void UpdateActorController();
    void Steer();
    void DropLaterTargets();
    // False if no route is short enough.
    bool SetOutFor(GridPos goal);
    // Walks for so many seconds. Returns what is left of them if a tile is reached and the party may go on,
    // else 0.
    float Advance(float seconds);
    bool Arrive();
    void Rest();
    // Plays what is to be met on the tile. True if that has stopped the party.
    bool CheckTargetPosEvent(GridPos pos, std::optional<GridPos> from = {});
    void CallbackTrigger(bool success);
    bool IsOnBoard() const;
    GridPos NearestOpenGround(GridPos pos) const;

    MaskTilemap& maskTilemap;
    RouteLine& lineRenderer;
    Joystick& joystick;
    AvatarFigure* figure = nullptr;
    InputHandler shortcutFunc;
    Steering steering;

    // The tiles ahead. The party is on its way to the first, and has been for `stepTime` seconds.
    std::deque<GridPos> targetPositionList;
    float stepTime = 0;
    bool advanced = false; // in this frame
    bool showsRoute = false;

    bool hasBoat = false;
    bool controllable = true; // false while a story leads the party
    bool canTurnRound = true;
    Action<bool> moveCallback;
};
