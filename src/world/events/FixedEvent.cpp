#include "world/events/FixedEvent.h"

#include "config/names/MapFixedEventType.h"
#include "story/SpecialEvent.h"
#include "world/Land.h"
#include "world/events/CityEntry.h"
#include "world/events/EventSprite.h"
#include "world/events/MapRefreshEvent.h"
#include "world/events/SecretPlaceEntry.h"

static std::unique_ptr<FixedEvent> EventOf(const Land::Fixed& fixed)
{
    if (fixed.index >= MapFixedEventType::小麦)
        return std::make_unique<MapRefreshEvent>(fixed.pos, fixed.index);
    auto event = std::make_unique<MapFixedEvent>(fixed.pos, fixed.index);
    event->subType = fixed.subType;
    event->battleSceneIndex = fixed.battleSceneIndex;
    return event;
}

static std::vector<std::unique_ptr<FixedEvent>> EventsOf(const Land& land)
{
    std::vector<std::unique_ptr<FixedEvent>> events;
    for (const Land::Place& place : land.places)
        events.push_back(std::make_unique<CityEntry>(place.pos, place.index));
    for (const Land::Entrance& entrance : land.entrances)
        events.push_back(std::make_unique<SecretPlaceEntry>(entrance.pos, entrance.index));
    for (const Land::Fixed& fixed : land.fixedEvents)
        events.push_back(EventOf(fixed));
    for (const Land::Special& special : land.specialEvents)
        events.push_back(std::make_unique<SpecialEvent>(special.pos, special.index));
    return events;
}

const std::vector<std::unique_ptr<FixedEvent>>& FixedEvent::All()
{
    static const auto all = EventsOf(Land::Get());
    return all;
}

void FixedEvent::ReloadEvent() const
{
    if (spriteObj)
        spriteObj->Show(Look());
}

Script FixedEvent::PlayAndTell(Action<int> action)
{
    co_await Play();
    Run(action, 0);
}
