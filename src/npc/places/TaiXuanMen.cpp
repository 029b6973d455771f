#include "Figure.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyBag.h"
#include "story/Deeds.h"
#include "story/Extras.h"

#include <cmath>
#include <utility>

// 陆鼎天 of 太玄门, the elder who seems to help wherever he can.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script ReportTheHideout()
{
    Stand({zud, 顾梦瑶}, {陆鼎天});
    Narrate("众人把魔族藏身的所在，连同他们四处搜寻魔器的事，一一告知陆鼎天。");
    Say(陆鼎天, "辛苦了。可有伤着？……那就好。这消息，比老夫料想的还要坏。");
    Say(陆鼎天, "九黎剑已在他们手里。三件魔器若再凑齐，天下便没有人拦得住了。");
    Say(陆鼎天, "眼下莫要惊动他们。老夫这就修书各派，等人到齐，一网打尽。");
    Say(陆鼎天, "只是还要劳烦二位，再去[南侯村]打听打听。那件东西，总是落在自己人手里才放心。");
    Say(顾梦瑶, "带头的怕还是炎舞。男子近了她的身，力气先去一半，我们多邀几位女侠同去。");
    co_await Say(zud, "好，我们这就去。");
    Complete(GameTaskIndex::寻找藏匿的魔族);
    Accept(GameTaskIndex::阻止魔族取得魔器);
    Set(VariableIndex::寻找藏匿的魔族, 4);
    Set(VariableIndex::阻止魔族取得魔器, 1);
}

// Demons look down from the walls in the picture of the place: their positions must fit it.
constexpr std::pair<const char*, stage::Vec2> scouts[] = {{"魔族弓", {1420, 465}},
                                                          {"魔族部众弓", {1690, 294}},
                                                          {"魔族刀", {-1140, 351}},
                                                          {"魔族部众", {-960, 351}}};

stage::Vec2 BeyondTheWalls(stage::Vec2 place)
{
    return {std::copysign(PuppetStage::wings, place.x), place.y};
}

// Puts them there at once, or lets them leap there in so many seconds.
void CrowdTheWalls(float seconds = 0)
{
    constexpr stage::Color haze{0.9f, 0.87f, 0.78f, 0.3f};
    for (const auto& [who, place] : scouts)
    {
        Enter(who, seconds > 0 ? BeyondTheWalls(place) : place, 330).mist = haze;
        Go(who, place, seconds, 250);
    }
}

constexpr const char* stone = "炼魂石";

Script DemonsBreakIn()
{
    Stand({zud, 顾梦瑶}, {陆鼎天});
    Hold(zud, stone);
    HandTo(陆鼎天, stone);
    co_await Narrate("讲述了将军墓发生的事，并将得到的[炼魂石]交给了陆鼎天，随后就在众人交谈之际……");
    ComeOn(许绍宗, 1220, 0.5f);
    if (co_await Say(许绍宗, "掌门不好了，魔族的人杀进来了！"))
        co_return;
    StepTo(陆鼎天, -1220, 0.8f);
    StepTo(许绍宗, -PuppetStage::wings, 0.8f);
    co_await Wait(0.8f);
    Stand({zud, 顾梦瑶, 陆鼎天});
    CrowdTheWalls(0.6f);
    ComeOn({呼延昭, 申屠狂, 炎舞}, 380, 0.6f);
    Extras{{"魔族枪"}}.ComeOn(1640, 0.6f);
    co_await Narrate(
        "众人闻声回头，墙头上、院门里，已经全是魔族。为首的正是盗剑的魔君[呼延昭]，身后跟着申屠狂与炎舞。");
    Extras{{"武林弟子剑", "武林弟子刀"}}.ComeOn(-1560, 0.6f);
    Act(zud, "draw");
    co_await Narrate("太玄门弟子已退到了阶下。顾梦瑶的茶碗还没搁稳，弈长风的剑已经出了鞘。");
}

