#include "config/names/CharacterIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/stories/Spoils.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyBag.h"
#include "story/Extras.h"

#include <utility>

// The dungeons of 中原: the 逆天盟, the general's tomb, the shoal and the black robe's chamber.

using namespace Story;
using enum CharacterIndex;

Script TaskNiTianMengJuDian(SecretPlaceLot lot)
{
    co_await Win(lot, EnemyGrade::Elite, GameEventType::邪派弟子精英, 1);

    Stand(HeroAndCompanion());
    Extras{{"铁锅"}, 1.2f}.Stand(420);
    co_await Receive({.prestige = 80, .items = {Stars(1)}});
    co_await Say(zud, "据点拔了。锅里煮的是野菜，倒不像杀人越货的排场……先回[洛阳城]，向[岳野]复命。");
    Set(VariableIndex::剿灭逆天盟据点, 2);
}

static Script TaskNiTianMengMiDao(SecretPlaceLot lot)
{
    const Extras winch{{"石绞盘"}};
    Stand({zud, 顾梦瑶});
    winch.Stand(1460);
    Extras{{"邪派长老", "邪派弟子刀", "邪派弟子弓"}}.Stand(600);
    co_await Say(zud, "一条死路，却派这么多人守着。他们背后那只石绞盘，多半是机关。");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::邪派长老, 1);

    Stand({zud, 顾梦瑶});
    winch.Stand(1460);
    Flash("灵光/金", {1000, -50}, 1100, 3);
    co_await Say(zud, "石门开了，有风。这条道往东，通到[山的另一边]。逆天盟的总舵想必就在那里。");
    Set(VariableIndex::剿灭逆天盟, 2);
}

static Script BeFoundByShenTuKuang()
{
    Stand({zud, 顾梦瑶});
    StepTo({zud, 顾梦瑶}, -1150, 0); // by a pillar of the picture
    Extras{.figures = {"邪派长老", "邪派弟子刀"}, .armed = false}.Stand(1250);
    ComeOn(申屠狂, 700, 1.4f);
    co_await Say(zud, "那个老者一进厅，旁人都不敢出气。先别动手，看看再说。");
    co_await Say({申屠狂, "老者"}, "柱子后头的两个，看够了没有？能摸到这里来，也算有些本事。");
    StepTo({zud, 顾梦瑶}, -380, 0.4f);
    co_await Wait(0.4f);
    Act(zud, "draw");
    StepTo(申屠狂, 100, 0.25f);
    Act(申屠狂, "attack");
    Flash("刀光/魔", {-300, -100}, 900);
    Act(zud, "hurt");
    StepTo(zud, -1300, 0.4f, 200);
    Narrate("话音还在厅上，人已到了眼前。弈长风横剑一挡，连人带剑飞出两丈，撞在墙上。");
    co_await Say({申屠狂, "老者"}, "这地方住着几百口人，走漏不得。既然来了，就都留下罢。");
}

static Script OutlastHisDemonForm(SecretPlaceLot lot)
{
    Stand({zud, 顾梦瑶}, {申屠狂});
    DrawAll();
    Act(申屠狂, "hurt");
    co_await Receive({.items = {Stars(2), MakeItem(ItemIndex::声望, 200)}});
    lot.place.UpdateRewardProcess(EnemyGrade::BOSS);
    Stand({zud, 顾梦瑶}, {申屠狂魔化});
    DrawAll();
    Flash("爆焰/魔", {380, -20}, 1300, 3);
    co_await Say({申屠狂魔化, "老者"}, "好。二十年了，还没人逼老夫现过这副模样。小子，方才的不算，再来！");
    if (!co_await Fight(lot, GameEventType::申屠狂魔化, 1))
        co_return;

    lot.place.UpdateRewardProcess(EnemyGrade::BOSS);
    Stand({zud, 顾梦瑶}, {申屠狂魔化});
    Wear(zud, "溅血");
    Act(zud, "draw");
    Act(zud, "kneel");
    Say({申屠狂魔化, "老者"},
        "……老夫没有输。末了那一斧，是老夫先收的。这些东西拿去。方才是谁输了，想清楚再说。");
    co_await Say(zud, "（他还站得稳，我却连剑也提不起了。）……是在下输了。");
    co_await Receive({.prestige = 500, .items = {Stars(2)}});
    co_await Overlay("…… ……经过一番苦战，败下阵来。", 0, 0);
}

