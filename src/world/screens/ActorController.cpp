#include "world/screens/ActorController.h"

#include "Camera.h"
#include "Input.h"
#include "Scenes.h"
#include "Templates.h"
#include "Time.h"
#include "config/names/Direction.h"
#include "config/names/VariableIndex.h"
#include "foundation/views/View.h"
#include "state/PartyBuff.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "state/StoryGains.h"
#include "world/BlockTilemap.h"
#include "world/MaskTilemap.h"
#include "world/PathFindUtil.h"
#include "world/Rings.h"
#include "world/RiverTileMap.h"
#include "world/WorldMapItem.h"
#include "world/events/GameEventManager.h"
#include "world/events/MapVerbs.h"
#include "world/screens/AvatarFigure.h"
#include "world/screens/Joystick.h"
#include "world/screens/MapClick.h"
#include "world/screens/RouteLine.h"

using namespace stage;

namespace
{

Handle<ActorController> current;

GridPos StepOf(Direction direction)
{
    return {(direction == Direction::Right) - (direction == Direction::Left),
            (direction == Direction::Up) - (direction == Direction::Down)};
}

Direction GetTargetDirection(GridPos from, GridPos to)
{
    if (to.x != from.x)
        return to.x > from.x ? Direction::Right : Direction::Left;
    return to.y > from.y ? Direction::Up : Direction::Down;
}

Routine Glide(Camera& camera, Object& avatar, Action<bool> arrived)
{
    constexpr float tilesPerSecond = 15;
    const Vec2 from = camera.Owner().position, way = Vec2(avatar.position) - from;
    const float seconds = std::hypot(way.x, way.y) / tilesPerSecond;
    for (float time = 0; time < seconds; time += Time::FrameSeconds())
    {
        const Vec2 over = from + way * (time / seconds);
        camera.Owner().position = {over.x, over.y, camera.Owner().position.z};
        co_await NextFrame();
    }
    camera.follow = avatar;
    arrived(true);
}

} // namespace

ActorController::ActorController(MaskTilemap& fog, RouteLine& route, Joystick& stick)
    : maskTilemap(fog), lineRenderer(route), joystick(stick), shortcutFunc(MakeInputHandler(
                                                                  [this]
                                                                  {
                                                                      UpdateActorController();
                                                                      return false;
                                                                  }))
{
}

ActorController* ActorController::Current()
{
    return current ? &*current : nullptr;
}

void ActorController::OnMade()
{
    current = *this;
    hasBoat = Story::Get(VariableIndex::海上寻仙) > 4;
    figure = &Templates::Make(AvatarFigure::layout, Owner()).Add<AvatarFigure>();
    GameParty::Pos() = NearestOpenGround(GameParty::Pos());
    SetDirection(GameParty::Direction());
    MoveStop();
    figure->Show(false, IsOnBoard());
}

// A saved party may stand on barred ground, if the land has been redrawn since.
GridPos ActorController::NearestOpenGround(GridPos pos) const
{
    const Land& land = Land::Get();
    const GridPos centre = land.Within(pos);
    if (GridCanMove(centre))
        return centre;
    for (int steps = 1; steps < land.width + land.height; ++steps)
        for (const GridPos tile : Ring(centre, steps))
            if (land.Holds(tile) && GridCanMove(tile) && GameEventManager::checkPassable(tile))
                return tile;
    return centre;
}

bool ActorController::CheckUpdatePause()
{
    return View::AnyHalts(Halts::Party);
}

bool ActorController::isBusy() const
{
    return !controllable || Script::Running() || !Scenes::Settled();
}

bool ActorController::GridCanMove(GridPos pos) const
{
    return Land::Get().CanStand(pos, hasBoat);
}

// When a step ends within a frame, the next one gets the rest of the frame's time, so that a long walk is
// even at any frame rate.
void ActorController::UpdateActorController()
{
    for (float seconds = Time::FrameSeconds(); seconds > 0 && !CheckUpdatePause();)
    {
        if (!isBusy())
            CheckGlobalEvent();
        if (!CheckIsBusy())
            Steer();
        if (!isMoving())
            return Rest();
        // A walk of the player's own waits for the end of a story.
        if (controllable && isBusy())
            return;
        seconds = Advance(seconds);
    }
}

void ActorController::Steer()
{
    const auto chosen =
        steering.Choose(joystick.Showing() ? Steering::Stick(joystick.Axes()) : Steering::Keys());
    if (!chosen)
        return;
    showsRoute = false;
    DropLaterTargets();
    const GridPos step = StepOf(*chosen);
    const GridPos from = isMoving() ? targetPositionList.front() : GameParty::Pos();
    // During a step, only a turn is added for the next tile. The same direction isn't, so that a key
    // released before the step ends leads no further.
    const GridPos going = from - GameParty::Pos();
    const bool turns = going.x * step.x + going.y * step.y == 0;
    if (!isMoving())
        SetDirection(*chosen);
    if (turns && GridCanMove(from + step))
        targetPositionList.push_back(from + step);
}

void ActorController::DropLaterTargets()
{
    if (isMoving())
        targetPositionList.resize(1);
}

float ActorController::Advance(float seconds)
{
    const GridPos target = targetPositionList.front();
    if (canTurnRound)
        SetDirection(GetTargetDirection(GameParty::Pos(), target));
    if (CheckTargetPosEvent(target))
        return 0;
    advanced = true;
    stepTime += seconds;
    if (const float left = stepTime - moveDuration; left >= 0)
        return Arrive() ? left : 0;

    const Vec3 from = WorldMapItem::GetPosWithTilemapLocation(GameParty::Pos());
    Owner().position =
        from + (WorldMapItem::GetPosWithTilemapLocation(target) - from) * (stepTime / moveDuration);
    return 0;
}