// True if the player has skipped it.
ScriptOf<bool> LoseTheStone()
{
    // 陆鼎天 fights 申屠狂 and 炎舞 at the wall.
    constexpr float atTheWall = 1620;
    Stand({zud, 顾梦瑶}, {呼延昭});
    PutDown("断剑", 320);
    StepTo(呼延昭, 100, 0);
    for (const auto& [who, x] : {std::pair(申屠狂, 1180.f), {炎舞, 780.f}, {陆鼎天, atTheWall}})
        Enter(who, x);
    Wear(陆鼎天, "血衣");
    CrowdTheWalls();
    LookAt({申屠狂, 炎舞}, 陆鼎天);
    DrawAll();
    if (co_await Say(呼延昭, "灵汐派的小子，追了本君几千里，就练出这点本事？"))
        co_return true;
    StepTo(呼延昭, 0, 0.4f);
    Flash("毒雾/魔", {-600, 60}, 1300, 2);
    Act({zud, 顾梦瑶}, "kneel");
    if (co_await Narrate("他踏前一步。魔气沉沉压下，檐上的瓦一片片裂开，众人连剑也抬不起来。"))
        co_return true;
    Spar(申屠狂, 陆鼎天, 2);
    Narrate("那边陆鼎天以一敌二，被申屠狂与炎舞逼到墙下，道袍已红了半幅。");
    Narrate("这时门外马蹄声大作，正武派掌门[岳千山]带着弟子赶到了街口。");
    if (co_await Say(呼延昭, "帮手来了。本君没工夫再耗。"))
        co_return true;
    StepTo(申屠狂, 760, 0.3f);
    StepTo(炎舞, 360, 0.3f);
    LookAt(呼延昭, 陆鼎天);
    StepTo(呼延昭, 1120, 0.35f, 420);
    co_await Wait(0.35f);
    Flash("爆焰/魔", {atTheWall - 100, -50}, 620);
    StepTo(陆鼎天, 1650, 0.3f, 220);
    co_await Wait(0.35f);
    Act(陆鼎天, "kneel");
    Enter(stone, {1510, -240});
    HandTo(呼延昭, stone, 0.5f);
    Narrate("呼延昭一掌将陆鼎天震飞，左手凌空一抓，[炼魂石]便从他怀里飞入掌中。");
    if (co_await Say(呼延昭, "东西已经到手，先撤退。"))
        co_return true;
    GoOff({呼延昭, 申屠狂, 炎舞}, 0.7f);
    for (const auto& [who, place] : scouts)
        Go(who, BeyondTheWalls(place), 0.7f, 250);
    co_await Wait(0.7f);
    co_return false;
}

Script MeetYueQianShan()
{
    Act({zud, 顾梦瑶}, "sheathe");
    StepTo(陆鼎天, -380, 1.6f);
    StepTo({zud, 顾梦瑶}, -800);
    ComeOn(岳千山, 900, 1.6f);
    Extras{.figures = {"正武派弟子剑", "正武派弟子刀"}, .armed = false}.ComeOn(1380, 2);
    Narrate("魔族来得快，去得也快。等岳千山率众进门，院里只剩一地断剑。");
    Say(岳千山, "岳某来迟了。陆掌门伤得如何？");
    Say(陆鼎天, "还……还站得住。岳掌门再迟半步，老夫这把骨头就交代了。多谢。");
    if (co_await Say(岳千山, "陆掌门的身子，是武林的身子。先去歇息，魔族的事明日再议。"))
        co_return;
    ComeOn(许绍宗, -640, 0.5f);
    co_await Wait(0.5f);
    GoOff(许绍宗, 3.6f);
    GoOff(陆鼎天, 4);
    Narrate("弟子扶陆鼎天去了。岳千山转过身，目光掠过顾梦瑶，在弈长风脸上多停了一停。");
    Say(岳千山, "二位看着面生，不知是何人？");
    Say(zud, "晚辈灵汐派弈长风。这位是霁月谷的顾梦瑶。");
    Say(岳千山, "姓弈……原来是二位。犬子自幼被宠坏了，武义村一场误会，岳某代他赔个不是。");
    co_await Say(顾梦瑶, "岳掌门都说是误会了，我们做小辈的，哪里还记得。");
    GoOff({zud, 顾梦瑶});
    co_await Narrate("又寒暄了几句，二人告退，当夜便在太玄门歇下。");
}

