#include "Random.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "npc/CharacterBehavior.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "story/Deeds.h"
#include "story/StoryRuns.h"

#include <map>
#include <set>

// The people of 中原.

using enum CharacterIndex;

namespace
{

using Place = CityIndex;

class MiddleLand : public StoryRuns
{
protected:
    static auto CarriesOnly(CharacterIndex who, ItemIndex item)
    {
        return [=]
        {
            Person(who).carryItems = {MakeItem(item)};
            Person(who).refeshCarryItems = Person(who).randomCarryItems = {};
        };
    }
};

TEST_F(MiddleLand, TheMainStory)
{
    const std::string
        stone = "拜访太玄门=2 寻找藏匿的魔族=4 阻止魔族取得魔器=2 task(阻止魔族取得魔器) has(炼魂石)",
        invited = "阻止魔族取得魔器=4 武林大会邀请=1 !has(炼魂石) has(武林大会邀请函) done(阻止魔族取得魔器) "
                  "task(武林大会邀请)",
        materials = "武林大会邀请=2 炼制法器的材料=1 task(炼制法器的材料) has(雪猿皮毛)=21 ",
        shipped = "拜访落霞山庄=2 落霞山庄运货=4 task(落霞山庄运货) with(黎暮芸) ",
        timber = "修复断桥=1 task(修复断桥) has(香樟木)=20 ";
    Play({
        {.name = "the hideout is reported",
         .given = "拜访太玄门=2 寻找藏匿的魔族=3 task(寻找藏匿的魔族)",
         .place = Place::庐州城,
         .region = 1,
         .person = 陆鼎天,
         .answers = {"对话"},
         .then = "寻找藏匿的魔族=4 阻止魔族取得魔器=1 done(寻找藏匿的魔族) task(阻止魔族取得魔器)"},
        {.name = "the attack is beaten off",
         .given = stone,
         .place = Place::庐州城,
         .region = 1,
         .person = 陆鼎天,
         .answers = {"对话"},
         .fights = {GameEventType::太玄门呼延昭},
         .then = invited,
         .prestige = 200,
         .stars = 2},
        {.name = "the attack is lost",
         .given = stone,
         .place = Place::庐州城,
         .region = 1,
         .person = 陆鼎天,
         .answers = {"对话"},
         .loses = {0},
         .fights = {GameEventType::太玄门呼延昭},
         .then = invited},
        {.name = "the warning letter",
         .given = "拜访太玄门=2 寻找藏匿的魔族=4 正魔恩怨=3 task(为双绝门报仇)",
         .place = Place::庐州城,
         .region = 1,
         .person = 陆鼎天,
         .answers = {"对话"},
         .then = "正魔恩怨=4 region=0"},
        {.name = "the invitation",
         .given = "武林大会邀请=1 task(武林大会邀请) has(武林大会邀请函)",
         .place = Place::霁月谷,
         .person = 曦月师太,
         .answers = {"对话"},
         .then =
             "武林大会邀请=2 炼制法器的材料=1 done(武林大会邀请) task(炼制法器的材料) !has(武林大会邀请函)"},
        {.name = "a crystal short",
         .given = materials + "has(冰晶石)=19",
         .place = Place::霁月谷,
         .person = 曦月师太,
         .answers = {"对话", "提交材料（材料不足）", "取消"},
         .then = "炼制法器的材料=1 has(冰晶石)=19"},
        {.name = "the materials",
         .given = materials + "has(冰晶石)=20",
         .place = Place::霁月谷,
         .person = 曦月师太,
         .answers = {"对话", "提交材料"},
         .then = "炼制法器的材料=2 曦月师太的信=1 has(曦月师太的信) task(曦月师太的信) has(雪猿皮毛)=1 "
                 "!has(冰晶石)"},
        {.name = "the manual, and she stays home",
         .given = shipped + "favor(黎暮芸)=99",
         .place = Place::落霞山庄,
         .person = 黎震南,
         .answers = {"对话"},
         .then = "落霞山庄运货=5 参加武林大会=1 has(神器秘典) done(落霞山庄运货) task(参加武林大会) "
                 "!with(黎暮芸)"},
        {.name = "the manual, and she comes along",
         .given = shipped + "favor(黎暮芸)=100",
         .place = Place::落霞山庄,
         .person = 黎震南,
         .answers = {"对话"},
         .then = "with(黎暮芸)"},
        {.name = "not ready for the tournament",
         .given = "曦月师太的信=2 参加武林大会=1",
         .place = Place::即墨城,
         .region = 1,
         .person = 封云扬,
         .answers = {"对话", "还没准备好"},
         .then = "参加武林大会=1 in(即墨城)"},
        {.name = "the bridge is broken",
         .place = Place::临海村,
         .person = 胡老汉,
         .answers = {"对话"},
         .then = "修复断桥=1 task(修复断桥)"},
        {.name = "the bridge task has got lost",
         .given = "修复断桥=1",
         .place = Place::临海村,
         .person = 胡老汉,
         .answers = {"对话"},
         .then = "修复断桥=1 task(修复断桥)"},
        {.name = "timber too early",
         .given = timber,
         .place = Place::临海村,
         .person = 胡老汉,
         .answers = {"对话", "提交材料"},
         .then = "修复断桥=2 done(修复断桥) !has(香樟木)",
         .says = "过阵子再来"},
        {.name = "timber in time",
         .given = timber + "海上寻仙=1",
         .place = Place::临海村,
         .person = 胡老汉,
         .answers = {"对话", "提交材料"},
         .then = "修复断桥=2 !has(香樟木)",
         .says = "桥修好了"},
    });
}

// The story of the hall follows, and is only skipped here: CentralPlainsTest.cpp tests it.
TEST_F(MiddleLand, TheSectSetsOutForTheTournament)
{
    Give("参加武林大会=1");
    Person(封云扬).behavior().TalkWith().Start();
    ASSERT_TRUE(driver.WaitFor([this] { return driver.Shows("交互选择视图"); }));
    driver.Wait(1);
    ASSERT_TRUE(driver.ClickText("已经准备好了"));
    for (int presses = 0; presses < 100 && Holds("参加武林大会=1"); presses++)
    {
        driver.Frames(4);
        driver.Press(13);
    }
    EXPECT_TRUE(Holds("参加武林大会=2 in(洛阳城) region=1"));
    player.skips = true;
    player.Finish(driver);
    Story::HidePicture();
}

TEST_F(MiddleLand, TheStoriesOfTheTowns)
{
    const std::string pendant = " task(骷髅兵的玉佩)";
    Play({
        {.name = "the pendant is asked for",
         .given = "骷髅兵支线=1 favor(李村长)=999" + pendant,
         .place = Place::南侯村,
         .person = 李村长,
         .answers = {"索要"},
         .then = "骷髅兵支线=2 !has(家传玉佩1)",
         .before = CarriesOnly(李村长, ItemIndex::家传玉佩1)},
        {.name = "the son keeps his pendant",
         .given = "favor(李方平)=999",
         .place = Place::洛阳城,
         .region = 1,
         .person = 李方平,
         .answers = {"索要"},
         .then = "!has(家传玉佩2) favor(李方平)=999",
         .says = "家传之物",
         .before = CarriesOnly(李方平, ItemIndex::家传玉佩2)},
        {.name = "the constable's file",
         .given = "骷髅兵支线=2" + pendant,
         .place = Place::洛阳城,
         .person = 严仲明,
         .answers = {"对话"},
         .then = "骷髅兵支线=3"},
        {.name = "the son comes home",
         .given = "骷髅兵支线=6" + pendant,
         .place = Place::南侯村,
         .person = 李村长,
         .answers = {"对话"},
         .then = "骷髅兵支线=7 done(骷髅兵的玉佩)",
         .prestige = 500,
         .stars = 2,
         .earns = AchievementID::骷髅兵的玉佩,
         .before = CarriesOnly(李村长, ItemIndex::家传玉佩1),
         .after =
             []
         {
             EXPECT_TRUE(Person(李村长).GetCarrayItems().empty());
         }},
        {.name = "asked for, the pendant is due as well",
         .given = "骷髅兵支线=6" + pendant,
         .place = Place::南侯村,
         .person = 李村长,
         .answers = {"索要"},
         .then = "骷髅兵支线=7 done(骷髅兵的玉佩)",
         .prestige = 500,
         .stars = 2,
         .earns = AchievementID::骷髅兵的玉佩,
         .before = CarriesOnly(李村长, ItemIndex::家传玉佩1)},
        {.name = "the way into the tomb",
         .given = "阻止魔族取得魔器=1 gold=200",
         .place = Place::南侯村,
         .person = 燕小三,
         .answers = {"对话", "给200银子"},
         .then = "own(燕小三)=1",
         .gold = -200},
        {.name = "too poor for the tomb",
         .given = "阻止魔族取得魔器=1 gold=199",
         .place = Place::南侯村,
         .person = 燕小三,
         .answers = {"对话", "给200银子（银两不足）", "不给银子"},
         .then = "!own(燕小三)"},
        {.name = "the merchant is believed",
         .place = Place::洛阳城,
         .person = 崔岳,
         .answers = {"对话", "好吧，我信了"},
         .then = "own(崔岳)=3 has(认主石_3)",
         .gold = 200},
        {.name = "a face he has seen",
         .given = "favor(钱德诚)=95",
         .place = Place::庐州城,
         .person = 钱德诚,
         .answers = {"对话"},
         .then = "own(钱德诚)=1 favor(钱德诚)=103-107"},
        {.name = "the parcel is put off",
         .given = "favor(钱德诚)=100",
         .place = Place::庐州城,
         .person = 钱德诚,
         .answers = {"对话", "暂时拒绝"},
         .then = "own(钱德诚)=2 favor(钱德诚)=100"},
        {.name = "the parcel is taken",
         .given = "own(钱德诚)=2",
         .place = Place::庐州城,
         .person = 钱德诚,
         .answers = {"对话", "答应帮忙"},
         .then = "own(钱德诚)=3 task(钱巧莹的生活物资) has(钱巧莹的生活物资)=1"},
        {.name = "the parcel arrives",
         .given = "own(钱德诚)=3 task(钱巧莹的生活物资) has(钱巧莹的生活物资)",
         .place = Place::霁月谷,
         .person = 钱巧莹,
         .answers = {"对话"},
         .then = "!task(钱巧莹的生活物资) !has(钱巧莹的生活物资)",
         .gold = 10000},
        {.name = "the desert flower",
         .given = "has(北漠天星)=2",
         .place = Place::武义村,
         .person = 庄泽,
         .answers = {"赠送(今日剩余3次)"},
         .then = "own(庄泽)=1 has(北漠天星)=1 has(药王兜甲) favor(庄泽)=15-25",
         .earns = AchievementID::药王兜甲,
         .after =
             []
         {
             EXPECT_EQ(Person(庄泽).GetCanGiftCount(), 3);
         }},
        {.name = "the aunt's pendant",
         .given = "曦月师太的信=2",
         .place = Place::即墨城,
         .region = 1,
         .person = 封夫人,
         .answers = {"对话"},
         .then = "own(封夫人)=1 has(南宫琳的吊坠)=1",
         .earns = AchievementID::同心吊坠},
        {.name = "the stone from the field",
         .place = Place::临海村,
         .person = 郭乐,
         .answers = {"对话", "赋神石"},
         .then = "own(郭乐)=1 has(赋神石)"},
    });
}

TEST_F(MiddleLand, GiftsAreGivenOnce)
{
    const struct
    {
        CharacterIndex who;
        const char *given, *then;
    } cases[] = {
        {徐毅, "", "has(炼骨丹)=1 favor(徐毅)=8-12"},
        {鲍庆, "", "has(烤鱼)=2 favor(鲍庆)=15-20"},
        {封夫人, "", "has(南宫琳的吊坠)=1"},
        {封云扬, "", "favor(封云扬)=20-25"},
        {王煜杰, "正魔恩怨=3 own(王煜杰)=1", "has(魂石核心)=10"},
        {杨大婶, "助岳野一臂之力=4", "favor(杨大婶)=0"},
    };
    for (const auto& [who, given, then] : cases)
        for (const bool skips : {false, true})
        {
            Morning();
            player.skips = skips;
            Give(given);
            for (int talks = 0; talks < 3; talks++)
                Tell(Person(who).behavior().TalkWith());
            EXPECT_TRUE(Holds(then)) << then;
        }
}

TEST_F(MiddleLand, TheMerchantPaysFiftyOrNowAndThenAFortune)
{
    std::map<int, int> sums;
    for (int seed = 0; seed < 30; seed++)
    {
        Morning();
        stage::Random::Seed(seed);
        player.skips = seed % 2;
        for (int talks = 0; talks < 2; talks++)
            Tell(Person(崔岳).behavior().TalkWith(), {"我信你个鬼，除非你V我50"});
        sums[GameParty::Gold()]++;
    }
    EXPECT_EQ(sums[50] + sums[3000], 30);
    EXPECT_GT(sums[3000], 0);
    EXPECT_GT(sums[50], sums[3000]);
}

TEST_F(MiddleLand, TheDiceGamePaysByTheRunOfRightGuesses)
{
    constexpr int gold[] = {0, 80, 160, 320, 640}, favor[] = {0, 10, 15, 20, 25};
    std::set<std::ptrdiff_t> runs;
    ForgetAchievements();
    for (int seed = 0; seed < 200 && runs.size() < std::size(gold); seed++)
    {
        Morning();
        Give("own(骰子张)=1");
        stage::Random::Seed(seed);
        Tell(Person(骰子张).behavior().TalkWith(), {"好吧，来玩玩", "猜小", "猜小", "猜小", "猜小"});
        const auto right = std::ranges::count_if(player.lines, [](const std::string& line)
                                                 { return line.find("点小。") != line.npos; });
        runs.insert(right);
        EXPECT_EQ(GameParty::Gold(), gold[right]);
        EXPECT_EQ(Person(骰子张).favorability, favor[right]);
        EXPECT_EQ(GameParty::ItemList().size(), right >= 3 ? 1u : 0u);
        EXPECT_EQ(Holds("has(赌神戒指)"), right == 4);
        EXPECT_TRUE(Holds("own(骰子张)=2"));
    }
    EXPECT_EQ(runs.size(), std::size(gold));
    EXPECT_TRUE(HasEarned(AchievementID::我是赌神));
}

} // namespace