static Script BeSparedBy(CharacterIndex guardian)
{
    const Speaker elder(guardian, "老者");
    Stand({zud, 顾梦瑶}, {guardian});
    const Extras league{.figures = {"邪派弟子刀", "老妪", "女童", "老翁", "邪派弟子弓"},
                        .size = 0.86f,
                        .armed = false,
                        .behind = 150};
    league.Stand(900);
    Wear(zud, "溅血");
    Act({zud, 顾梦瑶, guardian}, "draw");
    Act(zud, "kneel");
    Say(zud, "这样的功力……你究竟是什么人？");
    co_await Say(elder, "轮不到你问。你怀里那件东西，是我族的魔器。");
    Act(guardian, "skill1");
    Enter("神鬼令", {-330, -260});
    HandTo(guardian, "神鬼令", 0.7f);
    Narrate("老者五指一张，[神鬼令]从弈长风怀中飞了出去。他接在手里，眼睛却停在弈长风脸上，停了很久。");
    Say(elder, "你叫什么？方才那几剑是[慕剑鸣]的路数，他是你什么人？");
    Say(zud, "灵汐派弈长风。那是先师。");
    Say(elder, "（姓弈。这双眉眼……竟长这么大了。）");
    Say(guardian, "记着，老夫是魔族护法[申屠狂]。你们要剿的逆天盟，盟主也是老夫。");
    Say(zud, "魔族……[九黎剑]在你们手里！");
    Say(guardian, "在。那本就不是你们的东西。回你的灵汐派去，扫地也好，看门也好，别再下来。");
    co_await Say(guardian, "今日不杀你。这话老夫只说一遍。");
    Vanish("神鬼令", 0.1f);
    GoOff(guardian, 1.8f);
    league.GoOff(5);
    co_await Narrate("他转身便走。逆天盟的人扶老携幼跟在后头，不多时，偌大一座总舵只剩下风声。");
    StepTo(顾梦瑶, -660, 0.4f);
    co_await Wait(0.45f);
    Act(顾梦瑶, "kneel");
    Say(顾梦瑶, "别动，让我看看伤。……再深半寸，你就没了。");
    co_await Say(zud, "剑没追回来，又赔了神鬼令。这样的人守着，九黎剑怎么拿得回来？");
    StepTo(顾梦瑶, -800, 0.3f);
    co_await Say(顾梦瑶, "两个人不够，就去请人。南边[庐州城]有个[太玄门]，陆掌门最肯帮衬晚辈。");
    StepTo(zud, -380, 0.2f);
    Act(zud, "sheathe");
    co_await Say(zud, "好，去庐州。山上我是不回的。");
}

// The story goes on whoever wins, so there is no checkpoint.
static Script TaskNiTianMengZongDuo(SecretPlaceLot lot)
{
    lot.PartyLotIndexUpdate();
    co_await BeFoundByShenTuKuang();
    const bool provoked = co_await Fight(lot, GameEventType::申屠狂, 1);
    if (provoked)
        co_await OutlastHisDemonForm(lot);
    co_await BeSparedBy(provoked ? 申屠狂魔化 : 申屠狂);

    GameParty::LoseItem(ItemIndex::神鬼令, 1);
    Complete(GameTaskIndex::剿灭逆天盟);
    Accept(GameTaskIndex::拜访太玄门);
    Set(VariableIndex::剿灭逆天盟, 3);
    Set(VariableIndex::拜访太玄门, 1);
}

Script TaskNiTianMeng(SecretPlaceLot lot)
{
    return lot.place.index == SecretPlaceIndex::中原_邪派密道 ? TaskNiTianMengMiDao(lot)
                                                              : TaskNiTianMengZongDuo(lot);
}

Script TaskZuZhiMoZuQuDeMoQi(SecretPlaceLot lot)
{
    constexpr const char* stone = "炼魂石";
    Stand({});
    Enter(炎舞, 1050);
    Extras{{"魔族勇士", "魔族统领"}}.Stand(320);
    ComeOn({zud, 顾梦瑶}, -1200, 1.4f);
    Narrate("墓室高得望不见顶，半空飘着几点鬼火。{炎舞}催着几个魔族，正拿撬棍对付一口石棺。");
    co_await Say(zud, "（棺上怕有机关。让他们先开。）");
    Enter(stone, {50, -260});
    Go(stone, {50, 80}, 0.7f);
    Flash("灵光/魔", {50, 100}, 700, 4);
    co_await Wait(0.9f);
    StepTo(zud, -280, 0.5f, 380);
    StepTo(顾梦瑶, -700);
    HandTo(zud, stone, 0.5f);
    Narrate(
        "棺盖一落，一块幽光流转的石头浮了起来。顾梦瑶扬手一阵风，鬼火全灭了。再亮时，石头已在弈长风手里。");
    co_await Say(炎舞, "又是你呀，小哥。姐姐挖了七天的土，你倒来捡现成的？放下，不然这口棺材正好空着。");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::将军墓炎舞, 1);

    Stand({zud}, {顾梦瑶});
    Hold(zud, stone);
    Say(顾梦瑶, "她方才吹了哨子，援兵说话就到。快走，我可不想再碰上申屠狂。");
    co_await Say(zud, "这石头怎么是温的……走，回[庐州城]，交给[陆掌门]才稳妥。");
    co_await Receive({.items = {MakeItem(ItemIndex::炼魂石), Stars(2)}});
    Set(VariableIndex::阻止魔族取得魔器, 2);
}

