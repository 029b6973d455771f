#include "world/events/MapFixedEvent.h"

#include "Find.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/VariableIndex.h"
#include "content/EnemyGroup.h"
#include "foundation/CommonTools.h"
#include "state/PartyBag.h"
#include "state/PartyRecord.h"
#include "state/progress/StatisticsData.h"
#include "world/events/EventRewards.h"
#include "world/events/EventSprite.h"
#include "world/events/MapVerbs.h"

using namespace Story;

namespace
{

constexpr int dealtWith = 1, dead = 2;

struct Foe
{
    MapFixedEventType foe{};
    GameEventType battle = GameEventType::Null;
    Direction faces = Direction::Right;
};

const Foe& FoeOf(MapFixedEventType type)
{
    static const auto foes = ReadTable<Foe>(
        "fixed_foes", {{Key("foe"), &Foe::foe}, {"battle", &Foe::battle}, {"faces", &Foe::faces}});
    static const Foe nobody;
    const auto foe = std::ranges::find(foes, type, &Foe::foe);
    return foe == foes.end() ? nobody : *foe;
}

const ReadAtStart atStart([] { FoeOf({}); });

Reply<bool> TellOfVortex(MapFixedEventType vortex)
{
    if (vortex == MapFixedEventType::旋涡)
        return Say(Leader(), "漩涡无法通行……");
    if (Get(VariableIndex::广野原主线) != 0)
        return Say(CharacterIndex::zud, "魔渊应该就在前方，只是此漩涡无法通行，得想办法才行！");
    return Say(CharacterIndex::薛万财, "弈少侠，此处暂时无法通行，为免节外生枝，我们还是尽快前往九黎城吧。");
}

} // namespace

int MapFixedEvent::PosValue() const
{
    const int* value = stage::Find(mapEventDatas, CommonTools::GetKeyWithPos(pos));
    return value ? *value : 0;
}

void MapFixedEvent::SetPosValue(int newValue) const
{
    mapEventDatas[CommonTools::GetKeyWithPos(pos)] = newValue;
}

bool MapFixedEvent::IsChest() const
{
    return eventType < MapFixedEventType::宝箱_结尾;
}

bool MapFixedEvent::IsFoe() const
{
    return !IsChest() && eventType < MapFixedEventType::敌人_结尾;
}

void MapFixedEvent::OnMapStarted()
{
    if (IsFoe() && PosValue() == dealtWith)
        EventSprite::Vanish(spriteObj, [this] { SetPosValue(dead); });
}

EventLook MapFixedEvent::Look() const
{
    if (PosValue() >= (IsFoe() ? dead : dealtWith))
        return {};
    if (IsChest())
        return {.picture = EventLook::PictureOf("宝箱"), .manner = EventLook::Manner::Glints};
    if (!IsFoe())
        return {.picture = EventLook::PictureOf(NameOf(eventType)), .manner = EventLook::Manner::Whirls};
    const Foe& foe = FoeOf(eventType);
    EventLook look = EventLook::Of(EnemyGroup::GetEnemyGroup(foe.battle, subType));
    look.face = foe.faces;
    return look;
}

Script MapFixedEvent::Play()
{
    return IsChest() ? OpenChest() : IsFoe() ? FightFoe() : FaceVortex();
}

Script MapFixedEvent::OpenChest()
{
    const GameRewards rewards = EventRewards::MakeChestRewards(eventType);
    co_await EventSprite::Open(spriteObj);
    co_await Receive(rewards);
    GameParty::StatisticsData().fixEventCount++;
    SetPosValue(dealtWith);
    EventSprite::Vanish(spriteObj);
}

Script MapFixedEvent::FightFoe()
{
    if (!co_await Fight({FoeOf(eventType).battle, subType}, BattleMap::Underfoot(battleSceneIndex)))
    {
        Withdraw();
        co_return;
    }
    GameParty::StatisticsData().fixEventCount++;
    SetPosValue(dealtWith);
}

Script MapFixedEvent::FaceVortex()
{
    if (GameParty::GetCountOfItem(ItemIndex::定海珠) < 1)
    {
        co_await TellOfVortex(eventType);
        co_return;
    }
    SetPosValue(dealtWith); // before the text, or the vortex would still show behind it
    if (eventType == MapFixedEventType::魔渊旋涡)
    {
        Stand(HeroAndCompanion());
        co_await Narrate("使用了[定海珠]，水中漩涡已消失！");
    }
    EventSprite::Vanish(spriteObj);
}
