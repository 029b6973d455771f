#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// The streets of 洛阳城: a delivery, and the day on which the demons come.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script DeliverTheArms()
{
    Stand(HeroAndCompanionWith(黎暮芸, 1), {商人});
    const Extras cart{{"镖车"}};
    cart.Stand(-1650);
    co_await Narrate("进了洛阳，黎暮芸寻到那位富商，开箱验了货，又把收来的银子全咬了一遍。");
    GoOff(商人);
    cart.GoOff();
    co_await Say(黎暮芸, "货清了，钱也清了，痛快！走，回[落霞山庄]，跟我爷爷交差去。");
    Set(VariableIndex::落霞山庄运货, 4);
}

void FightInTheStreet()
{
    Stand({});
    constexpr struct
    {
        const char *one, *other;
        float x;
    } pairs[] = {
        {"正派弟子刀", "魔族枪", -1500}, {"帮派弟子枪", "魔族勇士", -100}, {"正派弟子剑", "魔族刀", 1180}};
    for (const auto& [one, other, x] : pairs)
    {
        Extras{{one}}.Stand(x);
        Extras{{other}}.Stand(x + 420);
        LookAt(one, other);
        LookAt(other, one);
        Spar(one, other, onAndOn);
    }
    const Extras fleeing{
        .figures = {"老妪", "男子", "女童", "农夫"}, .size = 0.84f, .armed = false, .behind = 110};
    fleeing.Stand(200);
    fleeing.GoOff(7);
}

Script StepBetweenTheArmies()
{
    FightInTheStreet();
    co_await Caption("洛阳城里四处起火，百姓哭喊奔逃。\n各派弟子与魔族，正一条街一条街地厮杀。", 0);
    Stand({zud, 顾梦瑶, 封玲露});
    const Extras fleeing{.figures = {"女子", "老翁", "男童", "商人"}, .armed = false};
    fleeing.Stand(320);
    fleeing.GoOff(9);
    co_await Say(zud, "街上没有呼延昭。他要找的是岳千山，去正武派！");
    LookAt(zud, 顾梦瑶);
    co_await Say(顾梦瑶, "大街封了，东西两头各有一个口子。咱们分两路，哪头也别空着。");
    Stand({});
    ShowPicture("擂台-兵火");
    Stand({岳千山, 陆鼎天}, {呼延昭, 申屠狂, 炎舞});
    const Extras elders{{"正派长老", "帮派长老"}}, raider{{"魔族勇士"}};
    elders.Stand(-1160);
    raider.Stand(-1800);
    LookAt(elders.figures, raider.figures[0]);
    StepTo(岳千山, -210, 0);
    StepTo(呼延昭, 210, 0);
    DrawAll();
    Spar(呼延昭, 岳千山, onAndOn);
    Spar(raider.figures[0], elders.figures[1], onAndOn);
    co_await Narrate("四面都是火，惨叫声分不出是哪一边的。岳千山、陆鼎天和几位掌门背靠着背，还在苦撑。");
    raider.GoOff(0.5f);
    elders.GoOff(1.4f);
    ComeOn(zud, -1500);
    co_await Wait(0.6f); // until he is seen
    co_await Say(zud, "（九黎剑，再加三件魔器。他们挡不了十招了。）");
    Flash("刀光/魔", {-200, -100}, 900);
    StepTo(岳千山, -1250, 0.4f, 160);
    StepTo(陆鼎天, -1650, 0.4f, 160);
    StepTo(zud, -300, 0.4f);
    ComeOn(顾梦瑶, -760, 0.7f);
    DrawAll();
    LookAt(zud, 呼延昭);
    Act(呼延昭, "raise");
    Narrate("九黎剑再度举起时，剑下已换了人。");
    co_await Say(呼延昭, "你到底还是站在那一边。弈长风，这一回，本君不会再留手。");
}

const Extras horde{.figures = {"魔族勇士", "魔族枪", "魔族弓"}, .size = 0.86f, .behind = 150};

