#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/stories/Spoils.h"
#include "foundation/effects/PuppetStage.h"
#include "story/Extras.h"

// The dungeons of 关中: the rats, and the 圣天教.

using namespace Story;
using enum CharacterIndex;

Script TaskXiaoMieShuYao(SecretPlaceLot lot)
{
    const Extras grain{{"粮山"}, 1.15f};
    Stand({zud, 顾梦瑶});
    grain.Stand(700);
    Enter("鼠妖王", {740, PuppetStage::floor + 250}, PuppetStage::manHeight * 1.2f);
    Act("鼠妖王", "sit");
    Extras{{"鼠妖刺客", "鼠妖射手"}}.Stand(1450);
    co_await Say(zud, "粮袋堆成了山，顶上坐着的那只比人还高，必是鼠王。趁它吃得正香，动手！");
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::鼠妖王, 1}, 1);

    Stand({zud});
    grain.Stand(1300);
    Extras{{"路边石"}, 1.4f}.Stand(380);
    Enter(顾梦瑶, {380, PuppetStage::floor + 110});
    Say(zud, "鼠王一死，泾阳今年的粮食总能剩下些了。");
    Say(顾梦瑶, "你听听墙里头，窸窸窣窣的。这一窝，把你的剑砍钝了也杀不完。");
    Say(顾梦瑶, "得告诉何小姐，隔些日子就派人来熏一回。不然明年又养出个大王来。");
    co_await Say(zud, "好，回[泾阳城]找[何蕊]小姐。……你可以从石头上下来了。");
    if (Get(VariableIndex::张河村小女孩) == 0)
        co_await Say(顾梦瑶, "先别忙着报信。[张河村]顺路，进去瞧一眼，兴许还有没逃走的。");
    Set(VariableIndex::鼠妖支线, 3);
}

static Script TaskTanSuoShengTianJiao(SecretPlaceLot lot)
{
    const Extras throne{{"宝座"}}, offerings{{"喜箱"}};
    Stand({zud, 顾梦瑶}, {教徒});
    throne.Stand(0);
    offerings.Stand(1560);
    Extras{{"圣天教徒", "圣天教长老"}}.Stand(850);
    LookAt({教徒, "圣天教徒", "圣天教长老"}, "喜箱");
    Say(顾梦瑶, "前殿后殿都找遍了。圣主的宝座上落着一层灰，少说半年没人坐过。");
    Say(zud, "那几个在点供奉的，像是管事的。拿下来问问。");
    co_await Say(顾梦瑶, "也好。留神些，别把会说话的都打晕了。");
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::圣天教徒精英, 1}, 1);

    Stand({zud, 顾梦瑶}, {教徒});
    throne.Stand(0);
    offerings.Stand(1640);
    Extras{{"圣天教长老"}}.Lie(1130);
    Wear(教徒, "空手");
    Act(教徒, "kneel");
    co_await Receive({.prestige = 80, .items = {Stars(1)}});
    Say(教徒, "别打了，别打了！供奉都在箱子里，好汉只管搬！");
    Say(zud, "不要你的供奉。圣主在哪里？");
    Say(教徒, "圣主……圣主无处不在。");
    Say(顾梦瑶, "那就挑个近些的说。他多高，多大年纪，是胖是瘦？");
    Say(教徒, "小的没见过。这院子里，谁也没见过。");
    Say(zud, "面都没见过，你就把家当都给了他？");
    Say(教徒, "见不着，是小的心还不够诚。胡长老说了，再供两年，兴许能听见他老人家咳嗽一声。");
    Say(顾梦瑶, "你就没想过，也许根本没人要见你？");
    Say(教徒, "不能。房子都卖了……不能的。");
    co_await Say(zud, "他是真不知道。话都是[胡长老]传的，回[长安城]找他。");
    Set(VariableIndex::圣天教主线, 5);
}

// 顾梦瑶 goes ahead, and the hero carries an old man over his shoulder.
static void LeadThemOut()
{
    constexpr float way = 1300, seconds = 11, onHisShoulder = PuppetStage::floor + 365;
    Stand({});
    for (const auto& [who, x] : {std::pair(顾梦瑶, -300.f), {zud, 1500.f}})
    {
        Enter(who, x);
        StepTo(who, x - way, seconds);
    }
    for (const auto& [who, x] :
         {std::pair("农夫", 180.f), {"女子", 480.f}, {"商人", 800.f}, {"老妪", 1120.f}})
    {
        Enter(who, x, 0.92f * PuppetStage::manHeight);
        StepTo(who, x - way, seconds);
    }
    Enter("老翁", {1500, onHisShoulder - 30}, 0.92f * PuppetStage::manHeight);
    Act("老翁", "lie");
    Go("老翁", {1500 - way, onHisShoulder}, seconds);
}

