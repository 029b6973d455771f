#include "Driver.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/SuitType.h"
#include "config/registries/ActorConfig.h"
#include "config/registries/ItemConfig.h"
#include "state/PartyBag.h"

#include <gtest/gtest.h>

using enum AttributeType;

namespace
{

TEST(Actors, AllAreComplete)
{
    const auto& actors = ActorConfig::GetInstance().actorDataDic;
    EXPECT_GE(actors.size(), 22u);
    for (const auto& [index, data] : actors)
    {
        EXPECT_EQ(data.skillIndexes.size(), 4u) << data.battlerName;
        EXPECT_EQ(data.fetterList.size(), index < CharacterIndex::呼延昭 ? 2u : 1u) << data.battlerName;
        EXPECT_FALSE(data.breachAttributes.empty()) << data.battlerName;
        GameActor actor(data);
        actor.Init();
        EXPECT_EQ(actor.equipmentSlots.GetEquipmmentList().size(), 1u) << data.battlerName;
        EXPECT_TRUE(actor.CanEquipItem(*actor.equipmentSlots.GetEquipment(EquipmentType::武器), false));
    }
}

TEST(Actors, GrowByLevel)
{
    GameActor hero(CharacterIndex::zud);
    EXPECT_EQ(hero.GetHpBase(), 152);
    hero.level = 10;
    EXPECT_EQ(hero.GetHpBase(), 236);
    EXPECT_EQ(hero.GetAtkBase(), 18 + 23);

    GameActor lancer(CharacterIndex::杨成);
    lancer.breachCount = 3;
    EXPECT_EQ(lancer.GetAtkExtra(), 30);
    EXPECT_FLOAT_EQ(lancer.GetAtkAddition(), 0.06f);
}

TEST(Actors, ExperienceRaisesLevelsUpToTheNextBreakthrough)
{
    const std::pair<int, int> curve[] = {{1, 130},     {9, 530},     {10, 800},     {30, 4000},
                                         {109, 61600}, {110, 75000}, {120, 100000}, {500, 100000}};
    for (const auto& [level, exp] : curve)
        EXPECT_EQ(ActorData::GetLevelUpExp(level), exp) << level;

    GameActor hero(CharacterIndex::zud);
    EXPECT_EQ(hero.GetMaxAvailableExp(), 2970);
    hero.GainExp(129);
    EXPECT_EQ(hero.level, 1);
    EXPECT_EQ(hero.GetHp(), 0); // no level, no recovery
    EXPECT_EQ(hero.GetLevelUpValue(0), 0);
    EXPECT_EQ(hero.GetLevelUpValue(1), 1);
    hero.GainExp(1);
    EXPECT_EQ(hero.level, 2);
    EXPECT_EQ(hero.exp, 0);
    EXPECT_EQ(hero.GetHp(), hero.GetMaxHp());

    hero.GainExp(1);
    hero.GainExp(std::numeric_limits<int>::max());
    EXPECT_EQ(hero.level, 10);
    EXPECT_EQ(hero.exp, 0);
    hero.GainExp(500);
    EXPECT_EQ(hero.exp, 0);
    hero.breachCount = 1;
    hero.GainExp(800 + 7);
    EXPECT_EQ(hero.level, 11);
    EXPECT_EQ(hero.exp, 7);
}

TEST(Actors, ABreakthroughTakesOneStoneAndTheNextThree)
{
    const std::pair<ItemIndex, int> stones[] = {{ItemIndex::突破石_1, 1},
                                                {ItemIndex::突破石_1, 3},
                                                {ItemIndex::突破石_2, 1},
                                                {ItemIndex::突破石_2, 3}};
    GameActor hero(CharacterIndex::zud);
    for (const auto& [kind, count] : stones)
    {
        const GameItemPtr stone = hero.GetBreachMaterials().at(0);
        EXPECT_EQ(std::pair(stone->itemIndex, stone->count), std::pair(kind, count)) << hero.breachCount;
        hero.breachCount++;
    }
}

TEST(Actors, SetsWakeWithTheirPieces)
{
    using enum ItemIndex;
    const std::pair<ItemIndex, std::size_t> cases[] = {
        {狼魂护手, 0}, {狼魂战甲, 1}, {狼魂护腿, 2}, {狼魂战靴, 2}, {狼魂吊坠, 3}};
    GameActor hero(CharacterIndex::zud);
    for (const auto& [piece, tiers] : cases)
    {
        hero.equipmentSlots.addEquipment(MakeItem(piece));
        EXPECT_EQ(hero.equipmentSlots.GetSuitAttrList().size(), tiers) << NameOf(piece);
    }
    EXPECT_TRUE(SuitManager::GetSuitData(SuitType::万世荣光套装).suitAttrList.empty());
    EXPECT_EQ(SuitManager::GetSuitData(SuitType::恍惚之境套装).name, "恍惚之境-套装");
}

TEST(Actors, AreAsStrongAsWhatTheyCarryMakesThem)
{
    using enum ItemIndex;
    GameActor hero(CharacterIndex::zud);
    hero.equipmentSlots.addEquipmentList({MakeItem(盛势长剑), MakeItem(先锋战甲), MakeItem(先锋腿甲)});
    EXPECT_TRUE(hero.GetSkill(SkillIndex::盛势武器));
    EXPECT_TRUE(hero.GetSkill(SkillIndex::先锋套一));
    float pieces = 0;
    hero.equipmentSlots.Each([&](const GameItem& piece) { pieces += piece.GetExtraAttr(HpAddition); });
    EXPECT_FLOAT_EQ(hero.GetExtraAttr(HpAddition), pieces + 0.08f) << "the set";

    const float speed = hero.GetExtraAttr(AtkSpd);
    hero.SoulStoneSlotList()[0] = {true, MakeItem(迅风魂石_1_1)};
    hero.SoulStoneSlotList()[0].soulStone->randomAttrList.clear(); // leaves only the resonance
    EXPECT_FLOAT_EQ(hero.GetExtraAttr(AtkSpd), speed + 0.02f) << "resonance";
}

class Wearing : public testing::Test
{
protected:
    void SetUp() override { GameParty::ItemList().clear(); }
    void TearDown() override { SetUp(); }