Script SeeTheDemonLordFall()
{
    Act(呼延昭, "kneel");
    Flash("通天/金", {0, PuppetStage::floor + 75}, 1100, 8);
    const Extras cauldron{{"神农鼎"}};
    cauldron.Stand(0);
    Enter("女娲石", {0, 150});
    Narrate("轩辕剑、女娲石、神农鼎一齐亮起，九黎剑到底低了下去。");
    co_await Narrate("呼延昭拄着剑，半身是血。弈长风也快站不直了。");
    Vanish({"神农鼎", "女娲石"}, 0.3f);
    PutOut("通天/金");
    horde.StepTo(1060, 1);
    allSects.ComeOn(-560, 0.9f);
    Narrate("各派见魔君受挫，发一声喊，反扑上来，把魔族逼到了墙角。");
    Say(zud, "退兵吧。再打下去，跟你来的人，一个也回不了家。");
    co_await Say(呼延昭, "退？退回去，等他们再杀上门来？本君还提得动剑！");
    StepTo(申屠狂, 60);
    StepTo(呼延昭, 620);
    LookAt(申屠狂, 呼延昭);
    Act(申屠狂, "sheathe");
    co_await Wait(0.7f);
    Act(申屠狂, "bar");
    Narrate("他还要上前，申屠狂横身挡住了他。");
    co_await Say(申屠狂, "君上！广野原的老小，还等着你回去。你带他们走，老夫断后。");
    ComeOn(岳千山, 1050, 0.3f);
    co_await Wait(0.35f);
    Act(岳千山, "prop");
    Flash("爆焰/魔", {760, -80}, 600);
    Wear(呼延昭, "失剑");
    Act(呼延昭, "death");
    Wear(岳千山, "九黎剑");
    Act(岳千山, "draw");
    Enter("三魔器", {620, 40});
    Go("三魔器", {1050, 260}, 0.8f);
    co_await Narrate("呼延昭略一迟疑，后心已中了一掌。岳千山不知何时绕到他身后，劈手夺过九黎剑和三件魔器。");
    Vanish("三魔器", 0.3f);
    StepTo(炎舞, 700, 0.3f);
    co_await Wait(0.35f);
    Go({呼延昭, 炎舞}, {PuppetStage::wings, 500}, 0.7f, 400);
    horde.GoOff(0.9f);
    allSects.StepTo(-160, 0.6f);
    LookAt(申屠狂, allSects.figures[0]);
    StepTo(申屠狂, 260, 0.4f);
    Act(申屠狂, "draw");
    Narrate("炎舞背起昏死的呼延昭，越墙而去。申屠狂没有走，转身堵住了围上来的人。");
    co_await Say(岳千山, "除恶务尽。今日放走一个，来年便要多死一城百姓。");
    LookAt(申屠狂, 岳千山);
    StepTo(zud, 1550, 0.5f, 420);
    LookAt(岳千山, zud);
    co_await Narrate("他提剑要追炎舞。人影一闪，弈长风拦在了墙下。");
    Spar(zud, 岳千山, onAndOn);
    co_await Caption("两柄神兵绞在一处，火星落了一墙。\n墙外，炎舞的脚步一声比一声远。");
}

