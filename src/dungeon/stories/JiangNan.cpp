#include "config/names/CharacterIndex.h"
#include "config/names/EnemyGrade.h"
#include "config/names/GameEventType.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "dungeon/stories/Spoils.h"
#include "foundation/effects/PuppetStage.h"
#include "story/Extras.h"

// The dungeons of 江南: the 野狼帮, the spiders and the 罗刹堂.

using namespace Story;
using enum CharacterIndex;

Script TaskGanZouYeLangBang(SecretPlaceLot lot)
{
    const Extras gang{{"帮派弟子刀", "帮派弟子弓"}};
    const Speaker brute(岩刚, "持斧大汉");
    Stand({zud, 顾梦瑶});
    Extras{{"石车"}}.Stand(-10);
    ComeOn(岩刚, 380);
    Act(岩刚, "draw");
    gang.ComeOn(900);
    Extras{{"帮派弟子剑"}}.ComeOn(-1500);
    Narrate("众人扮作客商，推着一车石头进了竹林。走不到半里，一声唿哨，前后都是人。");
    Say(brute, "车留下。人走。");
    co_await Say(zud, "车沉得很。你自己来推。");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::野狼帮岩刚, 1);

    Stand({zud, 顾梦瑶}, {岩刚});
    Extras{.figures = gang.figures, .armed = false}.Stand(900);
    gang.Wear("带伤");
    Act(岩刚, "kneel");
    Say(brute, "不打了。你不是做买卖的。");
    Say(zud, "不是。江南商会的货在哪里？");
    Say(brute, "货给你。我这条命也给你。他们，放走。");
    Say(zud, "方才那一斧，你若不去替那小兄弟挡剑，已经劈着我了。");
    Say(brute, "他十六。他娘托我带着。");
    Say(zud, "我只要货。你这身力气，做什么不好？");
    co_await Say(brute, "那年饿得要死，帮主给了一碗饭。还没还完。");
    StepTo(岩刚, 480);
    Extras{{"货箱"}}.Stand(-60);
    Narrate("他拨开一丛枯竹，从土坑里把货箱全扛了出来。箱上盖着油布，半点没受潮。");
    Say(brute, "十二箱。没开过。");
    Say(zud, "这片竹林，往后别来了。");
    co_await Say(岩刚, "不来了。我叫[岩刚]。欠你一回。");
    GoOff(岩刚, 1.8f);
    gang.GoOff(1.5f);
    co_await Narrate("他把受伤的弟兄背上，领着野狼帮的人走进竹林深处去了。");
    co_await Receive({.items = {MakeItem(ItemIndex::商会货物), Stars(2)}});
    Set(VariableIndex::赶走野狼帮, 2);
    co_await Say(zud, "把货送回南边的[临安城]，交给[孙管家]。这回他总该肯借船了。");
}

static Script TaskDaNaoYeLangBang(SecretPlaceLot lot)
{
    Stand(HeroAndCompanionWith(苏七七, 1), {赵天龙});
    Extras{{"帮派长老", "帮派弟子刀", "帮派弟子弓"}}.Stand(900);
    Say(赵天龙, "哪条道上的？闯我野狼帮的堂口，连张帖子也不递？");
    Say(zud, "你们抓了一位叫晴儿的姑娘。把人交出来。");
    Say(赵天龙, "姑娘？哈！那是只狐狸。想要她肚里的妖丹就直说，装什么好汉。");
    co_await Say(赵天龙, "老子嘴里的肉，还没人抠得出去。关门，给我剁了！");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::野狼帮赵天龙, 1);

    Stand(HeroAndCompanionWith(苏七七, 1), {赵天龙});
    const Extras lad{.figures = {"帮派弟子刀"}, .size = 0.8f, .armed = false};
    DrawAll();
    lad.Stand(60);
    co_await Receive({.prestige = 200, .items = {Stars(1)}});
    Go(赵天龙, {PuppetStage::wings, 0}, 1.2f, 500);
    co_await Narrate("{赵天龙}抓过身边一个小喽啰，往剑尖上一推，自己翻过寨墙跑了。");
    ComeOn(岩刚, 460);
    lad.Act("kneel");
    Act({zud, 苏七七}, "sheathe");
    Narrate("弈长风急忙收剑。一条大汉抢上来，护住了那个吓软了腿的孩子。");
    Say(zud, "{岩刚}。晴儿关在哪里？");
    Say(岩刚, "不在了。帮主把她送了人。");
    Say(zud, "送给了谁？");
    Say(岩刚, "西南，[抚州城]，[汪夫人]。箱子是我抬去的。我不知道里头是人。");
    Say(zud, "一个妇道人家，要妖丹做什么？");
    Say(岩刚, "她不是人，是妖。进她家门的多，出来的少。");
    Say(岩刚, "她使毒。[御毒丹]，一动手就含。伤药，多带。");
    Say(zud, "你说了这些，野狼帮是待不得了。");
    Say(岩刚, "他拿弟兄挡剑。那碗饭，还完了。");
    co_await Say(岩刚, "我回[长乐村]，砍柴。你们，快些。");
    Set(VariableIndex::狐姥姥的委托, 3);
}

