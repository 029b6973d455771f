#include "Random.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/views/ToastManager.h"
#include "state/PartyMembers.h"
#include "state/PartyTime.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// 关外: 永安城, where the hero meets 顾梦瑶; 平安村; and 抚远镇, where the trail of the thieves breaks off.

using namespace Story;
using enum CharacterIndex;

namespace
{

// 永安城

// 顾梦瑶, until she tells her name.
Speaker Girl()
{
    return {顾梦瑶, "青衣少女"};
}

// The same three as in their row of enemy_groups.tsv.
const std::vector gang{恶霸, 流氓, 地痞};
constexpr const char* purse = "钱袋";

// If the player skips the search of the town, the quarrel is left out, too, and the brawl begins.
Script BumpIntoTheBully()
{
    Say(zud, "方圆百里只有这一座城。那伙人带着剑赶了一夜的路，总得在这里歇脚。");
    if (co_await Say(zud, "但是不知道他们还在不在城里，先在城中找一找吧。"))
        co_return;
    co_await Overlay("一段时间后……");
    if (co_await Say(zud, "客栈、车行都问遍了，只有城门洞里还留着一丝魔气。来晚了。"))
        co_return;

    ComeOn(恶霸, -60, 0.5f);
    co_await Wait(0.5f);
    Act(zud, "hurt");
    StepTo(恶霸, 380, 0.3f, 60);
    co_await Sound("Damage3");
    ComeOn({流氓, 地痞}, 820);
    co_await Wait(0.3f);
    Act(恶霸, "kneel");
    Say(恶霸, "哎哟！我的腿！断了，断了！");
    Say(zud, "是你撞的我。而且撞的是肩膀。");
    Say(恶霸, "肩膀一震，震断了腿，不行吗？汤药钱八百两，少一个子儿也别想走！");
    Say(zud, "你方才捂的是左腿，这会儿换成右腿了。");
    co_await Say(恶霸, "两条都断了！弟兄们都瞧见了，是不是？");
    ComeOn(顾梦瑶, -800);
    co_await Say(Girl(), "两条腿才八百两，这位大哥真是厚道人。别为难他了，我替他赔。");
    Hold(顾梦瑶, purse);
    co_await Say(Girl(), "我这荷包里正好有一千两，不用找了。来，拿稳。");
    StepTo(顾梦瑶, 60);
    StepTo(恶霸, 360, 0.1f);
    co_await Wait(0.5f);
    HandTo(恶霸, purse, 0.5f);
    Narrate("恶霸眉开眼笑，伸手来接。少女一把扣住他的腕子，深深吸了口气。");
    co_await Say(Girl(), "来人哪——！当街抢钱啦——！");
    Extras{.figures = {"老妪", "农夫", "女童"}, .armed = false}.ComeOn(-1000);
    Extras{.figures = {"书生", "商人"}, .armed = false}.ComeOn(1560);
    Narrate("半条街的人都围了过来。荷包还攥在恶霸手里，他松也不是，不松也不是。");
    co_await Say(恶霸, "臭丫头，讹到爷爷头上来了！弟兄们，给她长长记性！");
}

Script BrawlInTheStreet()
{
    co_await BumpIntoTheBully();
    GameParty::RecruitCharacter(顾梦瑶, false);
    Set(VariableIndex::进入永安城, co_await Fight(GameEventType::恶霸, "永安城") ? 1 : 2);
}

Script SendTheBullyOff()
{
    Stand({zud, 顾梦瑶}, gang);
    co_await Receive({.prestige = 50, .items = {MakeItem(ItemIndex::星石)}});
    Act(gang, "kneel");
    Hold(恶霸, purse);
    Say(恶霸, "女侠饶命！小的腿好了，全好了，比没断的时候还好！");
    co_await Say(Girl(), "那就跑两步给我瞧瞧。荷包送你了，里头是我路上捡的石子。");
    GoOff(gang, 0.6f);
    StepTo(顾梦瑶, 380, 0.9f);
    Say(zud, "……");
    Say(zud, "多谢姑娘解围。在下{zud}，还没请教姑娘芳名。");
    Say(顾梦瑶, "霁月谷，{顾梦瑶}。剑使得这样好，人又这样好骗，是哪家名门刚放下山的吧？");
    co_await Say(zud, "灵汐派。今早下的山。");
    Wear(顾梦瑶, "书卷");
    co_await Say(顾梦瑶, "灵汐派？巧了！贵派可有一位[慕剑鸣]前辈？家师有封信给他，劳你带个路。");
    Favor(顾梦瑶, 30); // only now, since a toast names her
}

Script NurseTheBruises()
{
    Stand({zud, 顾梦瑶}, gang);
    Hold(恶霸, purse);
    co_await Say(恶霸, "呸！就这两下子，也学人家背剑。今儿爷爷腿疼，饶了你们！");
    GoOff(gang, 2);
    StepTo(顾梦瑶, 380, 1.4f);
    Narrate("恶霸领着一伙人，健步如飞地去了。");
    Say(zud, "……");
    Say(Girl(), "（我花二两银子雇来的泼皮，他也打成这样。是真不济，还是藏着本事？）");
    Say(zud, "是在下学艺不精，连累姑娘了。");
    Say(Girl(), "出门在外，谁还不搭把手。你是哪一派的？我回头替你瞒着。");
    Say(zud, "……灵汐派，{zud}。还没请教姑娘芳名。");
    co_await Say(顾梦瑶, "霁月谷，{顾梦瑶}。等等，你说灵汐派？");
    Wear(顾梦瑶, "书卷");
    co_await Say(顾梦瑶, "贵派可有一位[慕剑鸣]前辈？家师有封信给他，劳你带个路。");
}

Script HearOfTheCalamity()
{
    Say(zud, "这信……是写给他的？");
    Say(zud, "慕剑鸣是我师父。他过世，已经好几年了。");
    Say(zud, "姑娘若方便说，信里写的是什么事？");
    Say(顾梦瑶, "……他不在了。师父还不知道，这封信，她写了又撕，撕了又写。信里说的，是[魔劫]。");
    Say(zud, "魔劫？这一年来，本派的灵脉总被魔气侵染，莫非也是为这个？");
    Say(顾梦瑶, "多半是。人间和魔界像两条船，每隔几百年，就要擦着船帮过一回。");
    Say(顾梦瑶, "那时魔气灌进来，鸟兽草木，沾上就变了性情。");
    Say(顾梦瑶, "平地会裂开口子，往外冒黑气。魔界那些厉害东西，也会顺着口子掉过来。");
    Say(顾梦瑶, "师父算着日子近了。她和慕前辈是故交，想请两派合力，一同应付。");
    Say(zud, "这事耽搁不得。我先带你回山，把信交给凌云师兄。");
    co_await Say(顾梦瑶, "师父交代过，信只能交到慕前辈手里。我原样带回去吧。");
    Wear(顾梦瑶, "");
    Say(顾梦瑶, "不过魔劫的事，总得有人知道。回[灵汐派]吧，我当面说给你师兄听。");
    co_await Say(zud, "嗯，这样也好。");
    ToastManager::ShowToast(Worded("[顾梦瑶]加入队伍！"));
    Complete(GameTaskIndex::前往永安城);
    Accept(GameTaskIndex::带顾梦瑶见萧凌云);
}

// 平安村

Script HearOfTheLostBoy()
{
    Stand({}, {何林, 李大婶});
    Say(李大婶, "小虎！小虎——！早上的粥还在锅里，这孩子一整天没着家了。");
    Say(何林, "昨儿他缠着我问野猪长几颗牙……坏了，别是跑去北边的[关外_野猪洞]了。");
    co_await Say(李大婶, "我找他去！");
    StepTo(李大婶, 40);
    Say(何林, "去不得！前几日几个壮汉让野猪拱了，到今天还下不了炕，你一个人去顶什么用？");
    co_await Say(李大婶, "他爹走得早，我就剩这一个。他要有个好歹，我还活什么？");
    ComeOn(HeroAndCompanion(), -520);
    Say(zud, "大婶，你回去把粥热上。小虎我去带回来。");
    co_await Say(李大婶, "真的吗？多谢少侠了！");
    Set(VariableIndex::寻找李小虎, 1);
    Accept(GameTaskIndex::寻找李小虎);
}

Script BringTheBoyHome()
{
    Stand(HeroAndCompanionWith(李小虎, 0), {李大婶});
    co_await Say(zud, "李大婶，我把小虎带回来了。");
    StepTo(李小虎, 100);
    co_await Say(李大婶, "小虎！你还知道回来……少侠，这恩情我一辈子也还不起。");
    ShowHandOver(李大婶, zud, ItemIndex::包子);
    co_await Say(李大婶, "刚出笼的包子，还有地里捡的一块亮石头，你千万收下。");
    co_await Receive({.items = {MakeItem(ItemIndex::包子, 2), MakeItem(ItemIndex::星石)}});
    Favor(李大婶, stage::Random::Int(10, 20));
    Complete(GameTaskIndex::寻找李小虎);
    Set(VariableIndex::寻找李小虎, 3);
}

// 抚远镇

Script ReachFuYuan()
{
    Stand({zud}, {顾梦瑶});
    Say(zud, "镇子不大。那伙人若在这里歇脚，挨家问过去，总有人见过。");
    Say(顾梦瑶, "弈少侠，那伙人似乎不太好对付，我们[要小心行事，不可贸然出手]。");
    co_await Say(zud, "嗯，明白。多谢梦瑶姑娘提醒！");
    Set(VariableIndex::进入抚远镇, 1);
}

Script LoseHerInTheSmoke(bool beaten)
{
    Stand({zud, 顾梦瑶}, {炎舞});
    DrawAll();
    Wear(炎舞, "溅血");
    if (beaten)
    {
        co_await Receive({.prestige = 120, .items = {MakeItem(ItemIndex::星石, 2)}});
        co_await Say(炎舞, "咳……小哥下手真不知道疼人。倒是奴家小看你们了。");
    }
    else
        co_await Say(顾梦瑶, "这妖女好生厉害……弈少侠，再打下去，一个也走不脱。");
    ComeOn({牛半山, 杨成}, 1000);
    ComeOn(强盗, -1250);
    Extras{{"强盗弓", "强盗刀"}}.ComeOn(-1560);
    Extras{{"强盗盾"}}.ComeOn(1760);
    Narrate("街口脚步乱响，涌进一群强盗打扮的汉子，把两头都堵了。领头的正是牛半山和杨成。");
    Say(牛半山, "俺就说这动静耳熟！还真是你们俩！");
    Say(杨成, "弈兄弟莫慌，我们今日不做买卖，是来帮手的。");
    Say(zud, "多谢二位！");
    Say(炎舞, "哟，名门正派也兴以多欺少，还是跟强盗合的伙。奴家可算开了眼。");
    co_await Say(炎舞, "人一多就没意思了。小哥，改日再会。");
    Act(炎舞, "skill2");
    Flash("浓烟", {380, -150}, 1100);
    Vanish(炎舞);
    Extras{{"血迹"}}.Stand(380);
    co_await Narrate("她把袖子一扬，满街都是浓烟。待到烟散，哪里还有人影。");
    Act(zud, "sheathe");
    Say(zud, "又让她走了。她竟还会这一手。");
    Say(顾梦瑶, "地上有血。她带着伤，走不远，我们分头找。");
    Say(牛半山, "弟兄们也去！这镇上哪儿能藏人，没人比俺们更熟！");
    co_await Say(顾梦瑶, "那有劳牛大哥了！");
}

Script AgreeToWait()
{
    Reply<bool> read = Overlay("几个时辰后……");
    co_await Wait(0.7f); // until the text hides the street
    Stand({zud, 顾梦瑶}, {牛半山, 杨成});
    co_await read;
    Say(牛半山, "连鸡窝都掏过了，没有。准是出镇了。");
    Say(顾梦瑶, "镇外四面都是草场，连个鸡窝都没得掏。");
    Say(杨成, "乱追不如坐等。二位不妨在附近盘桓几日。");
    Say(杨成, "她总要喝水换马，各处的井台马店都有我们的人。[三天]之后，回[抚远镇]来听信。");
    co_await Say(zud, "嗯，也只能如此了……");
    Set(VariableIndex::进入抚远镇, 4);
    Set(VariableIndex::抚远镇时间, GameParty::Time());
    Accept(GameTaskIndex::在抚远镇等消息);
}

bool ThreeSunrisesHavePassed()
{
    return GameParty::Time() / GameParty::stepPerDay -
               Get(VariableIndex::抚远镇时间) / GameParty::stepPerDay >
           2;
}

Script HearOfTheDesert()
{
    Stand({zud, 顾梦瑶}, {杨成, 牛半山});
    Say(杨成, "弈兄弟，有信了。那伙人买空了一家铺子的水囊，一路往北，进了[漠北]。");
    Say(zud, "好，我们这就出发前往漠北！");
    Say(杨成, "且慢。那地方沙子底下全是毒蝎，解毒的药，宁可多带。");
    Say(杨成, "从镇上一直往北，沙漠里有个[黄土村]。百里之内只那一处有水，他们绕不过去，到村里再打听。");
    Say(zud, "多谢杨大哥提醒！");
    Say(牛半山, "还有哪！卖水囊的说，他们[九人一伙]，吃饭睡觉都不散开。");
    co_await Say(杨成, "九个一齐上来，谁挡得住？先拿左近的毛贼试试手，[功夫见长了]，再进沙漠不迟。");
    Set(VariableIndex::进入抚远镇, 5);
    Complete(GameTaskIndex::在抚远镇等消息);
    Accept(GameTaskIndex::前往漠北);
}

} // namespace

Script CheckCityEventYongAnCheng()
{
    if (!HasTask(GameTaskIndex::前往永安城))
        co_return;
    const int brawl = Get(VariableIndex::进入永安城);
    if (brawl == 0)
    {
        co_await BrawlInTheStreet();
        co_return;
    }
    co_await (brawl == 1 ? SendTheBullyOff() : NurseTheBruises());
    co_await HearOfTheCalamity();
}

Script CheckCityEventPinAnCun()
{
    const int search = Get(VariableIndex::寻找李小虎);
    if (search == 2)
        co_await BringTheBoyHome();
    else if (search == 0)
        co_await HearOfTheLostBoy();
}

Script CheckCityEventFuYuanZhen()
{
    const int chase = Get(VariableIndex::进入抚远镇);
    if (chase == 0 && HasTask(GameTaskIndex::前往抚远镇))
        co_await ReachFuYuan();
    else if (chase == 2 || chase == 3)
    {
        co_await LoseHerInTheSmoke(chase == 2);
        co_await AgreeToWait();
    }
    else if (HasTask(GameTaskIndex::在抚远镇等消息) && ThreeSunrisesHavePassed())
        co_await HearOfTheDesert();
}
