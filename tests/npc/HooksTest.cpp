#include "npc/Town.h"

#include "Random.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "npc/Talks.h"
#include "state/GameData.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "story/Deeds.h"

#include <set>

using enum CharacterIndex;

namespace
{

using Lines = std::vector<std::string>;

// Hooks that a test adds are gone after it.
class Hooked : public Town
{
protected:
    ~Hooked() override { Talks::Listed() = listed; }
    static Condition When(std::string_view text)
    {
        Condition condition;
        EXPECT_TRUE(ReadCell(text, condition)) << text;
        return condition;
    }
    Lines TalkWith(CharacterIndex who)
    {
        Tell(Person(who).behavior().TalkWith());
        return player.lines;
    }

    const Talks listed = Talks::Listed();
};

Script AskTheWay(CharacterIndex asked)
{
    co_await Story::Say(asked, GameCharacter::GetName(asked) + "不知道。");
}

ScriptOf<Consent> KeepIt()
{
    co_await Story::Say(李二, "这个不给。");
    co_return Consent::Done;
}

TEST_F(Hooked, EverybodyOfAPlaceIsAskedWhileTheQuestionIsOpen)
{
    Talks::Listed().questions.list.push_back({灵汐派_起始, 灵汐派_结尾, AskTheWay, When("海上寻仙=2")});
    GameData::SetVariable(VariableIndex::海上寻仙, 2);
    EXPECT_EQ(TalkWith(张怀远), Lines{"张怀远不知道。"});
    EXPECT_EQ(TalkWith(皇甫川), Lines{"皇甫川不知道。"});
    EXPECT_NE(TalkWith(戒空), Lines{"戒空不知道。"});
    GameData::SetVariable(VariableIndex::海上寻仙, 3);
    EXPECT_EQ(TalkWith(张怀远), Lines{"长风师兄，有空了就跟我过两招吧。"});
}

TEST_F(Hooked, ARequestForOneThingHasItsOwnAnswer)
{
    Talks::Listed().requests.list.push_back({李二, 李二, KeepIt, {}, ItemIndex::桂花糕});
    const struct
    {
        CharacterIndex who;
        ItemIndex item;
        bool given;
    } cases[] = {
        {李二, ItemIndex::桂花糕, false}, {李二, ItemIndex::包子, true}, {裴忠, ItemIndex::桂花糕, true}};
    for (const auto& [who, item, given] : cases)
    {
        Person(who).favorability = 600;
        Person(who).refeshCarryItems = {MakeItem(item)};
        Tell(Person(who).behavior().AskForItem());
        EXPECT_EQ(player.lines == Lines{"这个不给。"}, !given) << NameOf(who) << NameOf(item);
        EXPECT_EQ(GameParty::GetCountOfItem(item), given) << NameOf(who) << NameOf(item);
    }
}

TEST_F(Hooked, SmallTalkFollowsThePlaceAndWhatWasSaidBefore)
{
    const int favor = Person(唐彬).favorability;
    EXPECT_EQ(TalkWith(唐彬).size(), 1u);
    EXPECT_EQ(Person(唐彬).favorability, favor);
    GameParty::CityIndex() = CityIndex::齐州城;
    EXPECT_EQ(TalkWith(唐彬).size(), 3u);
    EXPECT_GT(Person(唐彬).favorability, favor);
    EXPECT_EQ(TalkWith(唐彬), Lines{"果儿姐向来一转眼就没影。她不惹事，我就谢天谢地了。"});
}

TEST_F(Hooked, WhatIsAddedComesAfterTheUsualWords)
{
    Story::Set(VariableIndex::狐姥姥的委托, 3);
    const Lines usual = TalkWith(纪玉辰);
    Story::Set(VariableIndex::狐姥姥的委托, 2);
    Lines advised = TalkWith(纪玉辰);
    ASSERT_GT(advised.size(), usual.size());
    advised.resize(usual.size());
    EXPECT_EQ(advised, usual);
}

TEST_F(Hooked, FavourComesAtOnceOrAfterTheLastLine)
{
    for (const bool atOnce : {false, true})
    {
        Morning();
        const SmallTalk talk{
            .who = 李二, .says = "客官里面请。 / hero: 好。", .favor = Amount{20, 20}, .atOnce = atOnce};
        talk.Tell().Start();
        EXPECT_EQ(Person(李二).favorability, atOnce ? 20 : 0);
        EXPECT_TRUE(player.Finish(driver));
        EXPECT_EQ(player.lines, (Lines{"客官里面请。", "好。"}));
        EXPECT_EQ(Person(李二).favorability, 20);
    }
}

TEST(Amount, IsDrawnFromEndToEnd)
{
    stage::Random::Seed(7);
    const std::pair<const char*, std::set<int>> cases[] = {
        {"12", {12}}, {"8-10", {8, 9, 10}}, {"80-90/5", {80, 85, 90}}};
    for (const auto& [cell, numbers] : cases)
    {
        Amount amount;
        ASSERT_TRUE(ReadCell(cell, amount)) << cell;
        std::set<int> drawn;
        for (int i = 0; i < 100; i++)
            drawn.insert(amount.Draw());
        EXPECT_EQ(drawn, numbers) << cell;
    }
    for (const char* wrong : {"12-8", "8-", "8-12/0", "八"})
    {
        Amount amount;
        EXPECT_FALSE(ReadCell(wrong, amount)) << wrong;
    }
}

} // namespace
