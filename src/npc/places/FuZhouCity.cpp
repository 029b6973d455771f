#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 抚州城: a widow who is a spider, and the merchant 薛万财, wherever his trade has taken him since.

using namespace Story;
using enum CharacterIndex;

namespace
{

void ShowTheBlade()
{
    Stand(HeroAndCompanion(), {薛万财});
    Hold(薛万财, "剑身");
}

void NameThePriceOfTheBlade()
{
    ShowTheBlade();
    Say(薛万财, "这截断剑是薛某压箱底的宝贝，原是不卖的。少侠既然喜欢，交个朋友，十万两。");
}

Script BargainForTheBlade()
{
    Say(薛万财, "客官要什么只管开口。薛某从西蜀渝州一路卖到江南，天上飞的，土里埋的，都有价。");
    NameThePriceOfTheBlade();
    Say(zud, "十万两？？？");
    Say(薛万财, "看来几位出门走得急，没带零钱。不妨事，银子有银子的买法，本事有本事的买法。");
    Say(薛万财, "抚州城东南的[青丘宫]住着一窝狐妖，听说她们有种[驻颜丹]，吃了之后能让人变得年轻漂亮！");
    Say(薛万财, "薛某胆子小，不敢上门。几位讨得一颗来，这截剑便拿走，一文不收。");
    Say(zud, "好，一言为定！");
    co_await Say(薛万财, "那就等你们的好消息了！");
    Accept(GameTaskIndex::获取驻颜丹);
    Set(VariableIndex::寻找轩辕剑, 2);
}

Script TradeThePillForTheBlade()
{
    ShowHandOver(zud, 薛万财, ItemIndex::驻颜丹);
    co_await Say(zud, "你要的驻颜丹，我已经拿到了。");
    Hold(薛万财, "剑身");
    HandTo(zud, "剑身");
    co_await Say(薛万财, "狐狸嘴里的东西也掏得出来，好本事！薛某说过的话没有不算的，剑归你了。");
    Complete(GameTaskIndex::获取驻颜丹);
    co_await Receive(MakeItem(ItemIndex::轩辕剑身));
    PartWith(薛万财, ItemIndex::轩辕剑身);
    Set(VariableIndex::寻找轩辕剑, 3);
    co_await Say(zud, "剑柄剑身都齐了，断口一丝不差。这就出海，送去给[蓬莱仙人]。");
}

Script OverhearTheEscort()
{
    const Speaker escort(唐风, "年轻镖师");
    Stand({薛万财}, {唐风});
    Say(escort, "我赶到接货的地方，只晚了一步。送货的人血还没凉，箱子已经叫人抬走了。");
    Say(薛万财, "那是[九黎城]的主顾花大价钱定下的！丢了它，你我倾家荡产也赔不起。看清是谁没有？");
    Say(escort, "追上去过了几招。都蒙着脸，可刀刀反手抹喉，是[罗刹堂]的路数。");
    Say(escort, "罗刹堂拿命换钱，死一个补一个。唐家堡三百口人，舍不得这么换。");
    co_await Say(薛万财, "哎呀，那这事可就难办了呀。");
}

Script AskTheWayWest()
{
    StepTo({薛万财, 唐风}, 380);
    ComeOn(HeroAndCompanion(), -380);
    if (InParty(凛月))
        ComeOn(凛月, -1220);
    Say(zud, "薛老板，你怎么在这，可让我一顿好找！");
    Say(薛万财, "原来是弈少侠，找老夫何事啊？");
    Say(zud, "我们要去魔族的广野原，听说只有西蜀有路。想请薛老板带我们入蜀。");
    Say(薛万财, "莫说西蜀，一直送到[九黎城]门口也使得。只是这心口疼起来，走不得远路。");
    Say(zud, "要什么药，薛老板直说吧。");
    Say(薛万财, "痛快！有批要紧的货，叫罗刹堂劫了。货一回来，这病立时就好。");
    if (InParty(凛月))
        Say(凛月, "罗刹堂……");
    co_await Say(薛万财, "这位是唐家堡的[唐风]，同那伙人交过手。叫他跟几位一道去，也多个帮手。");
}

Script ReuniteTheTangs()
{
    const bool leavesNoRoom = InParty(凛月);
    ComeOn(唐果, leavesNoRoom ? -1640 : -1220, 0.5f);
    ComeOn(唐彬, leavesNoRoom ? 1220 : -1640, 0.6f);
    co_await Say(唐果, "风哥！你怎么也在这儿？这下咱们唐家的人可凑齐了！");
    LookAt(唐风, 唐彬);
    Say(唐彬, "啊哈哈，是啊！这下我们无敌了呀！");
    Say(唐风, "……");
    co_await Say(唐风, "阿果、阿彬你们怎么会和弈少侠一起？");
    LookAt(唐风, 唐果);
    co_await Say(唐果, "这个嘛，说来话长，说了你又要告诉堡主。不说了，正事要紧！");
    Favor(唐风, 30);
    co_await Say(薛万财, "都是熟人，那更好了。罗刹堂该在[岳阳城]南边，几位收拾停当便动身吧。");
}

Script ReportTheLoss()
{
    Narrate("众人向薛万财说明了情况……");
    Say(薛万财, "连古魔都招来了？这哪里是货，分明是催命符。罢了，薛某认赔，只当破财消灾。");
    Say(薛万财, "货没回来，几位却是真拿命拼过。薛某这就回西蜀，少侠跟着我的车走吧。");
    Say(zud, "那就多谢薛老板了。");
    co_await Say(薛万财, "从这往西就能到西蜀，准备好我们就出发吧。");
    Set(VariableIndex::前往西蜀, 7);
    Complete(GameTaskIndex::抢回薛万财的货);
}

Script LoadTheCarts()
{
    Stand(HeroAndCompanion(), {薛万财});
    Extras{{"镖车"}}.Stand(960);
    const GameTaskPtr task = GameParty::GetAcceptTask(GameTaskIndex::薛万财备货);
    if (!task)
    {
        co_await Say(薛万财, "车还没装满呢。劳少侠去东边的[西蜀_上古遗迹]，替薛某采些[混沌魔气]来。");
        Accept(GameTaskIndex::薛万财备货);
        co_return;
    }
    co_await Say(薛万财, "需要的货物凑齐了吗？");
    const Option handIn("提交货物", GameParty::IsItemEnough(task->taskItems));
    if (co_await Choose(handIn, "暂不提交") != 0)
        co_return;
    ShowHandOver(zud, 薛万财, ItemIndex::混沌魔气);
    Say(薛万财, "弈少侠果然厉害，这么快就弄到这么多货！");
    Say(薛万财, "薛某这头也打点得差不多了，这就上[九黎城]。附耳过来，这条路出了门我可不认。");
    co_await Say(薛万财,
                 "渝州城[西南的山壁]有条密道，认准一棵[蓝叶子的树]。穿过去一直往北，便是魔族的广野原。");
    Accept(GameTaskIndex::前往九黎城);
    Complete(GameTaskIndex::薛万财备货);
    Set(VariableIndex::前往九黎城, 2);
}

Script GreetACustomer()
{
    co_await Say(薛万财, "薛某西蜀人，到江南来做点小本买卖。多小？也就十来条船。");
    if (Get(VariableIndex::寻找轩辕剑) == 1)
        co_await Say(zud, "（那截[轩辕剑身]多半就在他手里。蓬莱仙人说过，得自己[开口索要]。）");
    FirstTalkFavor(薛万财);
}

// Gives up the errands of a client who is gone, since they could never be handed in.
void DropErrandsOf(CharacterIndex client)
{
    for (const GameTaskPtr& task : GameParty::GetEntrustTasks())
        if (task->client == client)
            GameParty::GiveUpRandomTask(task);
}

Script UnmaskTheWidow()
{
    Say(顾梦瑶, "死到临头，还有心思勾人。夫人，袖子里那六只手不闷得慌么？现形吧！");
    co_await Say(汪夫人, "原来是摸清了底细才来的。也好，省得妾身挨个下帖子。都留下吧！");
    co_await Win(GameEventType::汪夫人, "洛阳城");
    Stand({zud, 顾梦瑶}, {汪夫人});
    Wear(汪夫人, "带伤");
    co_await Say(汪夫人, "好狠的心……等妾身把那颗狐狸的妖丹化尽了，再来请你们。到时候，可别推说有事。");
    const Extras spider{{"蜘蛛女王"}, 1.25f};
    Vanish(汪夫人);
    spider.Stand(480);
    spider.Act("skill2");
    const Extras web{{"蛛网"}, 1.3f};
    web.Stand(-580);
    co_await Narrate("汪夫人化作的巨蛛张口一吐，大网当头罩下。等众人割开蛛丝，它已翻过城墙去了。");
    spider.GoOff(0.6f);
    web.GoOff(0);
    PutDown("黑血", -580, 1.6f); // where the silk has burnt the ground
    Say(zud, "它带着伤往西边山里去了，定是逃回[江南_蜘蛛洞]。晴儿姑娘多半也在那里，快追！");
    co_await Say(顾梦瑶, "站住。它吐的丝，把地砖都蚀黑了。你要追，带足[御毒丹]，见了它先含药，再拔剑。");
    Set(VariableIndex::狐姥姥的委托, 4);
    DropErrandsOf(汪夫人);
}

} // namespace

