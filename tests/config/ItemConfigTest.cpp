#include "config/registries/ItemConfig.h"
#include "Errors.h"
#include "Random.h"
#include "config/names/BattlerRole.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/RandomAttrType.h"
#include "config/names/Sex.h"
#include "config/names/SkillIndex.h"
#include "config/names/SuitType.h"
#include "config/names/VariableIndex.h"
#include "content/ItemRules.h"
#include "state/GameData.h"

#include <gtest/gtest.h>

#include <algorithm>

static const ItemData& Item(std::string_view name)
{
    return *ItemConfig::GetItemData(Parse<ItemIndex>(name).value());
}

TEST(ItemConfig, DefinesEveryKindWithoutAComplaint)
{
    const Errors errors;
    ItemConfig::SetInstance(nullptr);
    for (const ItemIndex index : Members<ItemIndex>())
    {
        const ItemData* item = ItemConfig::GetItemData(index);
        ASSERT_NE(item, nullptr) << NameOf(index);
        if (index == ItemIndex::Item_null)
            continue;
        EXPECT_NE(item->type, ItemType::Null) << NameOf(index);
        EXPECT_EQ(item->Name().find('_'), std::string::npos) << NameOf(index);
        const bool speaksForItself = item->type == ItemType::装备 || item->type == ItemType::魂石;
        EXPECT_TRUE(speaksForItself || !item->description.empty()) << NameOf(index);
        const bool plain =
            item->baseAttr.empty() && item->mythData.IsEmpty() && item->mythRandomAttrList.empty();
        EXPECT_FALSE(item->type == ItemType::装备 && plain && !item->isPeculiar) << NameOf(index);
    }
    for (const ItemPool pool : Members<ItemPool>())
        EXPECT_FALSE(PoolItems(pool).empty()) << NameOf(pool);
    EXPECT_EQ(errors.said, std::vector<std::string>());
}

TEST(ItemConfig, NumberLevelAndGradeFixTheRest)
{
    const struct
    {
        const char* name;
        const char* type;
        int level, grade, price, sales, prestige;
        const char* byChance;
    } rows[] = {
        {"凝血丹", "药品", 1, 2, 150, 37, 75, ""},
        {"金麟盏", "器具", 2, 4, 800, 400, 400, ""},
        {"认主石_2", "材料", 2, 4, 500, 100, 250, ""},
        {"魂石碎片", "材料", 1, 1, 30, 10, 10, ""},
        {"碎骨", "材料", 3, 1, 14, 6, 7, ""},
        {"熊掌", "材料", 3, 2, 28, 11, 14, ""},
        {"盘古精铁", "材料", 1, 5, 2000, 500, 1000, ""},
        {"寒霜魂石_4_4", "魂石", 4, 4, 2000, 160, 1000, "魂石基础_4_4 魂石随机_4 魂石随机_4 魂石随机_4"},
        {"铁剑", "刀剑", 1, 1, 80, 10, 40, "一阶普通"},
        {"赤炎火甲", "上衣", 1, 4, 1000, 50, 500, "一阶普通 一阶普通 一阶普通 一阶普通"},
        {"武者护手", "副手", 2, 3, 800, 50, 400, "二阶普通 二阶普通 二阶普通"},
        {"青石盾", "副手", 2, 3, 1000, 50, 500, "二阶普通 二阶普通 二阶普通"},
        {"佛骨戒", "饰品", 2, 4, 3000, 100, 1500, "二阶普通 二阶普通 二阶普通 二阶稀有"},
        {"药王兜甲", "上衣", 3, 5, 5000, 120, 2500, "三阶普通 三阶普通 三阶普通 三阶普通 三阶稀有"},
        {"百锻战斧", "斧头", 4, 4, 6600, 160, 3300, "四阶普通 四阶普通 四阶普通 四阶普通"},
        {"飞雁惊鸿靴", "鞋子", 5, 5, 20000, 250, 10000, "五阶普通 五阶普通 五阶普通 五阶普通 五阶稀有"},
        {"龙阳绝刃", "匕首", 6, 5, 50000, 250, 25000, ""},
        {"仙灵宝衣", "上衣", 6, 5, 40000, 250, 20000, ""},
    };
    for (const auto& row : rows)
    {
        const ItemData& item = Item(row.name);
        std::string byChance;
        for (const RandomAttrType pool : item.randomAttrTypeList)
            byChance += (byChance.empty() ? "" : " ") + std::string(NameOf(pool));
        EXPECT_EQ(item.GetTypeString(), row.type) << row.name;
        EXPECT_EQ(std::pair(item.level, item.grade), std::pair(row.level, row.grade)) << row.name;
        EXPECT_EQ(std::tuple(item.price, item.salesPrice, item.prestigePrice),
                  std::tuple(row.price, row.sales, row.prestige))
            << row.name;
        EXPECT_EQ(byChance, row.byChance) << row.name;
    }
}