static Script TaskXueZhanZhiZhuDong(SecretPlaceLot lot)
{
    Stand(HeroAndCompanionWith(苏七七, 1), {汪夫人, 赵天龙});
    Say(赵天龙, "夫人，就是他们！那小子的剑邪门得很，咱们还是避一避……");
    Say(汪夫人, "避？妾身一路走得那样慢，就是怕几位贵客跟丢了。");
    co_await Say(汪夫人, "赵帮主守住前头。后头么，孩子们已经把门织好了。");
    Flash("毒雾/毒", {-600, -150}, 1200, 6);
    Extras{{"蛛网"}, 1.1f}.Stand(-1500);
    Extras{{"蜘蛛精"}}.ComeOn(-1640);
    Extras{{"蜘蛛长老"}}.ComeOn(1400);
    Narrate("一股甜腥的绿雾贴着地皮漫过来，火把一支接一支矮了下去。");
    Narrate("来路已被蛛丝封死。洞顶亮起无数小红点，八个一簇，正顺着丝往下坠。");
    co_await Say(汪夫人, "开席罢。老规矩，先吃手，剑就拿不成了。");
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::蛛妖女王, "蜘蛛洞");

    Stand(HeroAndCompanionWith(苏七七, 1));
    Extras{{"蜘蛛女王"}, 1.25f}.Lie(380); // she has died in her true shape
    Enter(赵天龙, 1180);
    PutDown("蛛网", 1180, 1.1f);
    Act(赵天龙, "lie");
    Enter("妖丹", -60);
    Flash("灵光/火", {-60, -340}, 160, 4);
    co_await Narrate("{赵天龙}倒在蛛网里，{汪夫人}蜷成了一团。一颗火红的珠子从她袖中滚出来，还是热的。");
    co_await Receive({.items = {MakeItem(ItemIndex::狐妖妖丹), Stars(3)}});
    Stand(HeroAndCompanionWith(苏七七, 0));
    co_await Narrate("洞底吊着几十个丝茧。众人拿剑割开，有的还有气，有的已经轻得像空壳。");
    Stand(HeroAndCompanionWith(苏七七, 0), {苏晴儿});
    Act(苏晴儿, "lie");
    Flash("破茧", {500, -300}, 800);
    Narrate("割到最后一个，里头先滑出一条狐狸尾巴。");
    co_await Say(苏七七, "晴儿姐姐！是七七，七七闻着你了！你睁开眼呀！");
    Act(苏晴儿, "kneel");
    Say(苏晴儿, "七七……你怎么也跑出来了？姥姥要罚的。");
    Say(苏七七, "姥姥说，找着了就不罚。她夜夜给你留着门，自己坐在风口上。");
    Say(苏晴儿, "他浑身是血，我总不能看着他死……他还好么？");
    co_await Say(苏晴儿,
                 "带我回[青丘宫]罢，姥姥的门，别叫她再留着了。……先绕到[长乐村]，好么？我只问他一句话。");
    Set(VariableIndex::狐姥姥的委托, 5);
}

Script TaskHuLaoLao(SecretPlaceLot lot)
{
    return lot.place.index == SecretPlaceIndex::江南_帮派据点 ? TaskDaNaoYeLangBang(lot)
                                                              : TaskXueZhanZhiZhuDong(lot);
}

static Script InterruptTheHandover()
{
    const std::string disc = "逆星盘";
    Stand({}, {暗星, 黑袍尊者});
    LookAt(暗星, 黑袍尊者);
    Hold(暗星, disc);
    Flash("灵光/魔", {590, -50}, 460, 4);
    Say({暗星, "蒙面人"}, "尊者请过目。薛万财把它混在一船茶叶里，属下折了七个人才翻出来。");
    HandTo(黑袍尊者, disc, 1.5f);
    co_await Say(黑袍尊者,
                 "不错，这果然是三魔器之一的[逆星盘]，暗星你果然没令我失望，不枉我帮你登上罗刹堂堂主之位。");
    ComeOn(唐风, -380, 0.6f);
    ComeOn(HeroAndCompanion(), -800, 0.7f);
    LookAt(暗星, 唐风);
    Wear(唐风, "书卷");
    co_await Say(唐风, "且慢。此货由唐家堡承保，单据在此。请二位原物奉还。");
    Wear(唐风, "");
    Say(zud, "（薛老板的货，竟是最后一件魔器！）");
    Say(黑袍尊者, "客人远来辛苦。暗星，替本尊留一留。");
    co_await Say(暗星, "是。罗刹堂留客，向来留得长久。");
    Vanish(disc, 0.2f);
    GoOff(黑袍尊者, 2.4f);
    // They fall from so far above the picture that he is past them when they land.
    Extras killers{.figures = {"杀手匕首", "杀手", "黑衣人"}, .behind = 5400};
    killers.Stand(850);
    killers.behind = 0;
    killers.StepTo(850, 1.5f);
    Narrate("黑袍人把逆星盘拢进袖中，不紧不慢地往北去了。弈长风刚要追，望楼上落下一排黑影，封住了去路。");
    co_await Say(暗星, "这几颗人头没人出价，算我奉送。动手！");
}