// Never Yes: he doesn't give the blade away as a favour, but only trades it for the pill.
ScriptOf<Consent> AskXueWanCaiForBlade()
{
    const int progress = Get(VariableIndex::寻找轩辕剑);
    if (progress == 1)
        co_await BargainForTheBlade();
    else if (progress == 2 && Get(VariableIndex::狐姥姥的委托) == 6)
        co_await TradeThePillForTheBlade();
    else if (progress >= 2)
    {
        ShowTheBlade();
        co_await Say(薛万财, "别那么心急，你帮我把事情办妥了，这[轩辕剑身]自然是你的！");
    }
    else
    {
        NameThePriceOfTheBlade();
        Say(zud, "十万两？你抢劫呢？");
        co_await Say(薛万财, "唉，不识货！你嫌贵那就算了吧。");
    }
    co_return Consent::Done;
}

Script HearOfTheStolenGoods()
{
    co_await OverhearTheEscort();
    co_await AskTheWayWest();
    if (InParty(唐果) && InParty(唐彬))
        co_await ReuniteTheTangs();
    else
        co_await Say(唐风, "有劳诸位。罗刹堂该在[岳阳城]南边，诸位准备妥当，在下随时可以动身。");
    GameParty::RecruitCharacter(唐风);
    Accept(GameTaskIndex::抢回薛万财的货);
    Set(VariableIndex::前往西蜀, 3);
}

