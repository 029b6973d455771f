#include "world/screens/TrackArrowManager.h"

#include "state/GameParty.h"
#include "world/WorldMapItem.h"
#include "world/screens/ActorController.h"

#include <cmath>
#include <numbers>

using namespace stage;

void TrackArrow::SetTrackTask(GameTaskPtr gameTask)
{
    trackTask = std::move(gameTask);
    Point();
}

// At rest it points down.
void TrackArrow::Point()
{
    const auto* party = Owner().FindAbove<ActorController>();
    const bool hasGoal = party && trackTask->canTrack && trackTask->gameEvent;
    BindObject(Owner(), "针").SetActive(hasGoal);
    if (!hasGoal)
        return;
    const Vec3 from = party->Owner().position;
    const Vec3 goal = WorldMapItem::GetPosWithTilemapLocation(trackTask->gameEvent->pos);
    const Vec2 way{goal.x - from.x, goal.y - from.y};
    if (way.Length() > 0.001f)
        Owner().euler.z = std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>;
}

void TrackArrowManager::OnMade()
{
    arrowList = {Owner(), "Prefab/UI/任务/追踪箭头"};
    action = GameParty::trackTaskChangeActions.Add([this] { RefrshTrackTask(); });
    RefrshTrackTask();
}

void TrackArrowManager::RefrshTrackTask()
{
    arrowList.Show(GameParty::GetTrackTasks(),
                   [](TrackArrow& arrow, const GameTaskPtr& task) { arrow.SetTrackTask(task); });
}
