#include "world/events/MapRefreshEvent.h"

#include "Find.h"
#include "foundation/CommonTools.h"
#include "state/PartyRecord.h"
#include "state/PartyTime.h"
#include "state/progress/StatisticsData.h"
#include "world/events/EventSprite.h"
#include "world/events/MapVerbs.h"

void MapRefreshEvent::OnMapStarted()
{
    RefreshEvent();
    timeChangeAction = GameParty::timeChangeActions.Add([this](int) { RefreshEvent(); });
}

EventLook MapRefreshEvent::Look() const
{
    if (!isActive())
        return {};
    return {.picture = EventLook::PictureOf(NameOf(eventType)), .manner = EventLook::Manner::Glints};
}

void MapRefreshEvent::EventTigger(Action<int> action)
{
    const auto crop = Parse<ItemIndex>(NameOf(eventType));
    if (!crop)
        return;
    Story::Gather({.items = {MakeItem(*crop)}});
    SetPosValue(GameParty::Time());
    mapEventRefreshDatas[CommonTools::GetKeyWithPos(pos)] = interval;
    GameParty::StatisticsData().refreshEventCount++;
    EventSprite::Vanish(spriteObj);
    Run(action, 0);
}

void MapRefreshEvent::RefreshEvent() const
{
    const int harvested = PosValue();
    if (harvested == 0)
        return;
    const int* grows = stage::Find(mapEventRefreshDatas, CommonTools::GetKeyWithPos(pos));
    if (grows && GameParty::Time() - std::int64_t{harvested} < *grows)
        return;
    SetPosValue(0);
    ReloadEvent();
}
