#include "npc/Town.h"

#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/CharacterData.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

#include <algorithm>

using enum CharacterIndex;

namespace
{

void GoTo(CityIndex city)
{
    GameParty::CityIndex() = city;
}

TEST_F(Town, EverybodyCanBeMet)
{
    for (const auto& [index, data] : CharacterData::All())
    {
        const GameCharacter& character = Person(index);
        Tell(character.behavior().ShowInteractiveView(), {"查看"});
        EXPECT_EQ(driver.Text("姓名"), character.Name());
        EXPECT_EQ(driver.Text("介绍"), data.Introduction());
        driver.Press(27);
        EXPECT_FALSE(driver.Shows("NPC信息视图"));
    }
}

// If a thing that the story needs can only be had by "索要", the person's talk has to say so.
TEST_F(Town, WhoeverHasWhatIsSoughtSaysHowToComeByIt)
{
    struct
    {
        CharacterIndex who;
        VariableIndex variable;
        int value, favor;
        const char* hint;
    } const seekers[] = {{李村长, VariableIndex::骷髅兵支线, 1, 0, "开口索要"},
                         {薛万财, VariableIndex::寻找轩辕剑, 1, 0, "开口索要"},
                         {蒲映蓉, VariableIndex::女娲石, 1, 99, "坐熟了"},
                         {蒲映蓉, VariableIndex::女娲石, 1, 100, "开口要便是"}};
    for (const auto& [who, variable, value, favor, hint] : seekers)
    {
        GameData::SetVariable(variable, value);
        Person(who).favorability = favor;
        Tell(Person(who).behavior().TalkWith());
        EXPECT_NE(player.lines.back().find(hint), std::string::npos) << player.lines.back();
    }
    GameParty::AcceptTasks() = {MakeTask(GameTaskIndex::李小虎的木剑)};
    Tell(Person(夏鹏云).behavior().TalkWith());
    EXPECT_TRUE(player.lines.back().starts_with("木剑？"));
    Person(范良).dataValue1 = 1;
    Tell(Person(范良).behavior().TalkWith());
    EXPECT_NE(player.lines.back().find("处熟了"), std::string::npos);
}

TEST_F(Town, ATalkComesToTheSameReadOrSkipped)
{
    void (*const situations[])() = {
        [] {},
        [] { GameParty::AcceptTasks() = {MakeTask(GameTaskIndex::找萧凌云谈话)}; },
        [] { GameParty::AcceptTasks() = {MakeTask(GameTaskIndex::带顾梦瑶见萧凌云)}; },
        [] { GoTo(CityIndex::长安城); },
        []
        {
            GoTo(CityIndex::齐州城);
            GameData::SetVariable(VariableIndex::唐果离队, 1);
        },
        []
        {
            GameParty::AcceptTasks() = {MakeTask(GameTaskIndex::取玄武甲片)};
            GameData::SetVariable(VariableIndex::取玄武甲片, 3);
        },
    };
    for (int index = 1; index < 20; index++)
        for (const auto& situation : situations)
        {
            const auto who = CharacterIndex{index};
            std::string ends[2];
            for (const bool skips : {false, true})
            {
                Morning();
                situation();
                player.skips = skips;
                Tell(Person(who).behavior().TalkWith());
                const bool silent = who == 顾梦瑶 || who == 封玲露 || who == 紫夜;
                EXPECT_EQ(player.lines.empty(), silent) << NameOf(who);
                ends[skips] = State();
            }
            EXPECT_EQ(ends[0], ends[1]) << NameOf(who) << " in situation " << &situation - situations;
        }
}

TEST_F(Town, TheFirstTalkPleases)
{
    GameCharacter& assassin = Person(凛月);
    Tell(assassin.behavior().TalkWith());
    const int favor = assassin.favorability;
    EXPECT_TRUE(favor >= 8 && favor <= 12) << favor;
    Tell(assassin.behavior().TalkWith());
    EXPECT_EQ(assassin.favorability, favor);
}

TEST_F(Town, TheBrothersSeeTheHeroOffOnce)
{
    for (const CharacterIndex brother : {张怀远, 李朔方})
        for (const bool returned : {false, true})
        {
            Morning();
            GameData::SetVariable(VariableIndex::海上寻仙, returned);
            const int favor = Person(brother).favorability;
            for (int talks = 0; talks < 2; talks++)
            {
                Tell(Person(brother).behavior().TalkWith());
                EXPECT_FALSE(player.lines.empty());
                EXPECT_EQ(Person(brother).favorability, favor + (returned ? 0 : 12)) << NameOf(brother);
            }
        }
}

TEST_F(Town, TheEldestBrotherSendsThePartyOff)
{
    const int herbs[] = {3, 3, 5, 7, 7};
    for (int level = 0; level < 5; level++)
    {
        Morning();
        GameParty::partyData->level = level;
        GameParty::AcceptTask(MakeTask(GameTaskIndex::找萧凌云谈话));
        Tell(Person(萧凌云).behavior().TalkWith());
        EXPECT_TRUE(GameParty::AcceptTasks().empty());
        EXPECT_EQ(GameData::GetVariable(VariableIndex::灵汐派下山), 1);
        EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::止血草), herbs[level]);
        EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::传送符), 3);
        EXPECT_EQ(GameParty::StartPoint(), 3);
    }
}

