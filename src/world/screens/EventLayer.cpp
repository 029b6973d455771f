#include "world/screens/EventLayer.h"

#include "Camera.h"
#include "foundation/effects/PoolManager.h"
#include "foundation/effects/PuppetStage.h"
#include "world/WorldMapItem.h"
#include "world/events/FixedEvent.h"
#include "world/events/GameEventManager.h"
#include "world/screens/EventSpriteObject.h"
#include "world/screens/LandView.h"

using stage::Rect;

// How many tiles beyond the view events get and lose their pictures: a tall foe and its title reach far. The
// two differ, so that no picture comes and goes with each step.
constexpr float comesWithin = 3, goesBeyond = 6;

static Rect Widened(const Rect& rect, float by)
{
    return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by};
}

void EventLayer::StartLoadEvent()
{
    GameEventManager::RegisterFixedEvents();
    GameEventManager::TimeUpdate();
    events = GameEventManager::GetGameEvents();
    view = View();
    ShowWhatIsInView();
    loaded = true;
    for (const auto& fixed : FixedEvent::All())
        fixed->OnMapStarted();
    for (const GameEventPtr& event : events)
        event->WillReomveTrigger();
    Owner().Run(KeepOddsTrue());
}

void EventLayer::ShowOrHide(const PuppetStage* puppets)
{
    for (const auto& object : Owner().Children())
        if (auto* sprite = object->Find<EventSpriteObject>())
            sprite->Hide(puppets && puppets->Has(sprite->Actor()),
                         !LandView::Shows(WorldMapItem::GetPosInTilemap(object->position)));
}

// Writes the odds anew from time to time, since nothing reports that the party has grown stronger.
stage::Routine EventLayer::KeepOddsTrue()
{
    constexpr float every = 0.3f; // seconds; in each frame it would take too much time
    for (;; co_await stage::Seconds(every))
        for (const GameEventPtr& event : events)
            if (event->gameTask && event->isActive() && event->spriteObj)
                event->spriteObj->Retitle(event->Look().title);
}

bool EventLayer::IsPlaying() const
{
    return std::ranges::any_of(Owner().Children(),
                               [](const auto& object)
                               {
                                   const auto* sprite = object->template Find<EventSpriteObject>();
                                   return sprite && sprite->IsPlaying();
                               });
}

void EventLayer::OnLateFrame()
{
    if (!loaded)
        return;
    GameEventList now = GameEventManager::GetGameEvents();
    const Rect seen = View();
    if (now == events && seen == view)
        return;
    for (const GameEventPtr& event : events)
        if (event->spriteObj && std::ranges::find(now, event) == now.end())
            Take(event->spriteObj);
    events = std::move(now);
    view = seen;
    ShowWhatIsInView();
}

void EventLayer::ShowWhatIsInView()
{
    for (const auto& fixed : FixedEvent::All())
        Stream(*fixed);
    // An event that is done gets a picture only when the map starts, to vanish in view of the player.
    for (const GameEventPtr& event : events)
        if (event->isActive() || event->spriteObj || !loaded)
            Stream(*event);
    StackTitles();
}

void EventLayer::StackTitles()
{
    std::vector<std::pair<Rect, EventSpriteObject*>> titles;
    for (const auto& object : Owner().Children())
        if (auto* sprite = object->Find<EventSpriteObject>(); sprite && !sprite->TitlePlace().Empty())
            titles.emplace_back(sprite->TitlePlace(), sprite);
    std::ranges::sort(titles, {}, [](const auto& title) { return std::pair(title.first.y, title.first.x); });

    const std::vector<Rect> plaques = LandView::Plaques();
    for (auto title = titles.begin(); title != titles.end(); ++title)
    {
        auto& [place, sprite] = *title;
        const stage::Vec2 own{place.x, place.y};
        for (const Rect& plaque : plaques)
            if (!plaque.Overlap(place).Empty())
                place.x =
                    place.Centre().x < plaque.Centre().x ? plaque.x - place.width : plaque.x + plaque.width;
        for (auto lower = titles.begin(); lower != title; ++lower)
            if (const Rect& taken = lower->first;
                taken.x < place.x + place.width && place.x < taken.x + taken.width)
                place.y = std::max(place.y, taken.y + taken.height);
        sprite->ShiftTitle({place.x - own.x, place.y - own.y});
    }
}

template <class Event>
void EventLayer::Stream(Event& event)
{
    const stage::Vec3 place = WorldMapItem::GetPosWithTilemapLocation(event.pos);
    if (event.spriteObj)
    {
        if (!Widened(view, goesBeyond).Contains(place) && !event.spriteObj->IsPlaying())
            Take(event.spriteObj);
        return;
    }
    if (!Widened(view, comesWithin).Contains(place))
        return;
    stage::Object* object = PoolManager::GetInstance().GetObjectFromPool(EventSpriteObject::layout);
    if (!object)
        return;
    object->MoveTo(Owner(), false);
    object->position = place;
    auto& sprite = object->Get<EventSpriteObject>();
    event.spriteObj = sprite;
    sprite.Show(event.Look());
    // What turns up in view fades in, as out of the dark.
    const bool turnsUp = loaded && view.Contains(place);
    sprite.Hide(false, turnsUp || !LandView::Shows(event.pos));
}

void EventLayer::Take(stage::Handle<EventSprite>& sprite)
{
    PoolManager::GetInstance().PushGameObjcetIntoPool(sprite->Owner());
    sprite = nullptr;
}

Rect EventLayer::View()
{
    if (!camera)
        camera = stage::Camera::Main();
    return camera ? camera->Seen() : Rect{};
}