static Script TaskShengTianJiaoMiDao(SecretPlaceLot lot)
{
    const Extras captives{{"农夫", "女子", "老翁"}},
        more{.figures = {"商人", "老妪", "书生"}, .size = 0.84f, .armed = false, .behind = 80};
    Stand({zud, 顾梦瑶});
    Extras{{"武僧", "法僧"}}.Stand(450);
    captives.Stand(1150);
    captives.Wear("串缚");
    more.Stand(1010);
    more.Wear("串缚");
    Say(zud, "一根绳上拴着几十个人……长安城里不见了的百姓，怕是都在这里。");
    Say(顾梦瑶, "你看那些看守，光头，僧鞋，还烫着戒疤。圣天教里怎么会有庙里的和尚？");
    co_await Say(zud, "先砍绳子。是哪座庙的，待会儿问他们自己。");
    co_await Win(lot, EnemyGrade::BOSS, {GameEventType::僧人精英, 1}, 1);

    Stand({zud, 顾梦瑶});
    more.ComeOn(520);
    captives.ComeOn(380);
    co_await Receive({.prestige = 80, .items = {Stars(1)}});
    co_await Say(顾梦瑶, "都别怕，这就送你们回[长安城]。梯子高，扶稳了再踩。");
    LeadThemOut();
    co_await Caption("两人一个在前引路，一个背着走不动的老人，\n把救出的百姓送回了长安城。", 0.5f, 0);
    Set(VariableIndex::圣天教主线, 8);
    co_await LeaveFor(CityIndex::长安城, lot);
}

static Script TaskZhuoNaJieWen(SecretPlaceLot lot)
{
    Extras{{"宝座"}}.Stand(420);
    Enter(戒闻, {420, PuppetStage::floor + 70});
    Act(戒闻, "sit");
    Extras{{"圣天教长老", "圣天教徒"}}.Stand(900);
    ComeOn({zud, 顾梦瑶}, -380);
    Say(zud, "{戒闻}，这张宝座空了半年，你到底还是回来坐了。后门已经堵上，圣主还想往哪里去？");
    Say(戒闻, "我在落华寺敲了十几年木鱼，没人多看我一眼。换一身袍子，半个长安都给我磕头！");
    co_await Say(戒闻, "这里是我的道场。要我下这个座，先问问他们答不答应！");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::圣天教主, "圣天教");

    Stand({zud, 顾梦瑶}, {戒闻});
    Extras{{"宝座"}}.Stand(880);
    Extras{{"圣天教徒"}}.Lie(1500);
    Act(zud, "draw");
    Wear(戒闻, "空手");
    Act(戒闻, "kneel");
    co_await Receive({.prestige = 200, .items = {Stars(2)}});
    Say(戒闻, "别杀我！我也是替人办事。这圣天教，是[黑袍尊者]叫我立的！");
    Say(zud, "落华寺那个黑袍人？他是谁？");
    Say(戒闻, "不知道。他从不露脸，话也不肯多说一句。银子归我，他只要人。");
    Say(zud, "要人做什么？");
    Say(戒闻, "我问过一回。他看了我一眼，我就再没敢问。");
    Say(zud, "掳来的人，如今都在哪里？");
    Say(戒闻, "密道里的，叫你们放了。早先那几批是他亲自带走的……一个也没见回来。");
    Say(zud, "他们给你磕过头。");
    co_await Say(顾梦瑶, "弈少侠，把剑收了。押他回长安，那些等人回家的，总得听他亲口说一遍。");
    Act(zud, "sheathe");
    Wear(戒闻, "被缚");
    StepTo(戒闻, 380, 0.2f);
    co_await Say(zud, "……起来。回[长安城]。");
    Set(VariableIndex::圣天教主线, 12);
    co_await LeaveFor(CityIndex::长安城, lot);
}

Script TaskShengTianJiao(SecretPlaceLot lot)
{
    if (lot.place.index == SecretPlaceIndex::关中_圣天教密道)
        return TaskShengTianJiaoMiDao(lot);
    return Get(VariableIndex::圣天教主线) == 4 ? TaskTanSuoShengTianJiao(lot) : TaskZhuoNaJieWen(lot);
}
