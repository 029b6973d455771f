#include "config/Table.h"
#include "Errors.h"
#include "OwnTables.h"
#include "Rows.h"
#include "config/Names.h"
#include "config/WeightedItem.h"
#include "config/names/EquipmentType.h"
#include "config/names/ItemIndex.h"

#include <gtest/gtest.h>

namespace
{

struct Ware
{
    ItemIndex index = ItemIndex::Item_null;
    int price = 10;
    float weight = 1;
    bool fragile = false;
    std::string text;
    std::vector<EquipmentType> slots;
};

// A table of the test's own, and what is logged about it.
class Tables : public testing::Test
{
protected:
    std::vector<Ware> Read(const std::string& content)
    {
        own.Write("wares", content);
        return ReadTable<Ware>("wares",
                               {{"name", &Ware::index},
                                {"price", &Ware::price},
                                {"weight", &Ware::weight},
                                {"fragile", &Ware::fragile},
                                {"text", &Ware::text},
                                {"slots", &Ware::slots}},
                               [](const Ware& ware)
                               { return ware.price < 0 ? "costs less than nothing" : ""; });
    }

    const OwnTables own;
    const Errors errors;
};

} // namespace

TEST_F(Tables, FillRowsByColumnName)
{
    const std::vector<Ware> wares = Read("\xEF\xBB\xBF# what the pedlar carries\r\n"
                                         "slots\tname\tprice\tfragile\ttext\tweight\r\n"
                                         "\r\n"
                                         "武器  副手\t龙纹剑\t250\tyes\t\"一行\\n两行\"\t2.5\r\n"
                                         "\t包子\r\n");
    ASSERT_EQ(wares.size(), 2u);
    EXPECT_EQ(wares[0].index, ItemIndex::龙纹剑);
    EXPECT_EQ(wares[0].slots, (std::vector{EquipmentType::武器, EquipmentType::副手}));
    EXPECT_EQ(wares[0].price, 250);
    EXPECT_EQ(wares[0].text, "一行\n两行");
    EXPECT_FLOAT_EQ(wares[0].weight, 2.5f);
    EXPECT_TRUE(wares[0].fragile);
    EXPECT_EQ(wares[1].index, ItemIndex::包子);
    EXPECT_EQ(wares[1].price, 10);
    EXPECT_TRUE(errors.said.empty());
}

TEST_F(Tables, NameNumbersThatATextTellsButLacks)
{
    own.Write("arts", "name\tV1\ttext\tV2\n"
                      "剑\t0\t造成[V1]点伤害。\t\n"
                      "刀\t\t造成[PV1]攻击的伤害。\t1\n"
                      "枪\t1\t造成[V1]次[PV2]攻击的伤害。\n");
    NameMissingNumbers("arts");
    const std::string problem = "the text tells this number, but the cell is empty";
    EXPECT_EQ(errors.said, (std::vector<std::string>{"tables/arts.tsv:3: V1: " + problem,
                                                     "tables/arts.tsv:4: V2: " + problem}));
}

TEST(TabbedText, IsCutForPuppetsAsForTables)
{
    const OwnTables own;
    own.Write("dyes", "\xEF\xBB\xBFname\tcolor\r\n# reds\r\n\t\r\n朱\t\"#b03a2a\"\r\n素\r\n");
    using Lines = std::vector<std::vector<std::string>>;
    EXPECT_EQ(stage::Rows("tables/dyes.tsv"), (Lines{{"name", "color"}, {"朱", "#b03a2a"}, {"素", ""}}));
}

TEST(WeightedItems, HaveAWeightAndARange)
{
    WeightedItem candidate;
    ASSERT_TRUE(ReadCell("包子x3-5*20", candidate));
    EXPECT_EQ(candidate.index, ItemIndex::包子);
    EXPECT_EQ(std::tuple(candidate.least, candidate.most, candidate.weight), std::tuple(3, 5, 20));
    for (const char* cell : {"包子", "包子*0", "包子x5-3*20", "包子x3-*20"})
        EXPECT_FALSE(ReadCell(cell, candidate)) << cell;
}

TEST_F(Tables, TellTheirRowsApartByTheirKeys)
{
    struct Rule
    {
        std::string places, when;
        int price = 0;
    };
    const auto pricesOf = [&](const Column<Rule>& places, const Column<Rule>& when)
    {
        own.Write("rules", "places\twhen\tprice\n"
                           "东 西\t\t1\n"
                           "东\t夜\t2\n"
                           "南 西\t\t3\n"
                           "南\t\t4\n"
                           "东\t夜\t2\n");
        std::vector<int> prices;
        for (const Rule& rule : ReadTable<Rule>("rules", {places, when, {"price", &Rule::price}}))
            prices.push_back(rule.price);
        return prices;
    };
    EXPECT_EQ(pricesOf({Key("places"), &Rule::places}, {Key("when"), &Rule::when}), (std::vector{1, 2, 4}));
    EXPECT_EQ(pricesOf({"places", &Rule::places}, {"when", &Rule::when}), (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(errors.said, (std::vector<std::string>{"tables/rules.tsv:4: there is a row already for 西 ",
                                                     "tables/rules.tsv:6: there is a row already for 东 夜",
                                                     "tables/rules.tsv:6: a copy of a row above"}));
}

TEST_F(Tables, RefuseWhatTheyCantReadAndGoOn)
{
    const std::vector<Ware> wares = Read("name\tprice\tcolour\n"
                                         "龙纹箭\t1\n"
                                         "包子\t1x\n"
                                         "包子\t99999999999\n"
                                         "包子\t-1\n"
                                         "包子\t2\t\t\n"
                                         "\t2\n"
                                         "包子\t3\n");
    ASSERT_EQ(wares.size(), 1u);
    EXPECT_EQ(wares[0].price, 3);
    EXPECT_EQ(errors.said, (std::vector<std::string>{"tables/wares.tsv:1: colour: no such column",
                                                     "tables/wares.tsv:2: name: can't read \"龙纹箭\"",
                                                     "tables/wares.tsv:3: price: can't read \"1x\"",
                                                     "tables/wares.tsv:4: price: can't read \"99999999999\"",
                                                     "tables/wares.tsv:5: costs less than nothing",
                                                     "tables/wares.tsv:6: more cells than columns",
                                                     "tables/wares.tsv:7: name: can't read \"\""}));
}
