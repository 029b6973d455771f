#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "npc/CharacterBehavior.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "story/StoryRuns.h"

// The people of 江南, 西蜀, 广野原 and 北荒.

using enum CharacterIndex;

namespace
{

using Place = CityIndex;

class FarLands : public StoryRuns
{
protected:
    static void CarriesOnlyTheBlade()
    {
        Person(薛万财).carryItems = {MakeItem(ItemIndex::轩辕剑身)};
        Person(薛万财).refeshCarryItems = Person(薛万财).randomCarryItems = {};
    }
};

TEST_F(FarLands, TheBoatAndTheBlade)
{
    const std::string widow = "狐姥姥的委托=3 task(狐姥姥的委托) task(汪夫人_花卉) task(吕涛_美酒)";
    Play({
        {.name = "nobody knows of a boat",
         .given = "海上寻仙=2",
         .place = Place::临安城,
         .person = 庞讳,
         .answers = {"对话"},
         .then = "海上寻仙=2 !own(庞讳)",
         .says = "你找其他人问问"},
        {.name = "the steward's terms",
         .given = "海上寻仙=2",
         .place = Place::临安城,
         .person = 孙管家,
         .answers = {"对话"},
         .then = "海上寻仙=3 赶走野狼帮=1 task(赶走野狼帮)"},
        {.name = "the goods are back",
         .given = "海上寻仙=3 赶走野狼帮=2 task(赶走野狼帮) has(商会货物)",
         .place = Place::临安城,
         .person = 孙管家,
         .answers = {"对话"},
         .then = "海上寻仙=4 赶走野狼帮=3 done(赶走野狼帮) has(商会信物) !has(商会货物)"},
        {.name = "wine for the beggar, as a present",
         .given = "has(烧刀子)=2",
         .place = Place::临安城,
         .person = 乞丐老吴,
         .answers = {"赠送(今日剩余3次)"},
         .then = "own(乞丐老吴)=1 has(烧刀子)=1 favor(乞丐老吴)=8-12"},
        {.name = "the blade is not for friends",
         .given = "favor(薛万财)=999",
         .place = Place::抚州城,
         .person = 薛万财,
         .answers = {"索要"},
         .then = "!寻找轩辕剑 !has(轩辕剑身)",
         .says = "不识货",
         .before = CarriesOnlyTheBlade},
        {.name = "a pill for the blade",
         .given = "寻找轩辕剑=1",
         .place = Place::抚州城,
         .person = 薛万财,
         .answers = {"索要"},
         .then = "寻找轩辕剑=2 task(获取驻颜丹) !has(轩辕剑身)",
         .before = CarriesOnlyTheBlade},
        {.name = "no blade without the pill",
         .given = "寻找轩辕剑=2 狐姥姥的委托=5 favor(薛万财)=999",
         .place = Place::抚州城,
         .person = 薛万财,
         .answers = {"索要"},
         .then = "寻找轩辕剑=2 !has(轩辕剑身)",
         .says = "别那么心急",
         .before = CarriesOnlyTheBlade},
        {.name = "the widow only flirts",
         .given = "狐姥姥的委托=2",
         .place = Place::抚州城,
         .person = 汪夫人,
         .answers = {"对话"},
         .then = "狐姥姥的委托=2"},
        {.name = "the scholar is questioned",
         .given = "狐姥姥的委托=1 task(狐姥姥的委托) with(苏七七)",
         .place = Place::长乐村,
         .person = 纪玉辰,
         .then = "狐姥姥的委托=2"},
        {.name = "the widow is unmasked",
         .given = widow,
         .place = Place::抚州城,
         .person = 汪夫人,
         .answers = {"对话"},
         .fights = {GameEventType::汪夫人},
         .then = "狐姥姥的委托=4 !task(汪夫人_花卉) task(吕涛_美酒)"},
        {.name = "the widow wins",
         .given = widow,
         .place = Place::抚州城,
         .person = 汪夫人,
         .answers = {"对话"},
         .loses = {0},
         .fights = {GameEventType::汪夫人},
         .then = "狐姥姥的委托=3 task(汪夫人_花卉) in(抚州城)"},
        {.name = "the farewell",
         .given = "狐姥姥的委托=5",
         .place = Place::长乐村,
         .person = 纪玉辰,
         .answers = {"对话"},
         .then = "苏晴儿见纪玉辰=1 has(金髓丹)=1",
         .stars = 3},
        {.name = "asked for, the blade is due as well",
         .given = "寻找轩辕剑=2 狐姥姥的委托=6 task(获取驻颜丹) has(驻颜丹)",
         .place = Place::抚州城,
         .person = 薛万财,
         .answers = {"索要"},
         .then = "寻找轩辕剑=3 done(获取驻颜丹) has(轩辕剑身)=1 !has(驻颜丹)",
         .before = CarriesOnlyTheBlade},
        {.name = "the pill is brought",
         .given = "寻找轩辕剑=2 狐姥姥的委托=6 task(获取驻颜丹) has(驻颜丹)",
         .place = Place::抚州城,
         .person = 薛万财,
         .answers = {"对话"},
         .then = "寻找轩辕剑=3 done(获取驻颜丹) has(轩辕剑身)=1 !has(驻颜丹)",
         .before = CarriesOnlyTheBlade,
         .after =
             []
         {
             EXPECT_TRUE(Person(薛万财).GetCarrayItems().empty());
         }},
    });
}

TEST_F(FarLands, TheWayToTheAbyssAndBeyond)
{
    const std::string goods = "前往西蜀=8 前往九黎城=1 task(薛万财备货) ",
                      herbs = "拜见宁婆婆=2 task(帮宁婆婆收集材料) has(血艳菇)=20 ";
    Play({
        {.name = "the stolen goods",
         .given = "前往西蜀=2 with(唐果) favor(唐风)=0",
         .place = Place::岳阳城,
         .person = 薛万财,
         .then = "前往西蜀=3 task(抢回薛万财的货) with(唐风) favor(唐风)=0"},
        {.name = "the clan is together",
         .given = "前往西蜀=1 with(唐果) with(唐彬) with(凛月) favor(唐风)=0",
         .place = Place::岳阳城,
         .person = 薛万财,
         .then = "前往西蜀=3 with(唐风) favor(唐风)=30",
         .says = "罗刹堂……"},
        {.name = "the loss is reported",
         .given = "前往西蜀=6 task(抢回薛万财的货)",
         .place = Place::岳阳城,
         .person = 薛万财,
         .answers = {"对话"},
         .then = "前往西蜀=7 done(抢回薛万财的货)"},
        {.name = "the carts are not full",
         .given = goods + "has(混沌魔气)=19",
         .place = Place::渝州城,
         .person = 薛万财,
         .answers = {"对话", "提交货物", "暂不提交"},
         .then = "前往九黎城=1 has(混沌魔气)=19"},
        {.name = "the carts are loaded",
         .given = goods + "has(混沌魔气)=21",
         .place = Place::渝州城,
         .person = 薛万财,
         .answers = {"对话", "提交货物"},
         .then = "前往九黎城=2 done(薛万财备货) task(前往九黎城) has(混沌魔气)=1"},
        {.name = "the merchant's task has got lost",
         .given = "前往西蜀=8 前往九黎城=1",
         .place = Place::渝州城,
         .person = 薛万财,
         .answers = {"对话"},
         .then = "前往九黎城=1 task(薛万财备货)"},
        {.name = "the pearl is asked for",
         .given = "广野原主线=1",
         .place = Place::茅草屋,
         .person = 茅屋老者,
         .answers = {"对话"},
         .then = "广野原主线=2 task(获取定海珠)"},
        {.name = "the hermit's task has got lost",
         .given = "广野原主线=2",
         .place = Place::茅草屋,
         .person = 茅屋老者,
         .answers = {"对话"},
         .then = "广野原主线=2 task(获取定海珠)"},
        {.name = "the pearl is lent",
         .given = "广野原主线=2 task(获取定海珠) has(魔萝果)=20",
         .place = Place::茅草屋,
         .person = 茅屋老者,
         .answers = {"对话", "提交材料"},
         .then = "广野原主线=3 done(获取定海珠) has(定海珠) !has(魔萝果)"},
        {.name = "the hunter has lost her trail",
         .given = "魔劫降临主线=2",
         .place = Place::碧原村,
         .person = 王靖,
         .answers = {"对话"},
         .then = "!拜见宁婆婆"},
        {.name = "the hunter knows the way",
         .given = "魔劫降临主线=3",
         .place = Place::碧原村,
         .person = 王靖,
         .answers = {"对话"},
         .then = "拜见宁婆婆=1"},
        {.name = "some ore short",
         .given = herbs + "has(玄土矿)=19",
         .place = Place::碧原村,
         .person = 宁婆婆,
         .answers = {"对话"},
         .then = "拜见宁婆婆=2 has(血艳菇)=20",
         .says = "还没有"},
        {.name = "the lotus leaf",
         .given = herbs + "has(玄土矿)=20",
         .place = Place::碧原村,
         .person = 宁婆婆,
         .answers = {"对话", "提交材料"},
         .then = "拜见宁婆婆=3 done(帮宁婆婆收集材料) has(荷叶) !has(血艳菇) !has(玄土矿)",
         .stars = 1},
    });
}

TEST_F(FarLands, TheThugOfJinLing)
{
    const std::string promised = "教训王老二=1 task(教训王老二)";
    Play({
        {.name = "the shopkeeper complains",
         .place = Place::金陵城,
         .person = 古今朝,
         .answers = {"对话", "答应帮忙"},
         .then = promised},
        {.name = "one against all",
         .given = promised,
         .place = Place::金陵城,
         .person = 王老二,
         .answers = {"对话", "单挑一群"},
         .fights = {GameEventType::地痞王老二},
         .then = "教训王老二=2",
         .prestige = 500,
         .stars = 3,
         .earns = AchievementID::我要打十个},
        {.name = "all against all",
         .given = promised,
         .place = Place::金陵城,
         .person = 王老二,
         .answers = {"对话", "群殴他们"},
         .fights = {GameEventType::地痞王老二},
         .then = "教训王老二=2",
         .prestige = 100,
         .stars = 1,
         .before = ForgetAchievements,
         .after =
             []
         {
             EXPECT_FALSE(HasEarned(AchievementID::我要打十个));
         }},
        {.name = "time is turned back",
         .given = promised,
         .place = Place::金陵城,
         .person = 王老二,
         .answers = {"对话", "单挑一群"},
         .loses = {0},
         .fights = {GameEventType::地痞王老二},
         .then = promised,
         .says = "骗哥们可以"},
        {.name = "the shopkeeper pays",
         .given = "教训王老二=2 task(教训王老二)",
         .place = Place::金陵城,
         .person = 古今朝,
         .answers = {"对话"},
         .then = "教训王老二=3 done(教训王老二) has(认主石_4)",
         .gold = 1000},
    });
}

// Each case is a row of talks, with the answers of each.
TEST_F(FarLands, BargainsAndGifts)
{
    using Answers = std::vector<std::vector<std::string>>;
    const Answers thrice(3);
    const struct
    {
        CharacterIndex who;
        const char* given;
        Answers talks;
        const char* then;
        int gold = 0, stars = 0; // in the end
    } cases[] = {
        {刘老三, "gold=1500", {{"1500两银子成交"}, {}}, "has(绿色晶石)=1 favor(刘老三)=0"},
        {刘老三,
         "gold=1499",
         {{"1500两银子成交"}, {"1500两银已凑齐（银两不足）", "还没凑齐"}},
         "own(刘老三)=2 !has(绿色晶石)",
         1499},
        {刘老三, "gold=1500 own(刘老三)=2", {{"1500两银已凑齐"}}, "own(刘老三)=3 has(绿色晶石)"},
        {刘老三,
         "gold=3000",
         {{"拒绝交易"}, {"拒绝交易"}, {"3000两银子成交"}},
         "has(绿色晶石) favor(刘老三)=0"},
        {刘老三, "gold=3000 女娲石=1", {{"3000两银子成交"}}, "has(绿色晶石) favor(刘老三)=50"},
        {郑禹泽, "gold=99", {{"交出100两银子（银两不足）", "拒绝出钱"}}, "!own(郑禹泽)", 99},
        {郑禹泽, "gold=100", {{"交出100两银子"}, {}, {}}, "own(郑禹泽)=2 has(龟甲)=1", 0, 2},
        {周彻, "has(异兽角)=19", {{"换取盘古精铁（物品不足）", "暂时不换"}}, "!has(盘古精铁)"},
        {周彻, "has(异兽角)=41", {{"换取盘古精铁"}, {}}, "has(盘古精铁)=1 has(异兽角)=21 favor(周彻)=8-12"},
        {乞丐老吴, "", {{"给老乞丐酒（缺少物品）", "拒绝老乞丐"}}, "!own(乞丐老吴)"},
        {乞丐老吴, "has(烧刀子)=2", {{"给老乞丐酒"}, {}}, "has(烧刀子)=1 favor(乞丐老吴)=8-12"},
        {乞丐老吴, "has(琼华露)", {{"给老乞丐酒"}}, "!has(琼华露)", 0, 1},
        {薛万财, "", thrice, "favor(薛万财)=8-12"},
        {金逸之, "", thrice, "has(紫金丹)=3"},
        {何松明, "", thrice, "has(西瓜)=20"},
        {卢翰章, "", thrice, "has(御毒丹)=3"},
        {蔡康, "", thrice, "favor(蔡康)=8-12", 2000},
        {张大婶, "own(张大婶)=1 狐姥姥的委托=2", thrice, "favor(张大婶)=8-12"},
    };
    for (const auto& [who, given, talks, then, gold, stars] : cases)
        for (const bool skips : {false, true})
        {
            SCOPED_TRACE(std::string(NameOf(who)) + " " + given);
            Morning();
            player.skips = skips;
            Give(std::string("gold=0 ") + given);
            Person(who).favorability = 0;
            for (const auto& answers : talks)
                Tell(Person(who).behavior().TalkWith(), answers);
            EXPECT_TRUE(Holds(then)) << then;
            EXPECT_EQ(GameParty::Gold(), gold);
            EXPECT_EQ(GameParty::StartPoint(), stars);
        }
}

TEST_F(FarLands, WhoSkipsTheBitterManGetsNoStones)
{
    for (const bool skips : {false, true})
    {
        Morning();
        player.skips = skips;
        for (int talks = 0; talks < 2; talks++)
            Tell(Person(庞讳).behavior().TalkWith());
        EXPECT_TRUE(Holds("favor(庞讳)=8-12"));
        EXPECT_EQ(GameParty::StartPoint(), skips ? 0 : 2);
    }
}

TEST_F(FarLands, TheHermitTradesForOneManualOnly)
{
    ForgetAchievements();
    Give("has(天地大同式)=2");
    Tell(Person(茅屋老者).behavior().GiveGift());
    EXPECT_TRUE(Holds("has(天地乾坤镯)=1 has(天地大同式)=1"));
    EXPECT_EQ(Person(茅屋老者).GetCanGiftCount(), 3);
    EXPECT_TRUE(HasEarned(AchievementID::天地乾坤镯));
    Tell(Person(茅屋老者).behavior().GiveGift());
    EXPECT_TRUE(Holds("has(天地乾坤镯)=1 !has(天地大同式)"));
}

} // namespace