    stage::Driver driver;
    GameActor hero{CharacterIndex::zud};
};

TEST_F(Wearing, PiecesGoBetweenBagAndBody)
{
    const GameItemPtr first = MakeItem(ItemIndex::铁剑), second = MakeItem(ItemIndex::精铁剑);
    EXPECT_FALSE(hero.EquipmentAdd(first)); // not in the bag
    GameParty::GainItemList({first, second});
    EXPECT_TRUE(hero.EquipmentAdd(first));
    EXPECT_TRUE(hero.EquipmentAdd(second));
    EXPECT_EQ(GameParty::ItemList(), GameItemList{first});
    EXPECT_FALSE(hero.EquipmentRemove(*first));
    EXPECT_TRUE(hero.EquipmentRemove(*second));
    EXPECT_EQ(GameParty::ItemList().size(), 2u);
}

TEST_F(Wearing, APieceMayBeNamedByItsPlaceInTheBag)
{
    GameParty::GainItemList({MakeItem(ItemIndex::铁剑), MakeItem(ItemIndex::精铁剑)});
    const GameItemList bag = GameParty::ItemList();
    EXPECT_TRUE(hero.EquipmentAdd(GameParty::ItemList()[0]));
    EXPECT_EQ(hero.equipmentSlots.GetEquipmmentList(), GameItemList{bag[0]});
    EXPECT_EQ(GameParty::ItemList(), GameItemList{bag[1]});
}

TEST_F(Wearing, NotEverybodyCanWearEverything)
{
    const auto toast = [&]
    {
        return driver.Text("ToastCanvas");
    };
    EXPECT_FALSE(hero.CanEquipItem(*MakeItem(ItemIndex::木杖), true));
    EXPECT_EQ(toast(), "该武器当前角色不可用！");
    EXPECT_FALSE(hero.CanEquipItem(*MakeItem(ItemIndex::豪侠护手力), true));
    EXPECT_EQ(toast(), "神话装备无法直接装备，需要赋神到其他装备上！");
    const GameItemPtr bound = MakeItem(ItemIndex::铁剑);
    bound->claspMasterIndex = CharacterIndex::凛月;
    EXPECT_FALSE(hero.CanEquipItem(*bound, true));
    EXPECT_EQ(toast(), "该装备已认主，其他角色无法装备！");
    EXPECT_TRUE(hero.CanEquipItem(*bound, true, true));
}

TEST(SoulStones, ResonateByElement)
{
    using enum ItemIndex;
    const struct
    {
        std::vector<ItemIndex> stones;
        int level;
        std::vector<AttributeEntry> entries;
    } cases[] = {
        {{}, 0, {}},
        {{碧波魂石_1_1}, 2, {{RpInitial, 3}}},
        {{炙炎魂石_1_1, 炙炎魂石_1_1, 奔雷魂石_1_1, 奔雷魂石_1_1, 迅风魂石_1_1},
         0,
         {{AtkAddition, 0.05f}, {CriBase, 0.075f}, {AtkSpd, 0.04f}}},
        {{炙炎魂石_1_1, 炙炎魂石_1_1, 奔雷魂石_1_1, 奔雷魂石_1_1, 奔雷魂石_1_1},
         0,
         {{ThunderStrengthen, 20}, {AtkAddition, 0.1f}}},
        {{迅风魂石_1_1, 碧波魂石_1_1, 碧波魂石_1_1, 碧波魂石_1_1, 碧波魂石_1_1},
         0,
         {{RpInitial, 10}, {RpRecover, 5}, {AtkSpd, 0.05f}}},
        {{迅风魂石_1_1, 炙炎魂石_1_1, 奔雷魂石_1_1, 寒霜魂石_1_1, 碧波魂石_1_1}, 5, {{PhyDmgAddition, 0.8f}}},
    };
    for (const auto& c : cases)
    {
        GameActor hero(CharacterIndex::zud);
        hero.resonateLevel = c.level;
        for (std::size_t i = 0; i < c.stones.size(); i++)
            hero.SoulStoneSlotList()[i] = {true, MakeItem(c.stones[i])};
        EXPECT_EQ(hero.GetResonateEntryList(), c.entries);
    }
}

TEST(SoulStones, LendTheirAffixesFromOpenSockets)
{
    GameActor hero(CharacterIndex::zud);
    for (SoulStoneSlot& socket : hero.SoulStoneSlotList())
    {
        socket.soulStone = MakeItem(ItemIndex::迅风魂石_1_1);
        socket.soulStone->randomAttrList = {{DmgReduce, 0.5f}, {MpBase, 7}};
    }
    EXPECT_EQ(hero.GetMpBase(), 250 + 7);
    hero.SoulStoneSlotList()[3].isOpen = true;
    EXPECT_EQ(hero.GetMpBase(), 250 + 14);
    EXPECT_EQ(hero.GetSoulStoneEntryList(), (std::vector<AttributeEntry>{{DmgReduce, 0.75f}, {MpBase, 14}}));
    EXPECT_EQ(hero.GetUnlockSoulStoneSlotItems().front()->count, 50);
}

} // namespace
