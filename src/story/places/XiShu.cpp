#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 渝州城, where the road from 江南 ends, and the streets of the demons' 九黎城.

using namespace Story;
using enum CharacterIndex;

namespace
{

// The people of 九黎城, who look like anybody but for their horns.
void PutOutTheSauce()
{
    Extras{{"酱缸"}, 0.86f, true, 60}.Stand(1080);
    Extras{.figures = {"老妪长角"}, .armed = false, .behind = 60}.Stand(1440);
}

void LetPeoplePass()
{
    const Extras carrier{.figures = {"男子长角"}, .armed = false}, yoke{{"水担"}};
    const Extras child{.figures = {"角童"}, .armed = false}, hen{{"芦花鸡"}};
    for (const Extras& comes : {carrier, yoke})
    {
        comes.Stand(-2100);
        comes.StepTo(-1640, 1.6f);
    }
    hen.Stand(2100);
    child.Stand(2500);
    hen.StepTo(-1060, 3.2f);
    child.StepTo(-1300, 3.7f);
}

Script ArriveAmongDemons()
{
    Stand(HeroAndCompanionWith(紫夜, 1), {薛万财});
    PutOutTheSauce();
    Say(薛万财, "到了，这就是[九黎城]。薛某还有几笔账要收，先走一步。出了事，可别说认得我。");
    co_await Say(zud, "嗯，多保重！");
    GoOff(薛万财);
    StepTo(zud, 380, 1.2f);
    StepTo(紫夜, -380, 1.2f);
    StepTo(Companion(), -800, 1.2f);
    LetPeoplePass();
    Narrate("薛万财走后，众人在城里转了一圈。有人挑水，有人晒酱，一个孩子追着鸡从脚边跑过。");
    Say(zud, "除了头上多对角，同永安城没什么两样。");
    Say(紫夜, "在人间住了几千年，吃人间的米，连魔气都退化了，可不就过成人了。");
    Say(zud, "魔气退化？");
    Say(紫夜, "魔气和灵气，是火和水。寻常魔族泡在灵气里，一代比一代淡，末了就只会晒酱。");
    Say(紫夜, "只有[魇魔族]不怕。别家的本事是胎里带的，他们的是自己一点点炼出来的。");
    Say(紫夜, "炼出来的东西泡不掉。便是搁在人间，也一分不减。");
    Say(紫夜, "还特别能活，几万年都不死。你紫姨小时候不肯睡觉，奶娘就拿他们吓我。");
    Say(zud, "哦，原来如此，长见识了！");
    Say(zud, "眼下这九黎城熟悉得也差不多了，该办正事了，去魔渊重启封印吧。");
    Say(紫夜, "路我问了晒酱的。一直往东，[魔渊]在湖心，有漩涡拦着，得求湖东[茅草屋]的老头。");
    co_await Say(紫夜, "不过先陪你紫姨去趟[九黎主城]，讨剑，打听[破界珠]。等渊封了，呼延昭还肯给咱们开门？");
    Complete(GameTaskIndex::前往九黎城);
    Accept(GameTaskIndex::开启魔渊封印);
    Set(VariableIndex::前往九黎城, 3);
    Set(VariableIndex::广野原主线, 1);
}

// 薛万财's cart drives up. Horse and cart are two puppets, kept apart by the length of the shafts.
void DriveUp()
{
    constexpr float shafts = 595, stop = 920;
    for (const auto& [part, behind] : {std::pair("辕马", 0.f), {"镖车", shafts}})
    {
        const Extras team{{part}};
        team.Stand(PuppetStage::wings + behind);
        team.StepTo(stop + behind, 1.2f);
    }
}

Script HearOfWar()
{
    Stand({zud, 顾梦瑶});
    constexpr float onTheWall = 210;
    PutDown("城垛", 1540);
    Extras{{"九黎勇士枪", "九黎勇士弓", "九黎勇士"}, 0.8f, true, onTheWall}.Stand(1240);
    constexpr float onHisShoulder = PuppetStage::floor + 400;
    const Extras buyer{.figures = {"男子长角"}, .armed = false};
    const auto carryItOff = [&buyer](float seconds)
    {
        buyer.GoOff(seconds);
        Go("包袱", {PuppetStage::wings - 40, onHisShoulder}, seconds);
    };
    Enter("包袱", {300, onHisShoulder});
    buyer.Stand(340);
    carryItOff(9);
    co_await Say(zud, "买米的不问价，扛起来就走。城头一个垛口站着一个兵。我们才走了几天？");
    carryItOff(0.4f); // out of the way
    DriveUp();
    ComeOn(薛万财, 380, 0.6f);
    Say(薛万财, "弈少侠！还在街上站着？快找个屋子待着，这几日千万别出城。");
    Say(zud, "薛老板，出什么事了？");
    Say(薛万财, "打起来了！魔君点齐了人马，同中原各派在[东北边的结界]那儿撞上，尸首把山口都填平了。");
    Say(薛万财, "魔君的亲卫隔河列阵，只一处浅滩蹚得过去，过去的一个也没回来。那些人什么也不怕，就怕火。");
    Say(顾梦瑶, "怕火便好。火一起，人自己会散，两边都少死几个。");
    Say(顾梦瑶, "[牛半山]点，我来扇，[夏菡柳]传，[苏七七]添柴。四个人凑齐了，才烧得起来。");
    Say(薛万财, "薛某的细软已经装了车，马都没卸。听我一句，你们也把鞋穿着睡。");
    co_await Say(zud, "唉~正派和魔族就一定要拼个你死我活吗？必须阻止他们，去广野原与中原地区交界处看看吧。");
    Complete(GameTaskIndex::返回九黎城);
    Accept(GameTaskIndex::阻止魔族交战);
    Set(VariableIndex::广野原主线, 5);
}

Script TheDemonLordsBargain()
{
    co_await Overlay("数天前……", "厅堂/九黎城");
    Stand({呼延昭, 申屠狂});
    ComeOn(古魔领主炎, 620);
    Say(古魔领主炎, "魔君呼延昭，与我做个交易如何？");
    Say(呼延昭, "魔界来的东西，也配同本君谈买卖？趁门还开着，滚。");
    co_await Say(古魔领主炎, "哈哈哈！先瞧瞧本座手里是什么，再撵不迟。");
    Flash("灵光/魔", {150, -40}, 560, 3);
    Enter("逆星盘", {150, -60});
    Say(呼延昭, "[逆星盘]！！！竟然在你手中！");
    co_await Say(古魔领主炎, "三件魔器，你只差这一件。凑齐了，还有谁敢动你的族人？如今可有兴致了？");
    StepTo(呼延昭, -200);
    Say(呼延昭, "……你要什么？");
    Say(古魔领主炎,
        "我把这个[逆星盘]给你，你帮我打开魔渊的封印，有九黎剑之力加上三魔器，此事对你应该不难吧。");
    co_await Say(呼延昭, "哼，那当然！");
    HandTo(呼延昭, "逆星盘", 0.6f);
    co_await Say(古魔领主炎, "好，那此事就这么定了！");
}

Script HearWhoOpenedTheAbyss()
{
    Stand({zud, 顾梦瑶, 紫夜}, {薛万财});
    Narrate("在九黎城中找到了薛万财，向其打听魔渊以及九黎城的情况。");
    co_await Say(薛万财, "嘘~这件事我听魔君身边的亲信提起过，我告诉你，你可要替我保密……");
    co_await TheDemonLordsBargain();
    co_await Later("众人听完薛万财的讲述……");
    Say(薛万财, "事情大概就是这么个情况。");
    Say(zud, "三件魔器都叫呼延昭凑齐了。拿这个换一道门，薛老板，古魔赚在哪里？");
    Say(薛万财, "薛某拨了三天算盘，没算出来。倒是魔君前日点了兵，打[洛阳]的正武派去了。那一城的百姓，唉。");
    Say(zud, "什么？竟有此事？那我们得赶紧前往洛阳！");
    Say(薛万财, "慢着！薛某在洛阳有间铺子，今早飞回一只鸽子：大街叫拒马和货箱堵死了，亲兵都在里头。");
    co_await Say(顾梦瑶,
                 "百姓还在街上，得给他们开条路。亲兵缩在拒马后头，挤作一团。他们怕火，正好点上一把。");
    Accept(GameTaskIndex::阻止洛阳正魔大战);
    // Not Story::Complete, which would take the two artefacts that the task asks for.
    if (const GameTaskPtr tooLate = GameParty::GetAcceptTask(GameTaskIndex::加固魔渊封印))
        GameParty::Complete(tooLate);
    Set(VariableIndex::正魔恩怨, 1);
    Set(VariableIndex::魔劫降临主线, 6);
}

Script StopTheRaid()
{
    Stand({});
    const Extras fleeing{.figures = {"女子长角", "角童", "老翁长角"}, .armed = false},
        slain{.figures = {"农夫长角"}, .armed = false}, pack{{"古魔刀", "古魔叉"}, 1};
    slain.Lie(-160);
    fleeing.Stand(-560);
    fleeing.GoOff(10);
    ComeOn(古魔, 500, 1.2f);
    pack.ComeOn(1060, 1.4f);
    Flash("爆焰/魔", {1300, 0}, 1100, 4);
    co_await Narrate("众人进入九黎城只见城中百姓正在四处逃命，一群古魔正在大肆屠戮城中百姓……");
    ComeOn(HeroAndCompanion(), -380, 0.4f);
    co_await Say(zud, "这古魔竟然已经闯进九黎城了，他们的野心果然不小，得阻止他们！");
    co_await Win(GameEventType::冰魔_魔, "九黎城", BackTo::Map);
    Set(VariableIndex::保护九黎城支线, 1);
    co_await Receive({.prestige = 500, .items = {MakeItem(ItemIndex::星石)}});
    Stand(HeroAndCompanion());
    Extras{{"古魔刀"}, 1}.Lie(1300);
    Say(zud, "这条街清了，别处还在喊。闹成这样，怎么不见呼延昭出来？");
    Say(zud, "是了。他手里没了剑，后心那一掌也没养好。");
    co_await Say(zud, "之前答应过申屠前辈要保全魔族，我们去主城看下吧。");
    ComeOn(魔族统领, 380, 0.8f);
    Wear(魔族统领, "带伤");
    Say(魔族统领, "君上退进了主城大殿，叫[古魔领主冰]堵在里头。那厮不急着杀他，要等他自己跪下。");
    Say(魔族统领, "你也见过君上。这一等，怕要等到殿塌。少侠不必今日就去拼命。");
    co_await Say(魔族统领,
                 "殿里冻得斧子粘手，我的人进去一个，躺下一个。没有七十年功力，没带够伤药，别推那扇门。");
}

std::vector<CharacterIndex> TangsOfTheParty()
{
    std::vector tangs{唐风, 唐果, 唐彬};
    std::erase_if(tangs, [](CharacterIndex tang) { return !InParty(tang); });
    return tangs;
}

} // namespace

