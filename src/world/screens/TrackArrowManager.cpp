#include "world/screens/TrackArrowManager.h"

#include "Sprite.h"
#include "Templates.h"
#include "Time.h"
#include "state/PartyTasks.h"
#include "world/WorldMapItem.h"
#include "world/events/FixedEvent.h"
#include "world/events/GameEventManager.h"
#include "world/screens/ActorController.h"
#include "world/screens/EventSpriteObject.h"
#include "world/screens/EventTitle.h"
#include "world/screens/LandView.h"

#include <cmath>
#include <numbers>
#include <set>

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

std::optional<Vec2> TrackArrow::Way() const
{
    const auto* party = Owner().FindAbove<ActorController>();
    if (!party || !trackTask->canTrack || !trackTask->gameEvent)
        return std::nullopt;
    const Vec2 goal = WorldMapItem::GetPosWithTilemapLocation(trackTask->gameEvent->pos);
    return goal - Vec2(party->Owner().position);
}

float TrackArrow::Distance() const
{
    return Way().value_or(Vec2{INFINITY, 0}).Length();
}

// At rest it points down.
void TrackArrow::Point(std::vector<Rect>& taken, bool isNamed)
{
    constexpr float inView = 6; // tiles
    const std::optional<Vec2> way = Way();
    const bool showsName = way && isNamed && way->Length() > inView;
    needle->SetActive(way.has_value());
    if (showsName)
        PutTitle(*way * (1 / way->Length()), taken);
    title->Owner().SetActive(showsName);
    if (!way)
        return;
    if (way->Length() > 0.001f)
        needle->euler.z = std::atan2(way->x, -way->y) * 180 / std::numbers::pi_v<float>;
    auto& tip = Bind<Sprite>(*needle, "尖");
    tip.tint.a = isNamed ? 1 : 0.5f;
    tip.Owner().scale = Vec2{1, 1} * (isNamed ? 1 : 0.6f);
}

// Beyond the needle's tip. Where something stands there, it glides on or to either side, whichever is less.
void TrackArrow::PutTitle(Vec2 direction, std::vector<Rect>& taken)
{
    constexpr float tip = 1.75f, step = 0.1f, tilesPerSecond = 15;
    const Vec2 waist = Owner().ScenePosition(), size{title->Width(), EventTitle::height};
    const Vec2 wanted =
        waist + direction * (tip + (std::abs(direction.x) * size.x + std::abs(direction.y) * size.y) / 2);
    Rect place;
    const auto fits = [&](Vec2 move)
    {
        const Vec2 centre = wanted + move;
        place = {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
        return std::ranges::all_of(taken, [&](const Rect& other) { return other.Overlap(place).Empty(); });
    };
    const Vec2 aside{-direction.y, direction.x};
    for (float by = 0; !fits(direction * by) && !fits(aside * by) && !fits(aside * -by);)
        by += step;
    taken.push_back(place);
    Object& shown = title->Owner();
    const Vec2 goal = Vec2{place.Centre().x, place.y} - waist, left = goal - Vec2(shown.position);
    const float way = left.Length(), glided = tilesPerSecond * Time::FrameSeconds();
    shown.position = shown.Active() && way > glided ? goal - left * (1 - glided / way) : goal;
}

void TrackArrowManager::OnMade()
{
    arrowList = {Owner(), "Prefab/UI/任务/追踪箭头"};
    action = GameParty::trackTaskChangeActions.Add(*this, [this] { RefrshTrackTask(); });
    RefrshTrackTask();
}

void TrackArrowManager::RefrshTrackTask()
{
    arrowList.Show(GameParty::GetTrackTasks(),
                   [](TrackArrow& arrow, const GameTaskPtr& task) { arrow.SetTrackTask(task); });
}

// Where the names of places are, and the events with their titles.
static std::vector<Rect> TakenPlaces()
{
    std::vector<Rect> taken = LandView::Plaques();
    const auto add = [&](const auto& event)
    {
        if (!event.spriteObj || !event.isActive())
            return;
        const auto& shown = event.spriteObj->Owner().template Get<EventSpriteObject>();
        taken.push_back(shown.Place());
        taken.push_back(shown.ShownTitle());
    };
    for (const auto& fixed : FixedEvent::All())
        add(*fixed);
    for (const GameEventPtr& event : GameEventManager::GetGameEvents())
        add(*event);
    return taken;
}

void TrackArrowManager::OnLateFrame()
{
    std::vector<TrackArrow*> nearestFirst;
    for (TrackArrow* arrow : arrowList.All())
        if (arrow->Owner().Active())
            nearestFirst.push_back(arrow);
    std::ranges::stable_sort(nearestFirst, {}, &TrackArrow::Distance);

    constexpr std::size_t mostNames = 3;
    std::set<std::string> names;
    std::vector<Rect> taken = TakenPlaces();
    for (TrackArrow* arrow : nearestFirst)
        arrow->Point(taken, names.size() < mostNames && names.insert(arrow->Title()).second);
}