// False if the walk ends here before its time.
bool ActorController::Arrive()
{
    constexpr float luck = 0.003f;
    const GridPos left = GameParty::Pos(), reached = targetPositionList.front();
    targetPositionList.pop_front();
    UpdatePos(reached);
    GameParty::TimeElapse(1);
    GameEventManager::TimeUpdate();
    GameParty::AddWorldMapBuff(luck);
    if (CheckTargetPosEvent(reached, left))
        return false;
    if (!isMoving() || GridCanMove(targetPositionList.front()))
        return true;
    MoveStop();
    CallbackTrigger(false);
    return false;
}

void ActorController::Rest()
{
    CallbackTrigger(true);
    if (Input::ActionDown("RVSubmit") && !CheckIsBusy())
        CheckTargetPosEvent(GameParty::Pos() + StepOf(GameParty::Direction()));
}

bool ActorController::CheckTargetPosEvent(GridPos pos, std::optional<GridPos> from)
{
    if (!controllable)
        return false;
    // The event may begin a walk of its own, which must not be dropped with the player's.
    auto ahead = std::exchange(targetPositionList, {});
    const StoryGains::Subject whatLiesHere(pos, from);
    if (GameEventManager::TriggerAt(pos) != GameEventManager::Met::Stopping)
    {
        targetPositionList = std::move(ahead);
        return false;
    }
    if (controllable)
        MoveStop();
    return true;
}

void ActorController::CallbackTrigger(bool success)
{
    controllable = canTurnRound = true;
    Run(std::exchange(moveCallback, nullptr), success);
}

void ActorController::UpdatePos(GridPos pos)
{
    GameParty::Pos() = pos;
    Owner().position = WorldMapItem::GetPosWithTilemapLocation(pos);
    stepTime = 0;
    maskTilemap.UpdateMask(true);
}

void ActorController::ShowParty(bool isSeen)
{
    figure->Owner().SetActive(isSeen);
}

void ActorController::SetDirection(Direction direction)
{
    GameParty::Direction() = direction;
    if (direction == Direction::Left || direction == Direction::Right)
        GameParty::Face() = direction;
}

void ActorController::MoveStop()
{
    targetPositionList.clear();
    Owner().position = WorldMapItem::GetPosWithTilemapLocation(GameParty::Pos());
    stepTime = 0;
    showsRoute = false;
}

void ActorController::MoveTowards(Direction direction, int step, bool turnRound, Action<bool> callback)
{
    MoveStop();
    if (step == 0)
        return Run(callback, true);
    for (int i = 1; i <= std::abs(step); ++i)
        targetPositionList.push_back(GameParty::Pos() + StepOf(direction) * (step < 0 ? -i : i));
    moveCallback = std::move(callback);
    canTurnRound = turnRound;
    controllable = false;
}

void ActorController::OnClickMap(Vec2 windowPixels)
{
    if (CheckIsBusy() || Input::Axis("Vertical") != 0 || Input::Axis("Horizontal") != 0)
        return;
    DropLaterTargets();
    const Vec2 point = Camera::Main()->ToWorld(windowPixels);
    const GridPos clicked = MapClick::TileAt(point), goal = MapClick::GoalOf(point);
    // Who has just left a town stands in its gate, and goes in again by a click on its roofs.
    if (!isMoving() && goal == GameParty::Pos() && goal != clicked)
        CheckTargetPosEvent(goal);
    // An event that reaches into an unexplored tile can be clicked there, too: then `goal` isn't `clicked`.
    else if ((goal == clicked && !MaskTilemap::CheckPosExplored(clicked)) || !SetOutFor(goal))
        MapClick::Refuse(point);
}

bool ActorController::SetOutFor(GridPos goal)
{
    const GridPos start = isMoving() ? targetPositionList.front() : GameParty::Pos();
    const auto route = PathFindUtil::startFindPath(start, goal, maxPathfinding,
                                                   [this](GridPos pos) { return GridCanMove(pos); });
    if (!route)
        return false;
    targetPositionList.insert(targetPositionList.end(), route->begin(), route->end());
    showsRoute = true;
    return true;
}

// The boat comes as soon as the step onto the water begins.
bool ActorController::IsOnBoard() const
{
    const GridPos tile = isMoving() ? targetPositionList.front() : GameParty::Pos();
    return hasBoat && RiverTileMap::GetRiverTileType(tile) != RiverTileType::None &&
           !BlockTilemap::checkIsOnBridge(tile);
}

void ActorController::OnLateFrame()
{
    figure->Show(std::exchange(advanced, false), IsOnBoard());
    lineRenderer.tiles.clear();
    if (showsRoute)
        lineRenderer.tiles = targetPositionList;
}

Reply<bool> Story::Walk(Direction direction, int steps)
{
    const Reply<bool> reply;
    if (current)
    {
        current->MoveTowards(direction, steps, true, reply.Answer());
        return reply;
    }
    // Outside the world map's scene, the party is there at once.
    GameParty::Pos() = GameParty::Pos() + StepOf(direction) * steps;
    GameParty::Direction() = direction;
    reply.Answer()(true);
    return reply;
}

void Story::PutOn(GridPos pos, Direction facing)
{
    GameParty::Pos() = pos;
    GameParty::Direction() = facing;
    if (!current)
        return;
    current->UpdatePos(pos);
    current->SetDirection(facing);
}

Reply<bool> Story::GlideTo(GridPos pos)
{
    const Reply<bool> arrived;
    PutOn(pos, GameParty::Direction());
    if (Camera* camera = current ? Camera::Main() : nullptr)
    {
        camera->follow = nullptr;
        camera->Owner().Run(Glide(*camera, current->Owner(), arrived.Answer()));
    }
    else
        arrived.Answer()(true);
    return arrived;
}