Script HearTheLastWish()
{
    Stand({申屠狂}, {zud, 岳千山});
    Wear(申屠狂, "插剑");
    Wear(zud, "带伤");
    Wear(岳千山, "九黎剑");
    allSects.Stand(-820);
    DrawAll();
    Act(申屠狂, "hurt");
    LookAt(zud, 岳千山);
    Spar(zud, 岳千山, 1);
    co_await Wait(0.9f);
    LookAt(zud, 申屠狂);
    co_await Narrate("百忙中弈长风回头一望：申屠狂身上插着三柄剑，还站在那里。");
    LookAt(zud, 岳千山);
    Spar(zud, 岳千山, 1);
    co_await Wait(0.4f);
    LookAt(zud, 申屠狂);
    GoOff(岳千山, 0.6f);
    StepTo(zud, 100, 0.4f);
    Act(zud, "sheathe");
    co_await Narrate("他一剑逼开岳千山，奔过去扶住了老人。");
    Act(申屠狂, "sheathe");
    Act({申屠狂, zud}, "kneel");
    Say(申屠狂, "别费真气了。老夫的伤，老夫知道。");
    Say(申屠狂, "小子，老夫放过你几回，从没讨过人情。今日要讨一回了。");
    Say(zud, "前辈请说。只要我做得到。");
    Say(申屠狂, "魔族也是爹生娘养的。昭儿性子硬，不会求人。哪天他们有难，你……拉一把。");
    Say(zud, "我答应你。");
    co_await Say(申屠狂, "好。你们弈家的人，说话算数。老夫……歇了。");
    Act(申屠狂, "lie");
    co_await Narrate("那只手从弈长风腕上滑了下去。");
}

// Two demons carry 申屠狂 away, one at his head and the other at his feet.
Script CarryHimOff()
{
    constexpr struct
    {
        const char* who;
        float x, lifted, carried;
    } procession[] = {{"魔族勇士", -800, 0, 0}, {"申屠狂", -410, 170, 200}, {"魔族部众", -40, 0, 0}};
    for (const auto& [who, x, lifted, carried] : procession)
        Go(who, {x, PuppetStage::floor + lifted}, 0.9f);
    co_await Wait(0.8f);
    Act(申屠狂, "lie"); // or he would stand up before they carry him off
    for (const auto& [who, x, lifted, carried] : procession)
        Go(who, {x - PuppetStage::wings, PuppetStage::floor + carried}, 4);
}

Script LetTheDemonsGo()
{
    const Extras bearers{.figures = {"魔族勇士", "魔族部众"}, .armed = false},
        pursuers{{"正武派弟子剑", "正武派弟子刀"}},
        more{.figures = {"正武派弟子枪", "正武派弟子盾", "正武派弟子弓"}, .size = 0.86f, .behind = 150};
    bearers.ComeOn(-900, 0.6f);
    pursuers.ComeOn(560);
    more.ComeOn(700);
    ComeOn(岳千山, 1400);
    Wear(岳千山, "九黎剑");
    Act(岳千山, "draw");
    StepTo(zud, 100, 0.2f);
    LookAt(zud, 岳千山);
    co_await Wait(0.65f);
    bearers.Act("kneel");
    co_await Narrate("几个魔族跪下磕了头，要抬他回家。正武派的弟子挺着刀剑围了上来。");
    Act(zud, "skill1");
    Flash("刀光/金", {420, -100}, 900);
    for (const Extras& disarmed : {pursuers, more})
    {
        disarmed.Wear("空手");
        disarmed.Act("hurt");
    }
    Extras{{"断剑"}, 0.8f}.Stand(400);
    Narrate("金光一闪，十几件兵刃齐柄而断。");
    co_await Say(zud, "让他们走。");
    ComeOn(顾梦瑶, -1480, 0.8f);
    ComeOn(封玲露, -1800, 0.8f);
    Act(封玲露, "draw");
    bearers.StepTo(-900, 0.3f);
    pursuers.GoOff(0.5f);
    more.GoOff(0.6f);
    StepTo(岳千山, 640, 0.3f);
    co_await Wait(0.35f);
    Act(zud, "attack");
    Flash("爆焰/金", {380, -50}, 1100);
    StepTo(岳千山, 1500, 0.4f, 220);
    Extras{{"血迹"}}.Stand(1180);
    co_await Narrate("岳千山挺起九黎剑当胸刺来。两剑一交，他倒撞出去，喷出一口血。");
    ComeOn(陆鼎天, 900, 0.5f);
    Wear(陆鼎天, "溅血");
    LookAt(陆鼎天, 岳千山);
    co_await Wait(0.5f);
    Act(陆鼎天, "bar");
    Narrate("陆鼎天张开双臂，颤巍巍站到两把剑当中。");
    co_await Say(陆鼎天, "都住手！自家人，莫伤了和气。盟主，东西既已到手，何必再赶尽杀绝呢？");
    allSects.StepTo(300, 1);
    StepTo(zud, 360, 0.5f);
    GoOff({顾梦瑶, 封玲露}, 1.8f);
    co_await CarryHimOff();
    StepTo(zud, -PuppetStage::wings, 4.5f);
    co_await Narrate("陆鼎天挥手叫各派让出一条路。魔族抬着申屠狂去了，弈长风一行也趁乱出了大门。");
}