TEST_F(Town, CompanionsJoinOnTheirOwnTerms)
{
    using Members = std::vector<CharacterIndex>;
    const struct
    {
        const char* when;
        CharacterIndex asked;
        int favor;
        std::function<void()> situation;
        Members joined;
        std::vector<std::string> answers = {};
    } cases[] = {
        {"a friend", 杨成, 100, {}, {杨成}},
        {"not yet a friend", 杨成, 99, {}, {}},
        {"owes the party", 杨成, 0, [] { GameData::SetVariable(VariableIndex::牛半山打劫, 1); }, {杨成}},
        {"has the sect to look after", 萧凌云, 999, {}, {}},
        {"is free", 萧凌云, 100, [] { GameData::SetVariable(VariableIndex::海上寻仙, 1); }, {萧凌云}},
        {"no sapphire", 凛月, 0, {}, {}},
        {"a sapphire", 凛月, 0, [] { GameParty::GainItem(ItemIndex::蓝宝石, 1); }, {凛月}, {"送上蓝宝石"}},
        {"too dear", 凛月, 0, [] { GameParty::GainItem(ItemIndex::蓝宝石, 1); }, {}, {"再考虑考虑"}},
        {"scales first", 付轻歌, 999, [] { GameData::SetVariable(VariableIndex::取玄武甲片, 3); }, {}},
        {"scales brought",
         付轻歌,
         999,
         [] { GameData::SetVariable(VariableIndex::取玄武甲片, 4); },
         {付轻歌}},
        {"granny forbids", 苏七七, 600, {}, {}},
        {"granny allows", 苏七七, 600, [] { Person(狐姥姥).favorability = 100; }, {苏七七}},
        {"alone at home", 唐果, 100, {}, {唐果}},
        {"only with him", 唐果, 100, [] { GoTo(CityIndex::齐州城); }, {}},
        {"both",
         唐果,
         100,
         []
         {
             GoTo(CityIndex::齐州城);
             Person(唐彬).favorability = 100;
         },
         {唐果, 唐彬}},
        {"both, whatever he thinks",
         唐果,
         0,
         []
         {
             GoTo(CityIndex::齐州城);
             GameData::SetVariable(VariableIndex::唐果离队, 1);
         },
         {唐果, 唐彬}},
        {"he must like it",
         唐彬,
         99,
         []
         {
             GoTo(CityIndex::齐州城);
             GameData::SetVariable(VariableIndex::唐果离队, 1);
         },
         {}},
        {"both, he first",
         唐彬,
         100,
         []
         {
             GoTo(CityIndex::齐州城);
             GameData::SetVariable(VariableIndex::唐果离队, 1);
         },
         {唐彬, 唐果}},
    };
    for (const auto& [when, asked, favor, situation, joined, answers] : cases)
    {
        Morning();
        ::Run(situation);
        Person(asked).favorability = favor;
        const bool lacksFavor = Person(asked).behavior().LacksFavor();
        Tell(Person(asked).behavior().Recruit(), answers);
        if (asked != 凛月) // who names a price instead
            EXPECT_EQ(lacksFavor, std::ranges::any_of(player.lines, [](const std::string& line)
                                                      { return line.find("好感度不够") != line.npos; }))
                << NameOf(asked) << ": " << when;
        Members members;
        for (const GameCharacter* member : GameParty::GameCharacters())
            members.push_back(member->index);
        members.erase(members.begin()); // the hero
        EXPECT_EQ(members, joined) << NameOf(asked) << ": " << when;
        EXPECT_FALSE(player.lines.empty());
    }
}

TEST_F(Town, ASapphireIsAPresentOrAPrice)
{
    for (const bool price : {true, false})
    {
        Morning();
        GameParty::GainItem(ItemIndex::蓝宝石, 1);
        Tell(Person(凛月).behavior().GiveGift(), {price ? "想让你助我一臂之力" : "就是想送东西给你"});
        EXPECT_EQ(GameParty::IsCharacterInTeam(凛月), price);
        EXPECT_EQ(Person(凛月).GetCanGiftCount(), price ? 3 : 2);
        EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::蓝宝石), 0);
        EXPECT_GT(Person(凛月).favorability, 0);
    }
}

TEST_F(Town, TheLadyInNeedIsMetOnce)
{
    GoTo(CityIndex::洛阳城);
    GameData::SetVariable(VariableIndex::前往霁月谷, 1);
    player.wins = false;
    Tell(Person(夏菡柳).behavior().ShowInteractiveView());
    EXPECT_EQ(GameData::GetVariable(VariableIndex::夏菡柳事件), 0);
    player.wins = true;
    Tell(Person(夏菡柳).behavior().ShowInteractiveView());
    EXPECT_EQ(GameData::GetVariable(VariableIndex::夏菡柳事件), 1);
    EXPECT_EQ(GameParty::Prestige(), 150);
    EXPECT_EQ(GameParty::StartPoint(), 2);
}

} // namespace
