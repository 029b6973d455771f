#include "Figure.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyBag.h"
#include "state/PartyCheckpoints.h"
#include "state/PartyPlace.h"
#include "state/PartyTime.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "story/screens/CitySceneManager.h"

// 正武派, the hall of 洛阳城: the first visit, the tournament, and the end of 岳千山.

using namespace Story;
using enum CharacterIndex;

namespace
{

// The first visit

Script RepelTheRaid()
{
    Stand({zud, 顾梦瑶});
    Extras{{"断闩"}}.Stand(40);
    Say(zud, "门闩断了，茬口还是新的。");
    co_await Say(顾梦瑶, "中原第一大派，连个看门的也没有？进去看看。");
    ComeOn(李方平, 380, 0.6f);
    Wear(李方平, "溅血");
    Extras{{"邪派弟子刀", "邪派弟子弓"}}.ComeOn(1100, 1.2f);
    Say({李方平, "正武派弟子"}, "来人哪！[逆天盟]杀进来了！二位快走，别白白搭上性命！");
    co_await Say(zud, "拜帖回头再递。先救人。");
    // The gate has taken the checkpoint.
    co_await Win(GameEventType::逆天盟来袭, "洛阳城", BackTo::Earlier);
    Set(VariableIndex::拜访正武派, 2);
}

Script BeToldToWait()
{
    Stand({zud, 顾梦瑶}, {李方平});
    Wear(李方平, "溅血");
    co_await Receive({.prestige = 120, .items = {MakeItem(ItemIndex::星石)}});
    Say(李方平, "在下{李方平}。今日要不是二位，这块匾就叫人摘了。还没请教恩人大名？");
    Say(顾梦瑶, "霁月谷顾梦瑶。这位是灵汐派的弈长风。");
    Say(顾梦瑶, "我们奉家师曦月师太之命，求见岳掌门。");
    Say(李方平, "不巧，掌门出了远门。派里的事，如今都由他的公子[岳野]师兄做主。");
    Say(zud, "那便求见岳师兄。");
    Say(李方平, "这个……也不巧。师兄前日带着好手出去了，还得两日才回。");
    Say(李方平, "家里只剩我们几个扫地烧火的。那伙人准是打听明白了才来的。");
    Say(zud, "逆天盟是什么来路？");
    Say(李方平, "几个小门派凑起来的，都投了魔族，替他们跑腿杀人。");
    Say(李方平, "掌门为这个立了正道盟，各派的门，他都亲自登过。不肯来的，他还要再去一趟。");
    Say(zud, "肯为别人的事这样奔走，岳掌门令人敬重。");
    co_await Say(zud, "李兄先去裹伤。我们[两日后]再来。");
    Set(VariableIndex::拜访正武派, 3);
    Set(VariableIndex::拜访正武派时间, GameParty::Time());
}

// Counts calendar days, not hours: from the evening of day 1 to the morning of day 3 is enough.
bool HeirIsBack()
{
    constexpr int daysAway = 2, day = GameParty::stepPerDay;
    return GameParty::Time() / day - Get(VariableIndex::拜访正武派时间) / day >= daysAway;
}

Script SwallowTheOldQuarrel()
{
    Say(岳野, "是你们？好哇，本少爷满城找不着，倒自己送上门来了。来人，关门！");
    Say(李方平, "师兄，使不得！这二位是霁月谷曦月师太差来的。");
    Say(zud, "（那日当街拉扯姑娘的无赖，竟是正武派的少掌门。）");
    co_await Say(顾梦瑶, "（手从剑上拿开。咱们是来求人的，这口气先记在账上。）");
    Act(顾梦瑶, "bow");
    Say(顾梦瑶, "那日不认得岳公子，下手没个轻重。我给公子赔不是了。");
    Say(李方平, "前日逆天盟来犯，也是二位打退的。要不然掌门回来，问起师兄去了哪里……");
    Say(岳野, "咳。误会，都是误会，本少爷早忘了。说吧，什么事？");
}

Script MeetTheHeir()
{
    Stand({zud, 顾梦瑶}, {李方平});
    Wear(李方平, "裹伤");
    Say(李方平, "二位来得正好，岳师兄刚起身。我领你们去。");
    co_await Say(zud, "有劳李兄。");
    ShowPicture("厅堂/正武派");
    Stand({zud, 顾梦瑶});
    ComeOn(李方平, 850, 0.6f);
    Wear(李方平, "裹伤");
    ComeOn(岳野, 380, 1.4f);
    Narrate("李方平把两人领到厅上。茶凉了两回，才有个锦衣公子摇摇摆摆地出来。");
    if (Get(VariableIndex::夏菡柳事件) != 0)
        co_await SwallowTheOldQuarrel();
    else
        Say(岳野, "就是你们要见本少爷？什么事，拣要紧的说。");
    Narrate("两人说了九黎剑被盗的经过，请正武派出面，一同向魔族讨还。");
    Say(岳野, "除魔卫道嘛，我爹天天挂在嘴上，自然是要帮的。");
    Say(岳野, "可你们也瞧见了。本少爷前脚出门，逆天盟后脚就来。哪里抽得出人？");
    Say(岳野, "这么着，你们先替我把逆天盟灭了。");
    Say(岳野, "打了狗，主人自然要露面。到时候剑也有了，岂不两便？");
    Say(zud, "也是个办法。他们在哪里？");
    Say(岳野, "总舵在哪儿，没人知道。抓来的那些，骨头一个比一个硬。");
    Say(岳野, "不过[洛阳城西北边]有他们一处据点，你们先去拔了。");
    Say(岳野, "出了北门，过河往西。城边那片林子里躲着的是几个喽啰，别拿他们来充数。");
    Say(岳野, "本少爷原想亲自去的，既然你们来了，这份功劳就让给你们。");
    co_await Say(zud, "我们这就动身。");
    HidePicture();
    Complete(GameTaskIndex::拜访正武派);
    Accept(GameTaskIndex::剿灭逆天盟据点);
    Set(VariableIndex::拜访正武派, 4);
    Set(VariableIndex::剿灭逆天盟据点, 1);
}

Script ReportOnTheOutpost()
{
    Stand({zud, 顾梦瑶}, {李方平});
    Wear(李方平, "裹伤");
    Say(李方平, "二位回来了！那处据点，可是拿下了？");
    Say(zud, "拿下了。岳师兄呢？");
    Say(李方平, "好本事！师兄听说[北边的武义村]藏着逆天盟，带人去了。他性子急，二位能不能去帮衬着些？");
    Say(李方平, "听说里头有个使弓的，专拣人扎堆处射。散开些站，伤药和回气的丹丸也备足了再去。");
    co_await Say(zud, "好，我们这就赶去。");
    Complete(GameTaskIndex::剿灭逆天盟据点);
    Accept(GameTaskIndex::助岳野一臂之力);
    Set(VariableIndex::剿灭逆天盟据点, 3);
    Set(VariableIndex::助岳野一臂之力, 1);
}

// The tournament

const Extras disciples{.figures = {"正武派弟子剑", "正武派弟子刀", "正武派弟子弓"}, .armed = false};
const Extras rivals{.figures = {"武林弟子剑", "武林弟子刀", "武林弟子弓"}, .armed = false};
// The same figures as the foes of their bouts.
const Extras songShan{.figures = {"武林弟子剑精英1", "武林弟子刀精英1", "武林弟子弓精英1"}, .armed = false};
const Extras taiXuan{.figures = {"武林弟子剑精英2", "武林弟子刀精英2", "武林弟子弓精英2"}, .armed = false};
const Extras elders{.figures = {"正派长老", "帮派长老", "道人"}, .armed = false};

Script WinTheBout(GameEventType bout, int next)
{
    co_await Win(bout, "武林大会", BackTo::HereOrSpare);
    Set(VariableIndex::参加武林大会, next);
}

Script OpenTheTournament()
{
    ShowPicture("厅堂/正武派");
    Stand({陆鼎天, 封云扬, 封夫人}, {岳千山, 岳野});
    elders.Stand(1180);
    Extras{{"香炉"}}.Stand(20);
    Act(岳千山, "bow");
    co_await Narrate("各派掌门分列两旁。岳千山焚香祭了天地，从魔劫说到苍生，足足说了半个时辰。");
    GoOff({陆鼎天, 封云扬, 封夫人, 岳千山, 岳野}, 2);
    elders.GoOff(2);
    co_await Narrate("外头三通鼓响，众人一齐拥出厅去，抢座的抢座，下注的下注。比武开始了。");
    ShowPicture("擂台");
    const Extras temple{{"道人", "武僧"}}, swordsman{{"帮派弟子剑"}}, hisSect{{"帮派弟子刀"}};
    Enter(顾梦瑶, -1300);
    Enter(zud, -1680);
    temple.Stand(300);
    swordsman.Stand(-300);
    hisSect.Stand(-800);
    Say(顾梦瑶, "头几轮没有硬手，轮不着我们。先看着，省些力气。");
    co_await Say(zud, "嗯。正好认认各家的路数。");
    temple.Act("attack");
    swordsman.Act("death");
    Narrate("看了几场便看出门道：使刀的门派里出了剑客，道观里出了和尚。借人撑门面的，不止一家。");
    co_await Narrate("日头过午，擂台下只剩八面旗子。");
    Stand({zud, 封玲露, 顾梦瑶});
    songShan.ComeOn(380);
    co_await Say(顾梦瑶, "叫到双绝门了，对面是嵩山派。走，该我们了。");
    co_await WinTheBout(GameEventType::武林大会比武一, 3);
}

Script FightTheSecondBout()
{
    ShowPicture("擂台");
    Stand({zud, 封玲露, 顾梦瑶});
    songShan.Stand(1000);
    songShan.Act("bow");
    co_await Narrate("嵩山派的弟子没撑过一盏茶，拱手下台。");
    songShan.GoOff(0.8f);
    ComeOn(许绍宗, 380, 1.2f);
    taiXuan.ComeOn(850, 1.4f);
    co_await Narrate("鼓声又起，这回上来的是太玄门。");
    co_await WinTheBout(GameEventType::武林大会比武二, 4);
}

Script FightTheFinal()
{
    ShowPicture("擂台");
    Stand({zud, 封玲露, 顾梦瑶}, {陆鼎天, 许绍宗});
    taiXuan.Stand(1180);
    taiXuan.Wear("带伤");
    Act(陆鼎天, "bow");
    co_await Narrate("太玄门也败了。陆鼎天毫不着恼，头一个替双绝门抚掌叫好。");
    GoOff({陆鼎天, 许绍宗}, 0.8f);
    taiXuan.GoOff(0.8f);
    ComeOn(岳野, 380, 1.2f);
    disciples.ComeOn(850, 1.2f);
    Narrate("台下只剩两面旗。最后一场，双绝门对正武派。");
    co_await Say(岳野, "姓弈的，武义村那笔账，今日当着天下人算。本少爷要你爬着下台。");
    Flash("灵光/魔", {380, -100}, 600, 2);
    co_await Say(zud, "（他眼白发青，气息也变了。怪，一靠近他，我心口就发热。）");
    co_await WinTheBout(GameEventType::武林大会比武三, 5);
}

// The people of 双绝门 who watch the bouts.
const Extras fellows{{"双绝弟子剑", "双绝弟子枪"}};

Script FallBeforeTheHeir()
{
    constexpr stage::Vec2 amongTheCrowd{890, -345};
    Say(岳野, "慢着，谁许你们敲锣了？本少爷还站着呢。");
    co_await Say(岳野, "本想给你们留几分脸面。都别藏了，叫他们开开眼！");
    Act(岳野, "skill4");
    disciples.Act("skill2");
    Flash("爆焰/魔", {780, 150}, 1300, 3);
    co_await Narrate("黑气从岳野和他身后的弟子身上冲天而起。是魔气。");
    Enter(封云扬, amongTheCrowd, 340).mist = {0.9f, 0.82f, 0.66f, 0.35f};
    co_await Narrate("各派掌门都去看岳千山。岳千山低头吹着茶沫，众人便也坐着不动。只有封云扬霍地站了起来。");
    Act(岳野, "attack");
    Flash("刀光/魔", {-350, -100}, 900);
    StepTo(zud, -900, 0.35f, 120);
    StepTo(封玲露, -1400, 0.35f, 120);
    Go(fellows.figures, {-PuppetStage::wings, PuppetStage::floor - 300}, 0.8f, 420);
    Act(顾梦瑶, "kneel");
    Wear(顾梦瑶, "红袖");
    co_await Narrate("只一招，双绝门的弟子全摔下了台。台上只剩三人，顾梦瑶半边袖子已经红透。");
    StepTo(岳野, 20, 0.7f);
    LookAt(岳野, 顾梦瑶);
    Narrate("岳野踱过去，剑尖挑起了她的下巴。");
    Say(岳野, "跪下认输。我数三声，迟一声，她脸上多一道。");
    Say(岳野, "玲露，你也别瞪我。过了今日，你就是我房里的人了。");
    co_await Say(岳野, "等我爹做了盟主，整个武林都姓岳。我杀个把人，谁敢说不是除魔？一……二……");
}

Script BreakTheSeal()
{
    Flash("灵光/金", {-880, -40}, 500, 2);
    co_await Narrate("弈长风怀里的灵光镜忽然烫得像火。怒气直冲顶门，身子深处有什么东西，喀的一声裂了。");
    Flash("爆焰/魔", {-900, 50}, 1700, 2);
    Act(zud, "skill4");
    co_await Wait(0.7f);
    StepTo(zud, 600, 0.25f);
    LookAt(zud, 岳野);
    Flash("刀光/魔", {20, -80}, 1100, 2);
    Wear(岳野, "血衣");
    Act(岳野, "death");
    disciples.GoOff(0.4f);
    co_await Narrate("他眼前一黑，什么也不知道了。");
    StepTo(顾梦瑶, -1120);
    Enter("血迹", {260, PuppetStage::floor - 1});
    Flash("滴血", {575, -152}, 600, onAndOn);
    co_await Narrate("再看得见时，满场没有一点声音。岳野躺在他脚边，睁着眼。血正顺着他的剑往下滴。");
}

Script FleeTheFather()
{
    ComeOn(岳千山, 900, 0.3f);
    Enter("碎盏", {1190, PuppetStage::floor - 1});
    co_await Wait(0.35f);
    Act(岳千山, "prop");
    PutOut("滴血");
    Flash("掌力", {720, -80}, 600);
    StepTo(zud, -800, 0.4f, 260);
    const bool isSkipped =
        co_await Narrate("茶盏落地。岳千山已到了台上，一掌把他打得横飞出去，第二掌跟着便到。");
    // From the crowd: below the floor, the box of words hides him. There is none in a scene that is skipped.
    Enter(封云扬, {530, PuppetStage::floor - (isSkipped ? 0 : 620)});
    LookAt(封云扬, 岳千山);
    StepTo(封云扬, 860, 0.4f, 420);
    StepTo(岳千山, 1280, 0.35f);
    Narrate("封云扬抢上台来，硬接了这一掌，脚下的石板碎了两块。");
    Say(岳千山, "封云扬！那一身魔气，你当我认不出？他是弈无名的儿子！你竟敢窝藏这个孽种！");
    Say(封云扬, "……");
    Say(封云扬, "岳掌门，令郎身上的魔气，大家也都看见了。先住手，容这孩子把话说清楚。");
    co_await Say(岳千山, "说清楚？你叫野儿起来听！今日我要他偿命，谁拦，谁陪葬！");
    Spar(岳千山, 封云扬, 6);
    Enter(封夫人, -PuppetStage::wings);
    StepTo(封夫人, 600, 0.8f);
    LookAt(封夫人, 岳千山);
    co_await Narrate("弈长风只是望着自己的手，动也不动。封夫人空着手奔上台来，往丈夫身边一站。");
    LookAt(封夫人, 封玲露);
    co_await Say(封夫人, "玲儿，带他们两个走！不许回头！");
    GoOff({封玲露, 顾梦瑶, zud}, 0.9f);
    Enter("灵光镜", {-1000, PuppetStage::floor - 1});
    co_await Narrate("封玲露一手拽起一个，撞开人群冲了出去。灵光镜从弈长风怀里滑落，没有人顾得上捡。");
}

Script EndTheTournament()
{
    ShowPicture("擂台");
    Stand({顾梦瑶, zud, 封玲露}, {岳野});
    fellows.Stand(-1500);
    disciples.Stand(1150);
    co_await Receive({.prestige = 500, .items = {MakeItem(ItemIndex::星石, 3)}});
    co_await FallBeforeTheHeir();
    co_await BreakTheSeal();
    co_await FleeTheFather();
    GameParty::LoseItem(ItemIndex::灵光镜, 1);
    MoveTo(CityIndex::洛阳城);
    co_await Later("三人顺利逃出正武派后……", 0.5f,
                   []
                   {
                       Stand({zud, 顾梦瑶}, {封玲露});
                       Wear(顾梦瑶, "红袖");
                   });
    co_await Say(封玲露,
                 "爹娘脱得了身。洛阳不能留，往东过桥，回即墨城[双绝门]。（[任务期间，无法使用传送]）");
    Complete(GameTaskIndex::参加武林大会);
    Accept(GameTaskIndex::回双绝门);
    Set(VariableIndex::参加武林大会, 6);
    Set(VariableIndex::回双绝门, 1);
}

// Takes the spare checkpoint as if the party had yet to set out from 双绝门. A run that was saved amid the
// tournament may have none when it is loaded, and a player who can't win a bout would be stuck.
void KeepTheWayOut()
{
    const int stage = Get(VariableIndex::参加武林大会);
    Set(VariableIndex::参加武林大会, 1);
    GameParty::CityIndex() = CityIndex::即墨城;
    SpareCheckpoint();
    GameParty::CityIndex() = CityIndex::洛阳城;
    Set(VariableIndex::参加武林大会, stage);
}

// The variable says which stage comes next. A lost bout leaves it as it is, so its stage is played again.
Script HoldTheTournament()
{
    if (!GameParty::HasSpareSave())
        KeepTheWayOut();
    if (Get(VariableIndex::参加武林大会) == 2)
        co_await OpenTheTournament();
    if (Get(VariableIndex::参加武林大会) == 3)
        co_await FightTheSecondBout();
    if (Get(VariableIndex::参加武林大会) == 4)
        co_await FightTheFinal();
    if (Get(VariableIndex::参加武林大会) == 5)
        co_await EndTheTournament();
}

// The reckoning

Script CornerTheLeader()
{
    Stand({陆鼎天, 许绍宗}, {岳千山});
    Wear(岳千山, "九黎剑");
    Wear(陆鼎天, "裹伤");
    rivals.Stand(-1150);
    rivals.Act("draw");
    allSects.Stand(-580);
    Narrate("陆鼎天领着各派人马，把正武派的大厅围了个严实。");
    Say(岳千山, "诸位带着刀来见本座，是忘了谁是武林盟主么？");
    Say(陆鼎天, "岳兄，你修习魔功，又害了双绝门满门。老夫实在不愿信，可总得替死去的人问一句。");
    co_await Say(岳千山, "问得好。这话从你陆鼎天嘴里问出来，尤其好。");
    Act(岳千山, "draw");
    Flash("爆焰/魔", {380, -20}, 1000, 2);
    StepTo(陆鼎天, -800);
    StepTo(许绍宗, -1250);
    rivals.StepTo(-1560, 0.5f);
    allSects.StepTo(-900, 0.5f);
    Narrate("他把九黎剑往地上一拄。几百号人，齐齐退了一步。");
    Say(岳千山, "九黎剑认了本座，三件魔器也都听本座使唤。你们一齐上，不过多费本座一个时辰。");
    co_await Say(岳千山, "陆掌门，带他们回去。天下事总要有人来担，本座只当你们没来过。");
    GoOff(许绍宗, 0.7f);
    rivals.GoOff(0.7f);
    allSects.StepTo(-1300, 0.5f);
    StepTo(陆鼎天, -1650, 0.7f);
    ComeOn(封玲露, -60, 0.5f);
    Act(封玲露, "draw");
    LookAt(封玲露, 岳千山);
    ComeOn(zud, -1200, 0.7f);
    LookAt(zud, 岳千山);
    co_await Narrate("人群忽然分开。封玲露一个字也没说，连人带剑扑了上去。");
    Act(岳千山, "attack");
    Flash("刀光/魔", {100, -100}, 800);
    Act(封玲露, "lie");
    Go(封玲露, {-850, PuppetStage::floor + 1}, 3.5f, 400); // off the ground, or she would walk
    co_await Narrate("九黎剑一挑，她人已在半空。");
    StepTo(封玲露, -850, 0.3f);
    StepTo(zud, -260, 0.3f);
    Spar(zud, 岳千山, 2);
    Narrate("弈长风托住她的后心，顺势抢上。轩辕剑撞上九黎剑，檐上的瓦簌簌直落。");
    co_await Say(岳千山, "弈长风……野儿的灵位前，就缺你这颗头了。动手！");
}

// The 九黎剑 lies where it fell, until somebody takes it away.
const Extras lostSword{{"落剑"}};

Script AvengeTheSect()
{
    Stand({封玲露, zud, 顾梦瑶}, {岳千山});
    Wear(岳千山, "空手");
    lostSword.Stand(10);
    allSects.Stand(-600);
    DrawAll();
    Act(岳千山, "kneel");
    co_await Receive({.prestige = 800, .items = {MakeItem(ItemIndex::星石, 2)}});
    StepTo(封玲露, 60, 0.5f);
    co_await Wait(0.55f);
    Act(封玲露, "attack");
    co_await Narrate("九黎剑脱了手。岳千山伸手去够，封玲露一脚踩住，把自己的剑送进了他的心口。");
    Act(岳千山, "death");
    Enter("血迹", {300, PuppetStage::floor - 1});
    ComeOn(陆鼎天, 800, 0.8f);
    Wear(陆鼎天, "裹伤");
    co_await Wait(0.9f);
    Act(岳千山, "reach");
    Act(陆鼎天, "kneel");
    co_await Narrate("他抬起一只手，不知要指谁。陆鼎天俯下身来，替他合上了眼。");
    Act(岳千山, "lie");
    Act(封玲露, "kneel");
    co_await Narrate("封玲露跪在那里，把剑往袖子上擦，怎么也擦不净。众人拄着兵刃，一时都没了力气。");
}

Script LoseTheSpoils()
{
    constexpr float overTheSword = 130, inTheSky = 1040;
    const std::string relics = "三魔器";
    const std::vector<std::pair<std::string, float>> pack{{"古魔刀", -300}, {"古魔叉", 1600}};
    for (const auto& [one, x] : pack)
        Enter(one, {x, 1400}, PuppetStage::manHeight * 0.8f).atRest = false;
    Enter(古魔领主炎, {overTheSword, 1400});
    StepTo(古魔领主炎, overTheSword, 0.4f);
    StepTo(zud, -1000, 0.4f);
    StepTo(封玲露, -1320, 0.5f);
    StepTo(顾梦瑶, -1640, 0.4f);
    StepTo(陆鼎天, 860, 0.3f);
    Enter(古魔, {-640, 1400});
    LookAt(古魔, zud);
    StepTo(古魔, -640, 0.6f);
    for (const auto& [one, x] : pack)
        Go(one, {x, PuppetStage::floor + 120}, 0.6f);
    co_await Wait(0.45f);
    Flash("爆焰", {overTheSword, -50}, 1200, 2);
    lostSword.GoOff(0);
    Wear(古魔领主炎, "九黎剑");
    Act(古魔领主炎, "draw");
    Enter(relics, {overTheSword + 60, 460});
    co_await Narrate(
        "半空里一声怪啸，[古魔领主炎]直扑下来，卷起九黎剑和三件魔器。跟着砸下一群古魔，把众人隔在这头。");
    Go(古魔领主炎, {inTheSky, 1500}, 0.7f, 100); // before 古魔 falls, who would push him aside
    Act(zud, "attack");
    Act(古魔, "death");
    for (const auto& [one, x] : pack)
        Vanish(one, 0.5f);
    Go(relics, {inTheSky, 1600}, 0.6f);
    Flash("远火", {inTheSky, 600}, 360, onAndOn);
    co_await Narrate("等杀散了这些古魔，[古魔领主炎]只剩天边一点火光，追不上了。");
    Stand({});
}

Script TakeCounsel()
{
    Stand({封玲露, zud, 顾梦瑶}, {岳千山, 陆鼎天});
    Wear(岳千山, "空手");
    Act(岳千山, "lie");
    Act(封玲露, "kneel");
    co_await Caption("封玲露朝着即墨的方向，磕了两个头。\n陆鼎天叫人收殓死者，请各派掌门进厅商议。");
    ShowPicture("厅堂/正武派");
    Stand({zud, 顾梦瑶, 封玲露}, {陆鼎天});
    Wear({zud, 陆鼎天}, "裹伤");
    elders.Stand(860);
    Say(陆鼎天, "长风贤侄，伤得不重吧？东西落到了古魔手里，你往后作何打算？");
    Say(zud, "先回灵汐派，禀明掌门。");
    Say(陆鼎天, "应该的。只是古魔势大，怎好叫贵派一家去扛？禁地里那条灵脉，可出不得差池。");
    Say(陆鼎天, "依老夫看，各派不如同上灵汐派。有什么事，大家都在跟前。");
    Say(zud, "有诸位前辈在，那是再好不过。");
    co_await Say(陆鼎天, "那就这么定了。贤侄先行一步，替我们叫开山门。");
    MoveTo(CityIndex::洛阳城);
    co_await Later("各派陆续离开洛阳，回去打点人手。", 0.5f,
                   []
                   {
                       Stand({zud, 顾梦瑶, 封玲露});
                       Wear(zud, "裹伤");
                   });
    co_await Say(zud, "走吧，回关外[灵汐派]。这么多客人要来，得先告诉掌门一声。");
}

Script SettleWithTheLeader()
{
    if (co_await PutOff(顾梦瑶, "里头是岳千山，不是岳野。谁还差一口气没突破，现在说，不丢人。"))
    {
        CitySceneManager::LeaveCity();
        co_return;
    }
    co_await CornerTheLeader();
    co_await Win(GameEventType::岳千山, "武林大会", BackTo::Street);
    Set(VariableIndex::正魔恩怨, 5);
    co_await AvengeTheSect();
    co_await LoseTheSpoils();
    co_await TakeCounsel();
    Complete(GameTaskIndex::为双绝门报仇);
    Accept(GameTaskIndex::回灵汐派通知掌门);
    Set(VariableIndex::正魔恩怨, 6);
}

} // namespace

Script CheckCityEventZhengWuPai()
{
    const int visit = Get(VariableIndex::拜访正武派);
    if (visit == 3)
    {
        if (HeirIsBack())
            co_await MeetTheHeir();
    }
    else if (visit == 1 || visit == 2)
    {
        if (visit == 1)
            co_await RepelTheRaid();
        co_await BeToldToWait();
    }
    else if (Get(VariableIndex::剿灭逆天盟据点) == 2)
        co_await ReportOnTheOutpost();
    else if (Get(VariableIndex::正魔恩怨) == 4)
        co_await SettleWithTheLeader();
    else if (const int bout = Get(VariableIndex::参加武林大会); bout >= 2 && bout <= 5)
        co_await HoldTheTournament();
}