Script TaskLuoShaTangQiangHuo(SecretPlaceLot lot)
{
    co_await InterruptTheHandover();
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::暗星, 1);

    Stand(HeroAndCompanionWith(唐风, 1), {暗星});
    const Extras killers{{"杀手匕首", "杀手", "黑衣人"}};
    killers.Stand(850);
    co_await Receive({.prestige = 300, .items = {Stars(2)}});
    Flash("浓烟", {380, -150}, 1000);
    Vanish(暗星);
    Extras{{"血迹"}}.Stand(420);
    killers.GoOff();
    const std::string where = InParty(凛月) ? "" : "，朝[岳阳城西边的山里]去了";
    co_await Narrate("罗刹堂的杀手四散而逃。{暗星}往地上掷了一颗烟丸，烟散时，只剩几点血迹" + where + "。");
    if (InParty(凛月))
    {
        ComeOn(凛月, 380); // from where she has followed them
        Say(凛月, "又叫他跑了。他杀我师父那晚，用的也是这一手。");
        Say(凛月, "[岳阳城西边的山里有条密道]，他只会躲到那里去。陪我走一趟，价钱你开。");
        co_await Say(zud, "嗯！不过还是先追回魔器要紧，得赶紧追上逃走的黑袍尊者。（[黑袍尊者在地图某处]）");
    }
    else
        co_await Say(
            zud, "先别管罗刹堂的这群人，追回魔器要紧，得赶紧追上逃走的黑袍尊者。（[黑袍尊者在地图某处]）");
    Set(VariableIndex::前往西蜀, 4);
    Set(VariableIndex::追杀暗星, 1);
}

static Script CornerAnXing()
{
    if (!InParty(凛月))
    {
        Stand(HeroAndCompanion(), {暗星});
        co_await Say(暗星, "追到这里来，是嫌命长。这条道没几个人认得，埋你们正合适。");
        co_return;
    }
    Stand(HeroAndCompanionWith(凛月, 0), {暗星});
    Say(暗星, "师妹。这条道，师父果然也告诉了你。他到底还是偏心。");
    Say(凛月, "他告诉我，是叫我哪天你落了难，好来这里接你。");
    co_await Say(暗星, "……人都死了，说这些做什么。是谁雇的你？我出双倍。");
    Act(凛月, "draw");
    co_await Say(凛月, "这一单，不收钱。拔刀。");
}

Script TaskZhuiShaAnXing(SecretPlaceLot lot)
{
    co_await CornerAnXing();
    co_await Win(lot, EnemyGrade::BOSS, GameEventType::暗星密道, 1);

    Stand(InParty(凛月) ? HeroAndCompanionWith(凛月, 0) : HeroAndCompanion(), {暗星});
    DrawAll();
    Act(暗星, "lie");
    if (InParty(凛月))
        co_await Say(凛月, "师父，叛徒死了。用的是你教我们两个的头一招。……账清了。");
    Act({zud, 凛月}, "sheathe");
    co_await Receive({.items = {MakeItem(ItemIndex::宝库钥匙), Stars(3)}});
    ShowHandOver(暗星, zud, ItemIndex::宝库钥匙); // he holds it while it is spoken of
    Set(VariableIndex::追杀暗星, 3);
    if (RelationshipWith(凛月) < 3)
    {
        co_await Say(zud, "（钥匙柄上一层水锈。[岳阳城]东边倒有道[瀑布]，罗刹堂的宝库，莫非就在后头？）");
        co_return;
    }
    if (!InParty(凛月))
    {
        // She has followed this trail on her own.
        ComeOn(凛月, -1230, 1.4f);
        co_await Narrate("来路上又有脚步声。是凛月。她看了看地上的人，把拔出一半的匕首推回鞘里。");
    }
    LookAt(zud, 凛月);
    LookAt(凛月, zud);
    co_await Say(凛月, "弈少侠，这个[宝库钥匙]是打开罗刹堂宝库的钥匙，"
                       "师父曾经跟我说过那个[宝库就在岳阳城东边的瀑布里]。");
}
