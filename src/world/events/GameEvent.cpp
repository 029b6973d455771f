#include "world/events/GameEvent.h"

#include "content/EnemyGroup.h"

GameEvent::GameEvent(GridPos pos_, GameEventType eventType_) : pos(pos_), eventType(eventType_)
{
    if (KindOf(eventType) == Kind::Foes)
        subType = EnemyGroup::GetRandomSubType(eventType);
}

GameEvent::Kind GameEvent::KindOf(GameEventType eventType)
{
    using enum GameEventType;
    constexpr std::pair<GameEventType, Kind> ends[] = {{分界线_随机物品, Kind::Find},
                                                       {分界线_随机宝箱, Kind::Chest},
                                                       {野猪, Kind::Marker},
                                                       {分界线_5阶敌群, Kind::Foes},
                                                       {分界线_魔界裂缝, Kind::Rift}};
    for (const auto& [end, kind] : ends)
        if (eventType < end)
            return kind;
    return Kind::Nothing;
}

bool GameEvent::IsMutant(GameEventType eventType)
{
    return NameOf(eventType).ends_with(possessedEnding);
}