// Rows may bring new soul stones, with numbers that are still free.
TEST(ItemConfig, SoulStonesBeyondTheBestAreLikeTheBest)
{
    for (const int number : {1120, 1999})
    {
        ItemData stone;
        stone.index = ItemIndex(number);
        ItemRules::Classify(stone);
        ItemRules::Appraise(stone);
        EXPECT_EQ(stone.grade, 4) << number;
        EXPECT_EQ(stone.price, number < 1130 ? 400 : 2500) << number;
    }
}

TEST(ItemConfig, TablesReachTheRecord)
{
    const ItemData& dart = Item("蝎毒镖");
    EXPECT_EQ(dart.baseAttr, (std::vector<AttributeEntry>{{AttributeType::AtkBase, 20}}));
    EXPECT_EQ(dart.skillIndexes, std::vector{SkillIndex::蝎毒镖_涂毒});
    EXPECT_EQ(dart.claspMasterData.skillList, std::vector{SkillIndex::蝎毒镖_增伤});
    EXPECT_EQ(Item("狼魂吊坠").suitType, SuitType::狼魂套);
    EXPECT_EQ(Item("九转还魂丹").skillIndexes, std::vector{SkillIndex::回血高级5});
    EXPECT_EQ(Item("月落星海").mythData.skillList, std::vector{SkillIndex::凛月三});
    EXPECT_EQ(Item("流云断刃长裤").mythData.skillList, std::vector{SkillIndex::流云断刃});
    EXPECT_EQ(Item("沉渊撼岳战靴").mythRandomAttrList, std::vector{RandomAttrType::沉渊断岳});
    EXPECT_TRUE(
        std::ranges::includes(ItemConfig::GetSuitParts(SuitType::狼魂套),
                              std::vector{ItemIndex::狼魂护手, ItemIndex::狼魂战甲, ItemIndex::狼魂护腿,
                                          ItemIndex::狼魂战靴, ItemIndex::狼魂吊坠}));
}

TEST(ItemConfig, TextsSayWhatAnItemIsWhoMayWearItAndWhereItComesFrom)
{
    EXPECT_EQ(Item("体力药3").Description(), "使用后可以恢复20体力。");
    EXPECT_TRUE(Item("五灵脂").Description().ends_with("\n获取途径：鼠妖、老鼠窝"));
    EXPECT_EQ(Item("蝎毒镖").Description(), "刺客、游侠、术士可以装备");
    EXPECT_EQ(Item("金刚杵").Description(), "术士、使用法杖角色可以装备");
    EXPECT_EQ(Item("轩辕剑伪").Description(), "弈长风可以装备");
    EXPECT_EQ(Item("乌金长剑").ColorName(), "<color=#20A0D6>乌金长剑</color>");

    GameData::SetVariable(VariableIndex::寻找轩辕剑, 0);
    EXPECT_EQ(Item("轩辕剑柄").Name(), "神秘的剑柄");
    GameData::SetVariable(VariableIndex::寻找轩辕剑, 1);
    EXPECT_EQ(Item("轩辕剑柄").Name(), "轩辕剑柄");
    GameData::SetInstance(nullptr);
}

