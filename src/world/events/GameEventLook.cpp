#include "battle/Odds.h"
#include "config/Table.h"
#include "config/names/ItemIndex.h"
#include "content/EnemyData.h"
#include "content/EnemyGroup.h"
#include "foundation/CommonTools.h"
#include "world/events/EventLook.h"
#include "world/events/FixedEvent.h"
#include "world/events/GameEventManager.h"
#include "world/events/Rift.h"

namespace
{

using Kind = GameEvent::Kind;
using Manner = EventLook::Manner;

struct Row
{
    GameEventType from{};
    ItemIndex item = ItemIndex::Item_null;
    std::string picture, figure;
};

const Row& RowOf(GameEventType type)
{
    static const auto rows = ReadTable<Row>(
        "event_pictures",
        {{Key("from"), &Row::from},
         {"item", &Row::item},
         {"picture", &Row::picture},
         {"figure", &Row::figure}},
        [](const Row& row) { return EventLook::Missing(EventLook::PictureOf(row.picture), row.figure); });
    static const Row none;
    const auto next = std::ranges::upper_bound(rows, type, {}, &Row::from);
    return next == rows.begin() ? none : *std::prev(next);
}

const ReadAtStart atStart([] { RowOf({}); });

EventLook LookOfThing(GameEventType type, Manner manner)
{
    const Row& row = RowOf(type);
    // Materials bear the names of their items.
    return {.picture = EventLook::PictureOf(row.picture),
            .item = row.from == GameEventType::分界线_材料起始
                        ? Parse<ItemIndex>(NameOf(type)).value_or(row.item)
                        : row.item,
            .figure = row.figure,
            .manner = row.figure.empty() ? manner : Manner::Still};
}

EventLook LookOf(const Rift& rift)
{
    return {.picture = EventLook::PictureOf(rift.picture),
            .title = "<b>" + CommonTools::GetColorTextString(rift.color, rift.name) + "</b>",
            .manner = Manner::Throbs};
}

// The title also tells the odds, as a warning to a party whose task is to fight them.
EventLook LookOfHunted(const EnemyGroup& group)
{
    EventLook look = EventLook::Of(group);
    look.taskFlag = true;
    look.title += " " + Odds::Tell({&group, 1});
    return look;
}

std::string MarkOf(const EnemyGroup& group)
{
    const EnemyGrade grade = group.LeaderEnemy() ? group.LeaderEnemy()->grade : EnemyGrade::Minion;
    return EventLook::PictureOf(grade == EnemyGrade::BOSS    ? "首领标记"
                                : grade == EnemyGrade::Elite ? "精英标记"
                                                             : "敌人标记");
}

} // namespace

EventLook GameEvent::Look() const
{
    const Kind kind = KindOf(eventType);
    if (kind == Kind::Rift)
        return LookOf(Rift::Of(eventType));
    if (kind == Kind::Foes)
    {
        const EnemyGroup& foes = EnemyGroup::GetEnemyGroup(eventType, subType);
        return gameTask ? LookOfHunted(foes) : EventLook::Of(foes);
    }
    EventLook look = LookOfThing(eventType, kind == Kind::Find ? Manner::Floats : Manner::Glints);
    look.taskFlag = kind == Kind::Marker || gameTask;
    return look;
}

std::vector<MiniMapMark> GameEventManager::MiniMapMarks()
{
    std::vector<MiniMapMark> marks;
    for (const GameEventPtr& event : GetGameEvents())
    {
        if (!event->isActive())
            continue;
        const Kind kind = GameEvent::KindOf(event->eventType);
        if (kind == Kind::Rift)
            marks.push_back({event->pos, event->Look().picture, 6});
        else if (kind == Kind::Foes && event->eventType >= GameEventType::雷羽魔)
            marks.push_back(
                {event->pos, MarkOf(EnemyGroup::GetEnemyGroup(event->eventType, event->subType)), 4});
    }
    for (const auto& fixed : FixedEvent::All())
        if (const EventLook look = fixed->Look(); look.taskFlag && !look.figure.empty() && fixed->isActive())
            marks.push_back({fixed->pos, EventLook::PictureOf("首领标记"), 6, true});
    return marks;
}
