#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/MapFixedEventType.h"
#include "config/names/RandomEventMgrType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/registries/CityConfig.h"
#include "npc/Town.h"
#include "state/GamePartyData.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "world/Land.h"
#include "world/events/AreaEvents.h"
#include "world/events/EventRewards.h"
#include "world/events/FixedEvent.h"
#include "world/events/GameEventManager.h"
#include "world/events/Whereabouts.h"

#include <set>

namespace
{

using EventTables = Town;
using Kind = GameEvent::Kind;

bool CanBeSeen(const EventLook& look)
{
    return !look.figure.empty() || look.item != ItemIndex::Item_null || stage::Pictures::Exists(look.picture);
}

TEST_F(EventTables, WhateverAnAreaDrawsCanBeSeenAndIsWorthSomething)
{
    std::set<GameEventType> drawn;
    for (const RandomEventMgrType area : Members<RandomEventMgrType>())
        for (int i = 0; i < 1500; i++)
            drawn.insert(AreaEvents::Draw(area));
    EXPECT_GT(drawn.size(), 230u);
    for (const GameEventType type : drawn)
    {
        SCOPED_TRACE(NameOf(type));
        EXPECT_TRUE(CanBeSeen(GameEvent({}, type).Look()));
        const Kind kind = GameEvent::KindOf(type);
        EXPECT_TRUE(kind != Kind::Find || EventRewards::MakeFindRewards(type).IsNotEmpty());
        for (int i = 0; i < 200 && kind == Kind::Chest; i++)
            EXPECT_EQ(EventRewards::MakeChestRewards(type).items.size(), 1u);
    }
}

TEST_F(EventTables, AreasShareOutBattlesAndFinds)
{
    struct Case
    {
        RandomEventMgrType area;
        int mutants, foes; // out of a hundred
    };
    using enum RandomEventMgrType;
    for (const Case& each : {Case{Type_1_0, 0, 0}, Case{Type_1_1, 9, 56}, Case{Type_2_END, 0, 0},
                             Case{Type_5_3, 9, 51}, Case{Type_6_0, 95, 0}})
    {
        int mutants = 0, foes = 0;
        for (int i = 0; i < 10000; i++)
            if (const GameEventType type = AreaEvents::Draw(each.area); GameEvent::KindOf(type) == Kind::Foes)
                (NameOf(type).ends_with(possessedEnding) ? mutants : foes)++;
        EXPECT_NEAR(mutants, each.mutants * 100, 150) << NameOf(each.area);
        EXPECT_NEAR(foes, each.foes * 100, 150) << NameOf(each.area);
    }
    EXPECT_EQ(AreaEvents::Draw(Type_5_END), GameEventType::金钱_1);

    for (const auto [level, weight] : {std::pair{2, 180}, {3, 120}, {4, 140}, {5, 160}, {6, 180}})
    {
        GameParty::partyData->prestigeLevel = level;
        EXPECT_EQ(AreaEvents::GetAdjustWeight(100, 2), weight);
    }
}

TEST_F(EventTables, FindsAndChestsKeepToTheirAmounts)
{
    std::set<int> stones, herbs, gold;
    for (int i = 0; i < 1000; i++)
    {
        stones.insert(EventRewards::MakeFindRewards(GameEventType::强化石_2_2).items.at(0)->count);
        herbs.insert(EventRewards::MakeFindRewards(GameEventType::连翘).items.at(0)->count);
        gold.insert(EventRewards::MakeChestRewards(GameEventType::宝箱_3_2).gold);
    }
    EXPECT_EQ(stones, (std::set{4, 5, 8}));
    EXPECT_EQ(herbs, (std::set{3, 4, 5}));
    std::set purses{0};
    for (int purse = 40; purse <= 130; purse += 6)
        purses.insert(purse);
    EXPECT_EQ(gold, purses);
}

TEST_F(EventTables, EveryFixedThingCanBeSeenAndEveryChestHoldsSomething)
{
    for (const Land::Fixed& fixed : Land::Get().fixedEvents)
    {
        SCOPED_TRACE(NameOf(fixed.index));
        EXPECT_TRUE(CanBeSeen(GameEventManager::GetFixedEvent(fixed.pos)->Look()));
        if (fixed.index < MapFixedEventType::宝箱_结尾)
            EXPECT_FALSE(EventRewards::MakeChestRewards(fixed.index).items.empty());
    }
}

TEST_F(EventTables, BattleMapsSuitTheGround)
{
    const auto folder = [](GameEventType type, SecretPlaceIndex near)
    {
        return GameEvent::GetBattleSceneFolder(type, *Land::Get().PosOf(near));
    };
    EXPECT_EQ(folder(GameEventType::野猪, SecretPlaceIndex::关外_野猪洞), "小场景");
    EXPECT_EQ(folder(GameEventType::鼠妖, SecretPlaceIndex::关外_野猪洞), "通用");
    EXPECT_EQ(folder(GameEventType::野猪, SecretPlaceIndex::关外_蝎子洞), "沙漠");
    EXPECT_EQ(folder(GameEventType::雪猿, SecretPlaceIndex::中原_雪山洞窟), "雪地");
    EXPECT_EQ(folder(GameEventType::土龟, SecretPlaceIndex::北荒_土龟洞), "荒地");
}

TEST_F(EventTables, TellWhereToLookForAThing)
{
    for (const auto& [item, place] : {std::pair(ItemIndex::贡品, CityIndex::长安城),
                                      {ItemIndex::鼠胆, CityIndex::张河村},
                                      {ItemIndex::蝎毒, CityIndex::黄土村},
                                      {ItemIndex::雪猿皮毛, CityIndex::霁月谷},
                                      {ItemIndex::香樟木, CityIndex::Null},
                                      {ItemIndex::海渊镇魔石, CityIndex::Null}})
        EXPECT_EQ(Whereabouts::Around(item), place) << NameOf(item);
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::香樟木), "落霞山庄外的熊窟");
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::五灵脂), "张河村外、老鼠窝");
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::海渊镇魔石), "");

    // Most wheat grows round 抚远镇, but enough grows round 永安城, too.
    GameParty::Pos() = *CityConfig::GetCityPos(CityIndex::永安城);
    GameParty::ExploredCity() = {CityIndex::永安城};
    EXPECT_EQ(Whereabouts::Around(ItemIndex::小麦), CityIndex::永安城);
    EXPECT_EQ(Whereabouts::Around(ItemIndex::魔血), CityIndex::渝州城);
    GameParty::ExploredCity().push_back(CityIndex::九黎城);
    EXPECT_EQ(Whereabouts::Around(ItemIndex::魔血), CityIndex::九黎城) << "nobody has been in 渝州城";
    GameParty::ExploredCity().push_back(CityIndex::临安城);
    EXPECT_EQ(Whereabouts::Tell(ItemIndex::海星), "临安城外的海湾漩涡、海底漩涡") << "out at sea";
}

} // namespace