Script CheckCityEventYuZhou()
{
    if (Get(VariableIndex::前往西蜀) != 7)
        co_return;
    const GameTaskPtr goods = MakeTask(GameTaskIndex::薛万财备货);
    const std::vector<CharacterIndex> tangs = TangsOfTheParty();
    std::vector hosts = tangs; // who are at home here
    hosts.insert(hosts.begin(), 薛万财);
    Stand(HeroAndCompanion(), hosts);
    Extras{{"镖车"}, 0.92f, true, 90}.Stand(0);
    Say(薛万财, "闻见花椒味没有？[渝州城]到了。过几日薛某要往魔族的[九黎城]走一趟货，几位正好同路。");
    Say(zud, "也好，那就有劳薛老板了。");
    Say(薛万财, "好说。只是车还没装满，半车货过关，魔族要起疑的。少侠横竖闲着，替我备点货？");
    Say(薛万财, "我需要一些" + goods->taskItems.at(0)->ColorName() +
                    "，这东西在东边的[西蜀_上古遗迹]中能采集到，找这东西对其他人来说很危险，"
                    "但我想对弈少侠来说应该没啥问题。");
    Say(zud, "好，我们就帮你去[西蜀_上古遗迹]走一遭。");
    co_await Say(薛万财, "那就多谢弈少侠了！");
    Complete(GameTaskIndex::前往西蜀);
    GameParty::AcceptTask(goods);
    Set(VariableIndex::前往西蜀, 8);
    Set(VariableIndex::前往九黎城, 1);

    GoOff(薛万财);
    for (int place = 0; const CharacterIndex tang : tangs)
    {
        StepTo(tang, PuppetStage::Mark(place), 1 + 0.2f * static_cast<float>(place));
        ++place;
    }
    const std::string who = tangs.size() > 2 ? "我们三个" : tangs.size() > 1 ? "我们两个" : "在下";
    Say(唐风, "弈少侠，[唐家堡]就在城里。这趟镖出了岔子，" + who + "得回去向堡主领罚，只能送到这里了。");
    Say(唐风, "蜀中凶兽皮厚，便有六十年功力，光靠刀快也不顶用。敝堡弟子入山，先镶满一盘同属的[魂石]。");
    co_await Say(唐风, "以后若是有用得着的地方，可以来唐家堡找我们，后会有期！");
    GameParty::ExpelCharacter(tangs);
}

Script CheckCityEventJiuLi()
{
    const bool isRaided = Get(VariableIndex::正魔恩怨) >= 2 && Get(VariableIndex::最终决战) <= 5 &&
                          Get(VariableIndex::保护九黎城支线) == 0;
    if (Get(VariableIndex::前往九黎城) == 2)
        co_await ArriveAmongDemons();
    else if (Get(VariableIndex::广野原主线) == 4)
        co_await HearOfWar();
    else if (Get(VariableIndex::魔劫降临主线) == 5)
        co_await HearWhoOpenedTheAbyss();
    else if (isRaided)
        co_await StopTheRaid();
}
