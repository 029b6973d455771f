#include "world/events/GameEventManager.h"

#include "Find.h"
#include "config/names/EventTriggerResult.h"
#include "state/PartyPlace.h"
#include "state/PartyTasks.h"
#include "tasks/GameTask.h"
#include "world/events/FixedEvent.h"
#include "world/events/RandomEventMgr.h"

#include <array>

void GameEventManager::LoadSaveData(std::vector<GameEventList> events, std::vector<EventRefrshData> refreshes)
{
    randomEventList = std::move(events);
    radnomRefreshData = std::move(refreshes);
    eventDic.clear();
    for (const GameEventList& area : randomEventList)
        for (const GameEventPtr& event : area)
            eventDic[event->pos].push_back(event);
}

const GameEventList& GameEventManager::GetGameEventList(GridPos pos)
{
    static const GameEventList none;
    const auto tile = eventDic.find(pos);
    return tile == eventDic.end() ? none : tile->second;
}

GameEventPtr GameEventManager::GetTaskEvent(GridPos pos)
{
    for (const GameTaskPtr& task : GameParty::AcceptTasks())
        if (task->IsRandomTask() && task->gameEvent && task->gameEvent->pos == pos)
            return task->gameEvent;
    return nullptr;
}

GameEventList GameEventManager::GetGameEvents()
{
    GameEventList events;
    for (const GameTaskPtr& task : GameParty::AcceptTasks())
        if (task->gameEvent)
            events.push_back(task->gameEvent);
    for (const GameEventList& area : randomEventList)
        events.insert(events.end(), area.begin(), area.end());
    return events;
}

FixedEvent* GameEventManager::GetFixedEvent(GridPos pos)
{
    if (fixedEventDic.empty())
        RegisterFixedEvents();
    return stage::Find(fixedEventDic, pos);
}

GameEventPtr GameEventManager::CreateGameEvent(GridPos pos, GameEventType eventType, int area)
{
    const auto event = std::make_shared<GameEvent>(pos, eventType);
    event->randomManagerIndex = std::to_string(area);
    eventDic[pos].push_back(event);
    GetSubRandomEventList(area).push_back(event);
    return event;
}

void GameEventManager::RemoveGameEvent(GameEventPtr event)
{
    GameEventList& tile = eventDic[event->pos];
    std::erase(tile, event);
    if (tile.empty())
        eventDic.erase(event->pos);
    for (GameEventList& area : randomEventList)
        std::erase(area, event);
}

void GameEventManager::Finish(const GameEventPtr& event)
{
    for (const GameTaskPtr& task : GameParty::AcceptTasks())
        if (task->gameEvent == event)
            return GameTask::ProcessTask(task).Start();
    RemoveGameEvent(event);
}

template <class Entry>
static Entry& Reach(std::vector<Entry>& list, int index)
{
    const auto place = static_cast<std::size_t>(index);
    if (list.size() <= place)
        list.resize(place + 1);
    return list[place];
}

GameEventList& GameEventManager::GetSubRandomEventList(int area)
{
    return Reach(randomEventList, area);
}

EventRefrshData& GameEventManager::GetRandomEventRefreshData(int area)
{
    return Reach(radnomRefreshData, area);
}

void GameEventManager::ResetRandomEvent()
{
    eventDic.clear();
    for (GameEventList& area : randomEventList)
        area.clear();
    for (EventRefrshData& record : radnomRefreshData)
        record.lastRefreshTime = 0;
}

void GameEventManager::RegisterFixedEvents()
{
    fixedEventDic.clear();
    for (const auto& event : FixedEvent::All())
        fixedEventDic[event->UpdatePos()] = event.get();
}

void GameEventManager::TimeUpdate()
{
    for (const RandomEventMgr& area : RandomEventMgr::All())
        area.TimeUpdate();
}

// The event of a task, then the first random one. Either may be null.
static std::array<GameEventPtr, 2> EventsOn(GridPos pos)
{
    const GameEventList& random = GameEventManager::GetGameEventList(pos);
    return {GameEventManager::GetTaskEvent(pos), random.empty() ? nullptr : random.front()};
}

bool GameEventManager::checkPassable(GridPos pos)
{
    if (const FixedEvent* fixed = GetFixedEvent(pos); fixed && fixed->isActive() && !fixed->isPassable())
        return false;
    return std::ranges::all_of(EventsOn(pos), [](const GameEventPtr& event)
                               { return !event || !event->isActive() || event->isPassable(); });
}

// Beaten foes and an entered rift stay until the party is back to see them go.
static void Conclude(const GameEventPtr& event, EventTriggerResult result)
{
    const bool succeeded = result == EventTriggerResult::Success;
    const bool isRift = !event->gameTask && GameEvent::KindOf(event->eventType) == GameEvent::Kind::Rift;
    if (result == EventTriggerResult::BattleVictory || (succeeded && isRift))
        event->willRemove = true;
    else if (succeeded)
        GameEventManager::Finish(event);
}

GameEventManager::Met GameEventManager::TriggerAt(GridPos pos)
{
    const auto fires = [arrived = pos == GameParty::Pos()](const auto& event)
    {
        return event && event->isActive() && (arrived || !event->isPassable());
    };

    if (FixedEvent* fixed = GetFixedEvent(pos); fires(fixed))
    {
        fixed->EventTigger({});
        return fixed->Stops() ? Met::Stopping : Met::InPassing;
    }
    for (const GameEventPtr& event : EventsOn(pos))
    {
        if (!fires(event))
            continue;
        event->EventTigger([event](EventTriggerResult result) { Conclude(event, result); });
        return Met::Stopping;
    }
    return Met::Nothing;
}
