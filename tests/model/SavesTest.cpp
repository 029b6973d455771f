#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "model/GameActor.h"
#include "state/saves/SaveFields.h"

#include <gtest/gtest.h>

namespace
{

struct Record
{
    std::map<ItemIndex, int> byName;
    std::map<ItemIndex, int> byNumber;
    std::map<GridPos, float> byPlace;
    std::vector<int> list{1, 2};
    std::unique_ptr<RandomAttrData> one;
    std::string text = "旧";
    bool flag = false;

    int Sum() const { return 3; }
    static constexpr auto SavedFields()
    {
        return Fields(Saved{"byName", &Record::byName}, SavedByNumber{"byNumber", &Record::byNumber},
                      Saved{"byPlace", &Record::byPlace}, Saved{"list", &Record::list},
                      Saved{"one", &Record::one}, Saved{"text", &Record::text}, Saved{"flag", &Record::flag},
                      Saved{"Sum", &Record::Sum}, Saved{"gone", nullptr});
    }
};

TEST(Saves, EveryKindOfFieldHasItsForm)
{
    Record record;
    record.byName = {{ItemIndex::铁剑, 1}, {ItemIndex{77777}, 2}};
    record.byNumber = {{ItemIndex::铁剑, 3}};
    record.byPlace = {{{3, -2}, 1}, {{4, 0}, 0.1f}};
    record.one = std::make_unique<RandomAttrData>(RandomAttrData{4, 500});
    record.text = "\"长风\"\n";
    const std::string text = SerializeObject(record);
    EXPECT_EQ(text,
              R"({"byName":{"铁剑":1,"77777":2},"byNumber":{"2000":3},)"
              R"("byPlace":{"{\"x\":3,\"y\":-2}":1.0,"{\"x\":4,\"y\":0}":0.1},"list":[1,2],)"
              R"("one":{"index":4,"value":500},"text":"\"长风\"\u000a","flag":false,"Sum":3,"gone":null})");

    const auto read = DeserializeObject<Record>(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(SerializeObject(*read), text);
}

TEST(Saves, WhatIsMissingKeepsItsValueAndWhatIsUnknownIsSkipped)
{
    const auto read = DeserializeObject<Record>(
        R"({"later":{"a":[1,{"b":2}]},"flag":true,"byName":{"铁剑":5,"无此物":6},"list":[9],"Sum":8})");
    ASSERT_TRUE(read);
    EXPECT_TRUE(read->flag);
    EXPECT_EQ(read->text, "旧");
    EXPECT_EQ(read->list, std::vector{9});
    EXPECT_EQ(read->byName, (std::map<ItemIndex, int>{{ItemIndex::铁剑, 5}}));
}

TEST(Saves, NamesAreMatchedWithoutRegardToCase)
{
    const auto read = DeserializeObject<GameActor>(R"({"LEVEL":4,"CurrentPos":{"X":3,"Y":-2}})");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->level, 4);
    EXPECT_EQ(read->currentPos, (GridPos{3, -2}));
}

TEST(Saves, BytesThatAreNoLettersDoNotSpoilTheFile)
{
    Record record;
    record.text = "风\xff云\uFFFD\xe9\xa3";
    const auto read = DeserializeObject<Record>(SerializeObject(record));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->text, "风\uFFFD云\uFFFD\uFFFD");
}

TEST(Saves, AStackHasNoRolls)
{
    const std::string text = SerializeObject(GameItem(ItemIndex::止血草, 3));
    EXPECT_NE(text.find(R"("count":3,"randomDatas":null,"mythRandomDatas":null,)"), text.npos) << text;
}