Script TaskJinHuaLinMaiDeCaiLiao(SecretPlaceLot lot)
{
    const Extras turtle{{"千年玄龟"}, 1.5f}, stone{{"蓝晶"}, 1.4f};
    Stand(HeroAndCompanion());
    turtle.Stand(750);
    stone.Stand(1500);
    Flash("灵光/水", {1500, -150}, 500, 4);
    co_await Say(zud, "前面就是[海渊镇魔石]，似乎有只千年老龟看守，我们要小心！");
    if (co_await PutOff(顾梦瑶,
                        "跟千年的老龟过招，一辈子能有几回？缸满了可接不住水，该突破的，先突破了再来。"))
        co_return;
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::玄龟, 1});

    Stand(HeroAndCompanion());
    turtle.Stand(750);
    stone.Stand(10);
    turtle.Act("hurt");
    co_await Say(zud, "老人家，得罪了，这石头是拿去救一条灵脉的。回[灵汐派]，[皇甫师叔]还等着。");
    co_await Receive(
        {.items = {Stars(3), MakeItem(ItemIndex::突破石_3, 2), MakeItem(ItemIndex::海渊镇魔石)}});
    Set(VariableIndex::净化灵脉的材料, 2);
}

constexpr float amongTheDead = 300;

// The vault: the hero and his companion stand among bones.
static void StandAmongTheDead()
{
    Stand({});
    Extras{{"骨堆"}}.Stand(-1500);
    Extras{{"骨堆二"}, 0.8f}.Stand(610);
    const Extras nameless{{"白骨"}, 1}, known{{"李方平遗骨"}, 1};
    nameless.Stand(-200);
    known.Stand(900);
    nameless.Act("lie");
    known.Act("lie");
    for (float x = -800; const CharacterIndex who : HeroAndCompanion())
        Enter(who, std::exchange(x, -1220));
}

static Script DisturbTheBlackRobe(SecretPlaceLot lot)
{
    Flash("毒雾/魔", {amongTheDead, -100}, 1100, 5);
    co_await Narrate("白骨当中坐着个蒙面的黑袍人。一缕缕血气从骨头里抽出来，钻进他的掌心。");
    Flash("爆焰/魔", {300, -50}, 1300, 2);
    for (float wall = -1120; const CharacterIndex who : HeroAndCompanion())
    {
        Act(who, "hurt");
        StepTo(who, std::exchange(wall, -1480), 0.35f, 120);
    }
    Narrate("他眼也没睁，袍袖一鼓，众人便被一股大力掀到了墙根。");
    co_await Say(黑袍尊者, "本尊正缺几个。");
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::黑袍尊者_中原, 1});

    StandAmongTheDead();
    Enter(黑袍尊者, amongTheDead);
    Act(黑袍尊者, "hurt");
    co_await Say(黑袍尊者, "若非本尊有伤在身……算你们命大。");
    Vanish(黑袍尊者);
    Narrate("他反手在壁上一按，石壁翻转，人已不见。再去推时，纹丝不动。");
    Say(zud, "他就是戒闻说的[黑袍尊者]，掳人是为了练功。");
}

Script TaskKuLouBingDeYuPei(SecretPlaceLot lot)
{
    // Once the tournament draws near, the 黑袍尊者 is no longer here.
    const bool isDeserted = Get(VariableIndex::参加武林大会) > 1;
    Stand(HeroAndCompanion());
    if (!isDeserted && co_await PutOff(zud, "里头有人，功夫不浅。谁该突破了，先在外头把这一步迈过去。"))
        co_return;
    StandAmongTheDead();
    if (!isDeserted)
    {
        Enter(黑袍尊者, amongTheDead);
        Act(黑袍尊者, "sit");
    }
    co_await Narrate("密道尽头是一间石室。脚下咔的一响，低头看去，满地都是人骨。");
    if (!isDeserted)
        co_await DisturbTheBlackRobe(lot);
    co_await Say(zud, "裴捕头那本名册，没划掉的那一半……都在这里了。得托人给他捎句话。");
    Enter("玉佩", {1000, PuppetStage::floor + 40});
    Flash("灵光/水", {1000, -300}, 220, 3);
    co_await Narrate("众人放轻了脚步。墙角那具还穿着正武派的衣裳，手里攥着一块玉，和李村长那块一模一样。");
    Hold(zud, "玉佩");
    co_await Receive(MakeItem(ItemIndex::家传玉佩2));
    Say(zud, "这块玉，[李方平]是从不离身的。……李兄，我们来迟了。");
    Say(zud, "李村长只有这一个儿子。这话叫我怎么对他开口？");
    co_await Say(zud, "先去找[骷髅兄]，同他商量罢。");
    Set(VariableIndex::骷髅兵支线, 5);
    if (isDeserted)
        lot.PartyLotIndexUpdate();
}
