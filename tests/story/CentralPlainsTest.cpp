#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SpecialEventIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ActorConfig.h"
#include "dungeon/SecretPlaceData.h"
#include "model/GameActor.h"
#include "state/GamePartyData.h"
#include "state/PartyCheckpoints.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"
#include "story/Deeds.h"
#include "story/StoryRuns.h"

namespace
{

using CentralPlains = StoryRuns;
using Event = SpecialEventIndex;
using Place = CityIndex;
using Foes = GameEventType;

constexpr GridPos east{1, 0}, west{-1, 0}, south{0, -1};

const std::string two = "with(顾梦瑶) ", three = two + "with(封玲露) 沈清雨入队=1 ";

TEST_F(CentralPlains, TheValley)
{
    Play({
        {.name = "home to the valley",
         .given = two + "前往霁月谷=1 task(前往霁月谷)",
         .place = Place::霁月谷,
         .then = "前往霁月谷=2 拜访正武派=1 done(前往霁月谷) task(拜访正武派)"},
        {.name = "the compass",
         .given = three + "魔劫降临主线=1 task(回霁月谷取寻魔盘)",
         .place = Place::霁月谷,
         .then = "魔劫降临主线=2 has(寻魔盘)=1 done(回霁月谷取寻魔盘) task(请教加固封印之法)"},
        {.name = "a quiet valley",
         .given = "前往霁月谷=2 魔劫降临主线=2",
         .place = Place::霁月谷,
         .silent = true},
    });
}

TEST_F(CentralPlains, TheFirstVisitToTheLeadingSect)
{
    const std::string sent = two + "task(拜访正武派) 拜访正武派=1 time=700";
    // Told to wait in the last hour of the second day.
    const std::string waits = two + "task(拜访正武派) 拜访正武派=3 拜访正武派时间=1199 ";
    const std::string errand = "拜访正武派=4 剿灭逆天盟据点=1 done(拜访正武派) task(剿灭逆天盟据点)";
    Play({
        {.name = "the raid is repelled",
         .given = sent,
         .place = Place::洛阳城,
         .knocks = true,
         .fights = {Foes::逆天盟来袭},
         .then = "拜访正武派=3 拜访正武派时间=700 region=1",
         .prestige = 120,
         .stars = 1},
        {.name = "the raiders win",
         .given = sent,
         .place = Place::洛阳城,
         .knocks = true,
         .loses = {0},
         .fights = {Foes::逆天盟来袭},
         .then = "拜访正武派=1 in(洛阳城) region=0"},
        {.name = "a day too early",
         .given = waits + "time=1799 剿灭逆天盟据点=2",
         .place = Place::洛阳城,
         .knocks = true,
         .then = "拜访正武派=3",
         .silent = true},
        {.name = "the heir meets strangers",
         .given = waits + "time=1800",
         .place = Place::洛阳城,
         .knocks = true,
         .then = errand,
         .says = "拣要紧的说"},
        {.name = "the heir remembers",
         .given = waits + "time=1800 夏菡柳事件=1",
         .place = Place::洛阳城,
         .knocks = true,
         .then = errand,
         .says = "都是误会"},
        {.name = "the outpost is reported",
         .given = two + "拜访正武派=4 剿灭逆天盟据点=2 task(剿灭逆天盟据点)",
         .place = Place::洛阳城,
         .knocks = true,
         .then = "剿灭逆天盟据点=3 助岳野一臂之力=1 done(剿灭逆天盟据点) task(助岳野一臂之力)"},
    });
}

TEST_F(CentralPlains, TheHuntForTheLeague)
{
    const std::string sent = two + "助岳野一臂之力=1 task(助岳野一臂之力) ";
    const std::string freed = "助岳野一臂之力=4 剿灭逆天盟=1 done(助岳野一臂之力) task(剿灭逆天盟)";
    Play({
        {.name = "the village is freed",
         .given = sent + "夏菡柳事件=1",
         .place = Place::武义村,
         .fights = {Foes::武义村夏菡柳, Foes::武义村岳野},
         .then = freed,
         .prestige = 300,
         .stars = 2,
         .says = "洛阳街上"},
        {.name = "the archer wins",
         .given = sent,
         .place = Place::武义村,
         .loses = {0},
         .fights = {Foes::武义村夏菡柳},
         .then = "助岳野一臂之力=1",
         .endsAt = GridPos{}},
        {.name = "the heir wins, and waits for whoever grows stronger",
         .given = sent,
         .place = Place::武义村,
         .loses = {1},
         .fights = {Foes::武义村夏菡柳, Foes::武义村岳野},
         .then = "助岳野一臂之力=2",
         .endsAt = GridPos{}},
        {.name = "only he is fought again",
         .given = two + "助岳野一臂之力=2 task(助岳野一臂之力) ",
         .place = Place::武义村,
         .fights = {Foes::武义村岳野},
         .then = freed,
         .prestige = 300,
         .stars = 2},
        {.name = "a dead tree", .event = Event::逆天盟密道, .from = west, .endsAt = west, .silent = true},
        {.name = "the tunnel waits",
         .given = "剿灭逆天盟=1",
         .event = Event::逆天盟密道,
         .from = west,
         .answers = {"再等等"},
         .endsAt = west},
        {.name = "into the tunnel",
         .given = "剿灭逆天盟=1",
         .event = Event::逆天盟密道,
         .from = west,
         .answers = {"立即进入"},
         .after =
             []
         {
             ASSERT_TRUE(GameParty::InSecretPlace());
             EXPECT_EQ(GameParty::SecretPlaceData()->index, SecretPlaceIndex::中原_邪派密道);
         }},
        {.name = "the mirror is lent",
         .given = two + "拜访太玄门=1 task(拜访太玄门)",
         .place = Place::庐州城,
         .knocks = true,
         .then =
             "拜访太玄门=2 寻找藏匿的魔族=1 has(灵光镜)=1 done(拜访太玄门) task(寻找藏匿的魔族) region=0"},
        {.name = "not in the street", .given = "拜访太玄门=1", .place = Place::庐州城, .silent = true},
        {.name = "the hideout",
         .given = "寻找藏匿的魔族=2 task(寻找藏匿的魔族)",
         .event = Event::发现魔族据点,
         .then = "寻找藏匿的魔族=3",
         .endsAt = GridPos{}},
    });
}

TEST_F(CentralPlains, TheFathersSect)
{
    const std::string sentAway = "回双绝门=3 古魔降临=1 done(回双绝门) task(古魔降临) region=0";
    const std::string back = three + "曦月师太的信=2 ";
    Play({
        {.name = "the elder sister",
         .given = two,
         .place = Place::即墨城,
         .then = "沈清雨入队=1 with(沈清雨)"},
        {.name = "the letter and the wager",
         .given = two + "曦月师太的信=1 task(曦月师太的信)",
         .place = Place::即墨城,
         .region = 1,
         .then = "曦月师太的信=2 拜访落霞山庄=1 done(曦月师太的信) task(拜访落霞山庄) with(封玲露) "
                 "has(龙阳玉)=1 沈清雨入队=0"},
        {.name = "sent away",
         .given = back + "回双绝门=2 task(回双绝门)",
         .place = Place::即墨城,
         .knocks = true,
         .then = sentAway},
        {.name = "the bridge was missed",
         .given = back + "回双绝门=1 task(回双绝门)",
         .place = Place::即墨城,
         .knocks = true,
         .then = sentAway},
        {.name = "the graves",
         .given = back + "回双绝门=3 正魔恩怨=2 task(前往双绝门)",
         .place = Place::即墨城,
         .knocks = true,
         .then = "正魔恩怨=3 done(前往双绝门) task(为双绝门报仇)"},
    });
}

TEST_F(CentralPlains, TheEscort)
{
    const std::string cargo = three + "with(黎暮芸) task(落霞山庄运货) 落霞山庄运货=";
    Play({
        {.name = "the old smith",
         .given = three + "拜访落霞山庄=1 task(拜访落霞山庄)",
         .place = Place::落霞山庄,
         .then = "拜访落霞山庄=2 落霞山庄运货=1 done(拜访落霞山庄) task(落霞山庄运货) with(黎暮芸)"},
        {.name = "the first ambush",
         .given = cargo + "1",
         .event = Event::中原桥二,
         .from = south,
         .fights = {Foes::运货劫匪一},
         .then = "落霞山庄运货=2",
         .endsAt = GridPos{}},
        {.name = "thrown off the first bridge",
         .given = cargo + "1",
         .event = Event::中原桥二,
         .from = south,
         .loses = {0},
         .fights = {Foes::运货劫匪一},
         .then = "落霞山庄运货=1",
         .endsAt = south},
        {.name = "the second ambush",
         .given = cargo + "2",
         .event = Event::中原桥一,
         .from = east,
         .fights = {Foes::运货劫匪二},
         .then = "落霞山庄运货=3",
         .endsAt = GridPos{}},
        {.name = "thrown off the second bridge",
         .given = cargo + "2",
         .event = Event::中原桥一,
         .from = east,
         .loses = {0},
         .fights = {Foes::运货劫匪二},
         .then = "落霞山庄运货=2",
         .endsAt = east},
        {.name = "delivered", .given = cargo + "3", .place = Place::洛阳城, .then = "落霞山庄运货=4"},
        {.name = "delivered unrobbed",
         .given = cargo + "1",
         .place = Place::洛阳城,
         .then = "落霞山庄运货=4"},
    });
}

TEST_F(CentralPlains, TheTournament)
{
    const std::string entered = three + "task(参加武林大会) has(灵光镜)=1 拜访正武派=4 参加武林大会=";
    const std::string fled =
        "参加武林大会=6 回双绝门=1 done(参加武林大会) task(回双绝门) !has(灵光镜) in(洛阳城) region=0";
    constexpr Foes first = Foes::武林大会比武一, second = Foes::武林大会比武二, last = Foes::武林大会比武三;
    const auto setOut = []
    {
        GameParty::CityIndex() = Place::即墨城;
        Story::SpareCheckpoint();
        Story::Set(VariableIndex::参加武林大会, 2);
    };
    Play({
        {.name = "a visit before it",
         .given = entered + "1",
         .place = Place::洛阳城,
         .region = 1,
         .then = "参加武林大会=1",
         .silent = true,
         .before = [] { GameParty::partyData->uuid = "a quiet run"; },
         .after =
             []
         {
             EXPECT_FALSE(GameParty::HasSpareSave());
         }},
        {.name = "the tournament is won",
         .given = entered + "2",
         .place = Place::洛阳城,
         .region = 1,
         .fights = {first, second, last},
         .then = fled,
         .prestige = 500,
         .stars = 3},
        {.name = "each bout twice",
         .given = entered + "2",
         .place = Place::洛阳城,
         .region = 1,
         .answers = {"重新战斗", "重新战斗", "重新战斗"},
         .loses = {0, 2, 4},
         .fights = {first, first, second, second, last, last},
         .then = fled,
         .prestige = 500,
         .stars = 3},
        {.name = "back to before it",
         .given = entered + "1",
         .place = Place::洛阳城,
         .region = 1,
         .answers = {"回到之前"},
         .loses = {1},
         .fights = {first, second},
         .then = "参加武林大会=1 in(即墨城) has(灵光镜)=1",
         .before = setOut},
        {.name = "out of it, for a run that was saved in its midst",
         .given = entered + "3",
         .place = Place::洛阳城,
         .region = 1,
         .answers = {"回到之前"},
         .loses = {0},
         .fights = {second},
         .then = "参加武林大会=1 in(即墨城)",
         .before =
             []
         {
             GameParty::partyData->uuid = "another run";
         }},
        {.name = "the demon lord's offer",
         .given = three + "回双绝门=1 落霞山庄运货=2",
         .event = Event::中原桥一,
         .from = west,
         .then = "回双绝门=2 落霞山庄运货=2",
         .endsAt = GridPos{}},
    });
}

// These fights give much experience, which would be lost on fighters who have to break through first.
TEST_F(CentralPlains, GreatFightsWaitForABreakthrough)
{
    GameActor& hero = *ActorConfig::GetGameActor(CharacterIndex::zud);
    const auto isStuck = [&hero]
    {
        hero.level = hero.GetMaxLevel();
    };
    const std::string first = "先去突破", on = "不必等了";
    const std::string village = two + "task(助岳野一臂之力) 助岳野一臂之力=";
    Play({
        {.name = "the lady in need waits",
         .given = two + "前往霁月谷=1",
         .place = Place::洛阳城,
         .person = CharacterIndex::夏菡柳,
         .answers = {first},
         .then = "夏菡柳事件=0",
         .says = "须先突破",
         .before = isStuck},
        {.name = "or doesn't",
         .given = two + "前往霁月谷=1",
         .place = Place::洛阳城,
         .person = CharacterIndex::夏菡柳,
         .answers = {on},
         .fights = {Foes::教训岳野},
         .then = "夏菡柳事件=1",
         .prestige = 150,
         .stars = 2,
         .before = isStuck},
        {.name = "the village waits",
         .given = village + "1",
         .place = Place::武义村,
         .answers = {first},
         .then = "助岳野一臂之力=1",
         .endsAt = GridPos{},
         .before = isStuck},
        {.name = "so does the heir",
         .given = village + "2",
         .place = Place::武义村,
         .answers = {first},
         .then = "助岳野一臂之力=2",
         .endsAt = GridPos{},
         .before = isStuck},
        {.name = "the tournament waits",
         .given = three + "task(参加武林大会) 参加武林大会=1",
         .place = Place::即墨城,
         .region = 1,
         .person = CharacterIndex::封云扬,
         .answers = {"对话", "已经准备好了", first},
         .then = "参加武林大会=1 in(即墨城)",
         .before = isStuck},
        {.name = "the black robe waits",
         .given = three + "with(紫夜) with(唐风) task(前往西蜀) 前往西蜀=4",
         .event = Event::黑袍尊者,
         .from = east,
         .answers = {first},
         .then = "前往西蜀=4",
         .endsAt = east,
         .before = isStuck},
        {.name = "the leader waits",
         .given = three + "task(为双绝门报仇) 正魔恩怨=4",
         .place = Place::洛阳城,
         .knocks = true,
         .answers = {first},
         .then = "正魔恩怨=4 in(洛阳城) region=0",
         .before = isStuck},
    });
    hero.level = 1;
}

TEST_F(CentralPlains, TheRiftAndTheRoadSouth)
{
    const std::string blast = three + "with(沈清雨) 古魔降临=1 task(古魔降临)";
    const std::string errand = " 净化灵脉的材料=1 done(古魔降临) task(净化灵脉的材料)";
    Play({
        {.name = "the devourers are slain",
         .given = blast,
         .event = Event::中原古魔,
         .fights = {Foes::古魔降临},
         .then = "古魔降临=3" + errand,
         .prestige = 200,
         .stars = 2,
         .says = "海渊镇魔石"},
        {.name = "rescued by the uncle",
         .given = blast,
         .event = Event::中原古魔,
         .loses = {0},
         .fights = {Foes::古魔降临},
         .then = "古魔降临=2" + errand,
         .says = "砸进了土里"},
        {.name = "the broken bridge", .event = Event::断桥, .says = "江南"},
    });
}

TEST_F(CentralPlains, TheSkeleton)
{
    const std::string risen = "拜访太玄门=1 ", asked = risen + "task(骷髅兵的玉佩) 骷髅兵支线=";
    Play({
        {.name = "the skeleton is refused",
         .given = risen + "own(骷髅兵)=0",
         .event = Event::骷髅兵,
         .answers = {"拒绝帮忙"},
         .then = "骷髅兵支线=0 own(骷髅兵)=1 !task(骷髅兵的玉佩)",
         .says = "会说话"},
        {.name = "he only asks again",
         .given = risen + "own(骷髅兵)=1",
         .event = Event::骷髅兵,
         .answers = {"答应帮忙"},
         .then = "骷髅兵支线=1 task(骷髅兵的玉佩)",
         .after =
             [this]
         {
             EXPECT_LE(player.lines.size(), 2u);
         }},
        {.name = "he waits",
         .given = asked + "4",
         .event = Event::骷髅兵,
         .then = "骷髅兵支线=4",
         .says = "下落"},
        {.name = "he takes the son's face",
         .given = asked + "5 has(家传玉佩2)=1",
         .event = Event::骷髅兵,
         .then = "骷髅兵支线=6 !has(家传玉佩2) task(骷髅兵的玉佩)"},
    });
}

TEST_F(CentralPlains, TheWarAndTheReckoning)
{
    const std::string war = three + "正魔恩怨=1 task(阻止洛阳正魔大战)";
    const std::string siege = three + "拜访正武派=4 参加武林大会=6 正魔恩怨=4 task(为双绝门报仇)";
    Play({
        {.name = "the war is stopped",
         .given = war,
         .place = Place::洛阳城,
         .fights = {Foes::洛阳呼延昭},
         .then = "正魔恩怨=2 done(阻止洛阳正魔大战) task(前往双绝门) in(霁月谷)",
         .prestige = 800,
         .stars = 2},
        {.name = "the demon lord wins",
         .given = war,
         .place = Place::洛阳城,
         .loses = {0},
         .fights = {Foes::洛阳呼延昭},
         .then = "正魔恩怨=1",
         .endsAt = GridPos{}},
        {.name = "the leader falls",
         .given = siege,
         .place = Place::洛阳城,
         .knocks = true,
         .fights = {Foes::岳千山},
         .then = "正魔恩怨=6 done(为双绝门报仇) task(回灵汐派通知掌门) in(洛阳城) region=0",
         .prestige = 800,
         .stars = 2},
        {.name = "the leader stands",
         .given = siege,
         .place = Place::洛阳城,
         .knocks = true,
         .loses = {0},
         .fights = {Foes::岳千山},
         .then = "正魔恩怨=4 in(洛阳城) region=0"},
    });
}

} // namespace