Script HoldCouncil()
{
    co_await Overlay("第二天……", "厅堂/太玄门");
    Stand({陆鼎天, zud, 顾梦瑶}, {岳千山});
    Wear(陆鼎天, "裹伤");
    const Extras tea{{"茶案"}};
    tea.Stand(0);
    Say(岳千山, "昨日是太玄门，明日又是哪一家？各派再不合力先发，迟早叫人逐个收拾。");
    Say(陆鼎天, "说得是。只是群龙无首，这副担子，谁挑得起呢？");
    Say(岳千山, "自然是能者居之。广邀各派开一场武林大会，比武定盟主，谁也没有话说。");
    Say(陆鼎天, "好主意。只怕我们这些老家伙动起手来收不住，魔族未除，自己先折了几个。");
    Say(岳千山, "那陆掌门有何高见？");
    Say(陆鼎天, "不敢。不如让年轻人去比。谁的弟子胜了，便奉谁为盟主。");
    Say(岳千山, "……");
    Say(岳千山, "哈哈，这法子倒新鲜。只要各派点头，岳某岂敢有异议？");
    Say(陆鼎天, "那便依岳掌门。别家若无话说，就这么定了。");
    Say(顾梦瑶, "（掌门对掌门，他十拿九稳。换成岳野那个草包，他怎么也肯答应？）");
    Say(岳千山, "陆掌门有伤在身，不宜操劳。这场大会，就由正武派来办吧。");
    Say(陆鼎天, "我也正有此意，有劳岳掌门了。");
    co_await Say(岳千山, "岳某回去便命弟子筹备。这等大事少不得霁月谷，我写张帖子，烦顾姑娘带给尊师。");
    ShowHandOver(岳千山, 顾梦瑶, ItemIndex::武林大会邀请函);
    co_await Say(顾梦瑶, "好，我一定将邀请函送到。");
    GoOff(岳千山);
    tea.GoOff(0);
    Extras{{"棋案"}}.Stand(0);
    co_await Narrate("又议了些琐事，岳千山起身告辞。陆鼎天咳了一阵，把没下完的那盘棋又摆了出来。");
    HidePicture();
    Stand({zud}, {顾梦瑶});
}

// The stone is lost whether the fight is won or not, so there is nothing to go back to.
Script SufferTheAttack()
{
    co_await DemonsBreakIn();
    GameParty::LoseItem(ItemIndex::炼魂石, 1);
    Set(VariableIndex::阻止魔族取得魔器, 3);
    const bool won = co_await Fight(GameEventType::太玄门呼延昭, "太玄门");
    co_await BackInPlace();
    if (won)
        co_await Receive({.prestige = 200, .items = {MakeItem(ItemIndex::星石, 2)}});
    if (!co_await LoseTheStone())
        co_await MeetYueQianShan();
    co_await HoldCouncil();
    co_await Receive(MakeItem(ItemIndex::武林大会邀请函));
    co_await Say(顾梦瑶, "我们回[霁月谷]把邀请函交给师父吧。");
    Complete(GameTaskIndex::阻止魔族取得魔器);
    Accept(GameTaskIndex::武林大会邀请);
    Set(VariableIndex::阻止魔族取得魔器, 4);
    Set(VariableIndex::武林大会邀请, 1);
}

Script AskAboutTheLetter()
{
    Stand({封玲露, zud, 顾梦瑶}, {陆鼎天});
    Wear(陆鼎天, "裹伤");
    Extras{{"茶案"}}.Stand(0);
    Narrate("众人说了双绝门的惨事，问起那封信。陆鼎天撤了棋盘，先给封玲露倒了一碗热茶。");
    Say(陆鼎天, "洛阳一战之后，老夫留在正武派养伤，夜里撞见岳千山与古魔密谈。");
    Say(陆鼎天, "他们说的，正是双绝门。");
    Say(陆鼎天, "老夫本该亲自去帮封掌门，可这身子……只好写信给你，长风贤侄。");
    Say(陆鼎天, "没想到还是晚了一步，唉~");
    Say(陆鼎天, "事已至此，你们有何打算？");
    Say(封玲露, "自然是要岳千山血债血偿！");
    Say(陆鼎天, "好孩子，老夫不拦你。可九黎剑和三件魔器都在他手里，硬拼是送死。");
    Say(陆鼎天, "他又是盟主。各派不知内情，他一句话，你们便成了众矢之的。");
    Say(陆鼎天, "容老夫两日，给几位信得过的老友去信，说破他的行径。该到的人，一个也不能少。");
    co_await Say(zud, "嗯，这样也好。");
    co_await Later("两天后……", 0.5f,
                   []
                   {
                       MoveTo(CityIndex::庐州城);
                       Stand({zud}, {封玲露, 顾梦瑶});
                   });
    co_await Say(zud, "陆掌门和各派已经动身去了[洛阳城]的正武派。我们也走，别落在后头。");
    HidePicture();
    Set(VariableIndex::正魔恩怨, 4);
}

} // namespace

// What he says between these scenes stands in small_talk.tsv.
Script TalkWithLuDingTian()
{
    if (Get(VariableIndex::寻找藏匿的魔族) == 3)
        co_await ReportTheHideout();
    else if (Get(VariableIndex::正魔恩怨) == 3)
        co_await AskAboutTheLetter();
    else
        co_await SufferTheAttack();
}