TEST(Saves, WhatDoesNotFitFailsAsAWhole)
{
    for (const char* text : {"", "{", R"({"flag":1})", R"({"list":[1,"2"]})", R"({"list":{}})",
                             R"({"list":[3000000000]})", R"({"flag":true)", R"([])", R"({"text":"cut)"})
        EXPECT_FALSE(DeserializeObject<Record>(text)) << text;
}

TEST(Saves, ItemsComeBackWithTheirHistory)
{
    GameItem sword(ItemIndex::龙纹剑);
    sword.extraValue = 12.5f;
    sword.mutantAtrribute = {7, 0};
    sword.strengthenLevel = 9;
    sword.claspMasterIndex = CharacterIndex::凛月;
    sword.mythItem = MakeItem(ItemIndex::风月花雨剑);
    sword.locked = true;
    const std::string text = SerializeObject(sword);
    const auto read = DeserializeObject<GameItem>(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(SerializeObject(*read), text);
    EXPECT_EQ(read->randomAttrList, sword.randomAttrList);
    EXPECT_EQ(read->itemData, sword.itemData);
    EXPECT_EQ(read->GetExtraAttr(AttributeType::AtkBase), sword.GetExtraAttr(AttributeType::AtkBase));

    const auto lost =
        DeserializeObject<GameItem>(R"({"itemIndex":77777,"count":3,"mutantAtrribute":{"index":99}})");
    ASSERT_TRUE(lost);
    EXPECT_EQ(lost->itemIndex, ItemIndex{77777}) << "its row may be mended";
    EXPECT_EQ(lost->GetExtraAttr(AttributeType::AtkBase), 0);
}

TEST(Saves, CompanionsComeBackAsTheyWere)
{
    GameActor hero(CharacterIndex::zud);
    hero.Init();
    hero.level = 37;
    hero.breachCount = 3;
    hero.exp = 55;
    hero.resonateLevel = 2;
    hero.currentPos = {3, 4};
    hero.pelletList = {MakeItem(ItemIndex::气血丹, 4)};
    hero.SoulStoneSlotList()[1] = {true, MakeItem(ItemIndex::炙炎魂石_2_1)};
    hero.GetSkillList()[1]->level = 5;
    hero.GetSkillList()[1]->exp = 10.25f;
    hero.AddState(StateIndex::中毒, 3, &hero, {{AttributeType::AtkExtra, -5}}, {0.5f});
    hero.SetHp(100);
    const std::string text = SerializeObject(hero);
    EXPECT_NE(text.find(R"("currentPos":{"x":3,"y":4,"magnitude":5.0})"), text.npos);
    EXPECT_NE(text.find(R"("caster":null,"halo":null)"), text.npos);

    const auto read = DeserializeObject<GameActor>(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(SerializeObject(*read), text);

    // What was read is copied into the live object, since others point to that.
    GameActor live(CharacterIndex::zud);
    const GameSkillPtr untrained = live.GetSkillList()[1];
    CopySaved(std::move(*read), live);
    EXPECT_EQ(SerializeObject(live), text);
    EXPECT_EQ(live.GetSkillList()[1]->level, 5);
    EXPECT_EQ(live.GetMaxHp(), hero.GetMaxHp());
    EXPECT_EQ(live.GetStateCount(StateIndex::中毒), 3);
}

TEST(Saves, NothingOfABattleClingsToWhoeverIsLoaded)
{
    GameActor live(CharacterIndex::zud);
    const auto read = DeserializeObject<GameActor>(SerializeObject(live));
    ASSERT_TRUE(read);
    const int attack = live.GetAtkExtra();
    live.AddHaloState(live.AddHalo(StateIndex::佛光, 2, TargetType::Friend, {{AttributeType::AtkExtra, 50}}));
    live.fetterSkills = {std::make_shared<GameSkill>(SkillIndex::戒空三)};
    live.moved = live.acted = true;
    live.roundStartPos = {3, 4};
    live.combatStatistics.treat = 9;
    live.ActionFinish();

    CopySaved(std::move(*read), live);
    EXPECT_EQ(live.GetAtkExtra(), attack);
    EXPECT_TRUE(live.haloList.empty());
    EXPECT_FALSE(live.GetSkill(SkillIndex::戒空三));
    EXPECT_FALSE(live.moved || live.acted);
    EXPECT_EQ(live.actionState, ActionState::Standby);
    EXPECT_EQ(live.roundStartPos, GridPos{});
    EXPECT_EQ(live.combatStatistics.treat, 0);
}

TEST(Saves, AStateThatIsNoMoreIsDropped)
{
    const auto read = DeserializeObject<GameActor>(
        R"({"stateList":[{"index":9999,"stateDatas":[]},{"index":0,"stateDatas":[{"count":2}]}],"index":3})");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->stateList.size(), 1u);
    EXPECT_EQ(read->actorData().index, CharacterIndex::凛月);
}

// Somebody may have edited the save by hand.
TEST(Saves, NumbersOutOfReachAreDrawnIn)
{
    const auto read = DeserializeObject<GameActor>(
        R"({"level":999,"breachCount":2000000000,"pelletList":[null,{"strengthenLevel":-1}],)"
        R"("skillInfoList":[null,{"index":1001,"level":0}]})");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->breachCount, GameActor::GetMaxBreach());
    EXPECT_EQ(read->level, read->GetMaxLevel());
    ASSERT_EQ(read->pelletList.size(), 1u);
    EXPECT_EQ(read->pelletList.front()->strengthenLevel, 0);
    ASSERT_TRUE(read->GetSkill(SkillIndex::五灵剑阵));
    EXPECT_EQ(read->GetSkill(SkillIndex::五灵剑阵)->level, 1);
}

} // namespace