// 顾梦瑶 has fallen asleep at the hero's bed.
void SitUpWithHim()
{
    constexpr stage::Vec2 inBed{-1000, 150}, atTheBed{-420, -350};
    constexpr float inTheRoom = 720;
    ShowPicture("民居/霁月谷");
    Enter(zud, inBed, inTheRoom);
    Act(zud, "lie");
    Enter(顾梦瑶, atTheBed, inTheRoom);
    Wear(顾梦瑶, "酒碗");
    LookAt(顾梦瑶, zud);
    Act(顾梦瑶, "kneel");
}

Script RecoverInTheValley()
{
    HidePicture();
    Stand({zud}, {顾梦瑶, 封玲露});
    Wear(zud, "带伤");
    Reply<bool> read = Caption("才转过街角，弈长风心口一阵绞痛，\n扶着墙慢慢滑了下去。");
    co_await Wait(2.2f);
    Act(zud, "kneel");
    co_await read;
    StepTo(顾梦瑶, 20, 0.3f);
    LookAt(顾梦瑶, zud);
    Say(顾梦瑶, "长风！哪里疼？你看着我。说话。");
    Say(封玲露, "是那三件神器伤的。你扶着他，我开路。");
    co_await Say(顾梦瑶, "回霁月谷。师父有办法。她一定有。");
    SitUpWithHim();
    co_await Caption("弈长风在霁月谷昏睡了几日。\n醒来时，顾梦瑶伏在床沿，手里还端着药碗。", 0);
    MoveTo(CityIndex::霁月谷);
    ShowPicture("厅堂/霁月谷");
    Stand({zud, 顾梦瑶, 封玲露});
    ComeOn(孙念蓉, 380);
    Wear(孙念蓉, "书卷");
    co_await Say(孙念蓉, "弈少侠能下地了？正好，有你一封信。送信的把马都跑死了。");
    Wear(孙念蓉, "");
    Wear(zud, "书卷");
    co_await Narrate("信是陆鼎天写的，只有一行：岳千山欲对[双绝门]下手，速去即墨。");
    GoOff(封玲露, 0.6f);
    co_await Later("封玲露头一个冲出门去。\n众人连行李也没收拾，直奔双绝门。");
}

Script StopTheWar()
{
    co_await StepBetweenTheArmies();
    co_await Win(GameEventType::洛阳呼延昭, "洛阳城", BackTo::Map);
    Set(VariableIndex::正魔恩怨, 2);
    ShowPicture("擂台-兵火");
    Stand({zud, 顾梦瑶, 封玲露}, {呼延昭, 申屠狂});
    horde.Stand(700);
    ComeOn(炎舞, 1500);
    DrawAll();
    Wear(呼延昭, "溅血");
    Wear(zud, "带伤");
    co_await Receive({.prestige = 800, .items = {MakeItem(ItemIndex::星石, 2)}});
    co_await SeeTheDemonLordFall();
    co_await HearTheLastWish();
    co_await LetTheDemonsGo();
    co_await RecoverInTheValley();
    Complete(GameTaskIndex::阻止洛阳正魔大战);
    Accept(GameTaskIndex::前往双绝门);
}

} // namespace

Script CheckCityEventLuoYang()
{
    if (const int cargo = Get(VariableIndex::落霞山庄运货); cargo >= 1 && cargo <= 3)
        co_await DeliverTheArms();
    else if (Get(VariableIndex::正魔恩怨) == 1)
        co_await StopTheWar();
}
