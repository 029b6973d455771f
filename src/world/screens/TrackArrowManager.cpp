#include "world/screens/TrackArrowManager.h"

#include "state/GameParty.h"
#include "world/WorldMapItem.h"
#include "world/screens/ActorController.h"
#include "world/screens/EventTitle.h"
#include "world/screens/LandView.h"

#include <cmath>
#include <numbers>

using namespace stage;

void TrackArrow::OnMade()
{
    needle = &BindObject(Owner(), "针");
    title = &BindObject(Owner(), "名").Add<EventTitle>();
}

void TrackArrow::SetTrackTask(GameTaskPtr gameTask)
{
    trackTask = std::move(gameTask);
    title->SetText(trackTask->title);
}

// At rest it points down.
void TrackArrow::Point(std::vector<Rect>& taken)
{
    constexpr float inView = 6; // tiles
    const auto* party = Owner().FindAbove<ActorController>();
    const bool hasGoal = party && trackTask->canTrack && trackTask->gameEvent;
    needle->SetActive(hasGoal);
    title->Owner().SetActive(false);
    if (!hasGoal)
        return;
    const Vec3 from = party->Owner().position;
    const Vec3 goal = WorldMapItem::GetPosWithTilemapLocation(trackTask->gameEvent->pos);
    const Vec2 way{goal.x - from.x, goal.y - from.y};
    if (way.Length() > 0.001f)
        needle->euler.z = std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>;
    if (way.Length() > inView)
        PutTitle(way * (1 / way.Length()), taken);
}

// Beyond the needle's tip, as near to it as there is room.
void TrackArrow::PutTitle(Vec2 direction, std::vector<Rect>& taken)
{
    constexpr float tip = 1.75f, step = 0.1f;
    const Vec2 waist = Owner().ScenePosition(), size{title->Width(), EventTitle::height};
    float away = tip + (std::abs(direction.x) * size.x + std::abs(direction.y) * size.y) / 2;
    Rect place;
    do
    {
        const Vec2 centre = waist + direction * away;
        place = {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
        away += step;
    } while (std::ranges::any_of(taken, [&](const Rect& other) { return !other.Cut(place).Empty(); }));
    taken.push_back(place);
    title->Owner().position = Vec2{place.Centre().x, place.y} - waist;
    title->Owner().SetActive(true);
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

void TrackArrowManager::OnLateFrame()
{
    std::vector<Rect> taken = land.Plaques();
    for (TrackArrow* arrow : arrowList.All())
        if (arrow->Owner().Active())
            arrow->Point(taken);
}