Script TalkWithWuXueWanCai()
{
    const bool wantsThePill = Get(VariableIndex::寻找轩辕剑) == 2;
    const int west = Get(VariableIndex::前往西蜀), demons = Get(VariableIndex::前往九黎城);
    if (wantsThePill && Get(VariableIndex::狐姥姥的委托) == 6)
        co_await TradeThePillForTheBlade();
    else if (wantsThePill)
        co_await Say(薛万财, "[驻颜丹]的事，全仗少侠了。一手交丹，一手交剑，薛某连匣子都擦好了。");
    else if (west >= 1 && west <= 5)
        co_await Say(薛万财, "弈少侠，那批货就拜托你们了！");
    else if (west == 6)
        co_await ReportTheLoss();
    else if (demons == 1)
        co_await LoadTheCarts();
    else
        co_await GreetACustomer();
}

Script TalkWithWangFuRen()
{
    Say(汪夫人, "少侠这一身筋骨，啧。妾身若有这样一位夫君，一定缠得紧紧的，哪儿也不放他去。");
    Say(汪夫人, "得空常来坐坐呀。妾身那宅子深，来过的客人，没有一个舍得走的。");
    if (Get(VariableIndex::狐姥姥的委托) == 3)
        co_await UnmaskTheWidow();
    else
        co_await Say(zud, "……");
}

Script TalkWithHeSongMing()
{
    Stand(HeroAndCompanion(), {何松明});
    Extras{{"瓜车"}}.Stand(860);
    Say(何松明, "今年地里的西瓜大丰收，真是没白忙活！");
    Say(何松明, "卖得就剩车底这些了，拉回去还费牛。几位抱去尝尝，个个沙瓤，不甜你回来骂我！");
    co_await Say(zud, "多谢，那在下就却之不恭了。");
    co_await Receive(MakeItem(ItemIndex::西瓜, 20));
    FirstTalkFavor(何松明);
}