TEST(ItemConfig, TheFirstConditionDecidesWhoMayWearAPiece)
{
    const WeaponType staff[] = {WeaponType::法杖}, sword[] = {WeaponType::刀剑};
    const Wearer monk{CharacterIndex::戒空, BattlerRole::铁卫, Sex::male, staff};
    const Wearer hero{CharacterIndex::zud, BattlerRole::侠客, Sex::male, sword};
    const Wearer mage{CharacterIndex::沈清雨, BattlerRole::术士, Sex::female, sword};
    const struct
    {
        const char* name;
        const Wearer& wearer;
        bool may;
    } cases[] = {
        {"金刚杵", monk, true},     {"金刚杵", mage, false},  {"圆盾", hero, true},
        {"圆盾", mage, false},      {"铁甲", mage, true},     {"五彩绣花鞋", hero, false},
        {"五彩绣花鞋", mage, true}, {"轩辕剑伪", hero, true}, {"轩辕剑伪", monk, false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Item(c.name).CheckEquipConditions(c.wearer), c.may) << c.name << NameOf(c.wearer.index);
}

TEST(ItemConfig, TheBagRunsFromSwordsToWhatTasksNeed)
{
    const char* bag[] = {"铁剑",   "铁枪",   "铁斧", "铁匕首", "木弓",         "木杖",   "圆盾",
                         "布衣",   "皮裤",   "布鞋", "铁指环", "迅风魂石_1_1", "传送符", "体力药1",
                         "气血丹", "止血草", "纸扇", "菊花",   "银锭",         "铁矿",   "瓷碗"};
    EXPECT_TRUE(std::ranges::is_sorted(bag, std::ranges::greater(),
                                       [](const char* name) { return Item(name).SortPriority(); }));
}

TEST(ItemConfig, DrawsStayWithinWhatThereIs)
{
    stage::Random::Seed(7);
    for (int i = 0; i < 200; i++)
    {
        // The first level has no stones of the fourth grade.
        const int stone = static_cast<int>(ItemConfig::GetRandomSoulStoneIndex(1, {0, 0, 1, 1}));
        EXPECT_TRUE(stone == 1100 || (stone >= 1110 && stone < 1115)) << stone;
        EXPECT_EQ(Item(NameOf(ItemConfig::GetMythMaterialIndex(1 + i % 6))).type, ItemType::材料);
    }
    EXPECT_EQ(ItemConfig::GetGiftIndexList(5, 2).front(), ItemIndex::三鲜面);
    EXPECT_EQ(ItemConfig::GetGiftIndexList(5, 2).size(), 9u);
    EXPECT_TRUE(ItemConfig::GetGiftIndexList(5, 3).empty());
    EXPECT_TRUE(ItemConfig::GetEquipmentIndexList(9, 9).empty());
    // Prizes of the story aren't among the pieces drawn by chance, so nobody finds a second one.
    const auto armour = ItemConfig::GetEquipmentListIndex(3, 5, {EquipmentType::上衣});
    EXPECT_EQ(std::ranges::count(armour, ItemIndex::药王兜甲), 0);
    const auto swords = ItemConfig::GetEquipmentListIndex(1, 1, {WeaponType::刀剑});
    EXPECT_EQ(std::ranges::count(swords, ItemIndex::精铁剑), 1);
    EXPECT_EQ(std::ranges::count(swords, ItemIndex::铁剑), 0);
    const auto firstLevel = ItemConfig::GetEquipmentIndexList(1);
    EXPECT_EQ(std::ranges::count(firstLevel, ItemIndex::雪狼剑), 1);
    EXPECT_EQ(std::ranges::count(firstLevel, ItemIndex::镔铁剑), 0);
}
