#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "tasks/GameTask.h"
#include "world/events/MapVerbs.h"
#include "world/events/SecretPlaceEntry.h"

#include <utility>

// 中原: the tunnel and the hideout, the two bridges, the first 古魔, and the soldier who lost his jade.

using namespace Story;
using enum CharacterIndex;

namespace
{

// The bridges

const Extras robbers{{"中原强盗刀", "中原强盗盾", "中原强盗弓"}}, cart{{"镖车"}};
constexpr float lastInLine = -1650;

Script BeOfferedRevenge()
{
    ShowPicture(ByTheHour("中原桥"));
    Stand({}, {呼延昭, 申屠狂, 炎舞});
    ComeOn({zud, 顾梦瑶, 封玲露}, -380, 1.2f);
    Wear(顾梦瑶, "红袖");
    Narrate("桥上站着几个人，像是等了很久。正是闯过太玄门的那伙魔族。");
    Say(呼延昭, "弈长风，满洛阳都看见了，你身上流着魔血。那些名门正派，不会再容你。");
    Say(呼延昭, "你替他们拔剑。他们可曾替你爹娘收尸？你爹娘的死，他们人人有份。");
    co_await Say(zud, "胡说。我爹娘是死在魔族手里的。");
    StepTo(呼延昭, 100, 0.9f);
    Say(呼延昭, "你爹同先父是结义兄弟。你娘是魔界来的圣女，先父的魔君之位，是她扶上去的。");
    Say(呼延昭, "魔族为何要杀他们？你生在双绝门，你师父又为何连夜把你抱去关外，一瞒二十年？");
    Say(zud, "……");
    co_await Say(呼延昭, "跟本君走。你的仇，就是本君的仇。");
    Act(zud, "attack");
    StepTo(呼延昭, 420, 0.3f);
    Say(zud, "我不信偷剑的人。让开。");
    co_await Say(呼延昭, "本君从不说谎。等你看清了他们的脸，再来找我。");
    GoOff({呼延昭, 申屠狂, 炎舞}, 2);
    co_await Say(zud, "……");
    HidePicture();
    Set(VariableIndex::回双绝门, 2);
}

// On the bridge, closer together than elsewhere, since the cart needs room behind them.
void WalkBeforeTheCart()
{
    constexpr float step = 340;
    ShowPicture(ByTheHour("中原桥"));
    Stand({});
    for (float x = -260; const CharacterIndex who : {zud, 黎暮芸, 顾梦瑶, 封玲露})
        Enter(who, std::exchange(x, x - step));
}

Script FaceTheRobberChief()
{
    CheckpointBeside({1, 0});
    WalkBeforeTheCart();
    cart.Stand(lastInLine);
    Enter(强盗, PuppetStage::Mark(0));
    Act(强盗, "draw");
    robbers.ComeOn(850);
    Say(强盗, "打了我的弟兄，还敢从这儿过？这桥是爷爷的，水也是爷爷的！");
    Say(zud, "你脚下那块桥板，是松的。");
    co_await Say(强盗, "给脸不要。弟兄们，上！");
    co_await Win(GameEventType::运货劫匪二, 1, BackTo::Earlier);
    Set(VariableIndex::落霞山庄运货, 3);
    WalkBeforeTheCart();
    cart.Stand(lastInLine);
    Extras{.figures = robbers.figures, .armed = false}.Stand(600);
    for (float x = 500; const std::string& robber : robbers.figures)
        Go(robber, {x += 350, -1900}, 1.5f, 900);
    Narrate("剩下的强盗扔了刀，扑通扑通跳进河里，各自逃命去了。");
    co_await Say(zud, "过了桥往西就是[洛阳城]。加把劲，早些把货交了。");
    HidePicture();
}

// The first 古魔

// The second 古魔 that the rift has thrown out.
const Extras secondDemon{{"中原古魔"}, 1.2f};
const std::string gourd = "落葫芦";

// 顾梦瑶's arm is still bandaged.
void StandAtTheRift(const std::vector<CharacterIndex>& foes)
{
    ShowPicture(ByTheHour("即墨岬"));
    Stand({zud, 沈清雨, 顾梦瑶, 封玲露}, foes);
    Wear(顾梦瑶, "裹伤");
}

// Puts both 古魔 beyond the place where 皇甫川 comes down, one behind the other.
void StandThemBack()
{
    StepTo(古魔, 1000, 0);
    Enter(secondDemon.figures[0], {1500, PuppetStage::floor + 60}, secondDemon.size * PuppetStage::manHeight);
}

// 皇甫川's gourd falls down and lies there until the scene takes it away. It has a row of its own, so
// nobody makes room for it.
void DropTheGourd(float x)
{
    Enter(gourd, {x, 700});
    Go(gourd, {x, PuppetStage::floor - 1}, 0.5f);
}

void LeaveTheRift(const SpecialEvent& demon, bool won)
{
    Complete(GameTaskIndex::古魔降临);
    Set(VariableIndex::古魔降临, won ? 3 : 2);
    Set(VariableIndex::净化灵脉的材料, 1);
    demon.Leave();
}

Script BePraisedFromATree(const SpecialEvent& demon)
{
    co_await Receive({.prestige = 200, .items = {MakeItem(ItemIndex::星石, 2)}});
    StandAtTheRift({古魔});
    StandThemBack();
    DrawAll();
    Act(古魔, "death");
    secondDemon.Act("death");
    DropTheGourd(-40);
    co_await Wait(0.8f);
    Enter(皇甫川, {1430, 350});
    Wear(皇甫川, "空手");
    StepTo(皇甫川, 380, 0.6f, 200);
    co_await Narrate("最后一头古魔倒了下去。头顶的树枝一响，先掉下一只酒葫芦，跟着跳下一个人来。");
    LeaveTheRift(demon, true);
    Vanish(gourd, 0.2f);
    Wear(皇甫川, "");
    Act(zud, "sheathe");
    Say(皇甫川, "不坏，不坏。一年不见，小子长进了。你师叔我在树上看了半天，愣没捞着出手。");
}

Script BeRescued(const SpecialEvent& demon)
{
    StandAtTheRift({古魔});
    StandThemBack();
    StepTo(古魔, 420, 0);
    Wear(zud, "溅血");
    DrawAll();
    Act(zud, "kneel");
    DropTheGourd(60);
    Flash("刀光/金", {100, -150}, 700, 2);
    co_await Narrate("众人再也招架不住。长矛当胸刺来，半空里飞下一只酒葫芦，把矛头砸进了土里。");
    StepTo(古魔, 1000, 0.3f);
    Flash("萧凌云/剑雨", {1000, -100}, 1000, 3);
    co_await Wait(0.4f);
    Vanish(gourd, 0.3f);
    Act(古魔, "death");
    secondDemon.Act("death");
    Enter(皇甫川, {380, 1300});
    StepTo(皇甫川, 380, 0.5f);
    co_await Narrate(
        "一剑化作千百道剑影，雨一般落下。尘土散时，古魔尸首当中站着一个人，正在拔酒葫芦的塞子。");
    LeaveTheRift(demon, false);
    Act(zud, "sheathe");
    Act(zud, "bow");
    Narrate("正是弈长风的师叔，[皇甫川]。");
}

Script HearOfTheSpiritVein()
{
    const GameTaskPtr errand = MakeTask(GameTaskIndex::净化灵脉的材料);
    Say(zud, "皇甫师叔！您怎么在这里？");
    Say(皇甫川, "找徒弟啊。我买两个烧饼的工夫，她就不见了。");
    Say(沈清雨, "难为师父还记得有个徒弟。烧饼呢？");
    Say(皇甫川, "咳，人老了，记性不好。");
    Say(皇甫川, "说正经的。你师叔我这一年，也不全是在喝酒。");
    Say(皇甫川, "禁地的灵脉叫魔气蚀得厉害，掌门师兄拿阵法硬撑着。我再不回去，他要撑不住了。");
    Say(皇甫川, "洗灵脉的东西，只差一块" + errand->taskItems.at(0)->ColorName() +
                    "。那东西在海底，你们去[即墨城南边的漩涡]捞一捞。");
    co_await Say(皇甫川, "事情急，我先回灵汐派。捞着了就送回来，别学我。");
    GoOff(皇甫川, 0.9f);
    co_await Say(zud, "嗯，知道了……");
    HidePicture();
    GameParty::AcceptTask(errand);
}

// The skeleton

void MeetByTheTomb()
{
    ShowPicture(ByTheHour("将军墓道"));
    Stand({zud, 顾梦瑶}, {骷髅兵});
}

Script HearHisStory()
{
    SetOwnStory(骷髅兵, 1);
    co_await Say(zud, "这里还有一个骷髅兵。退后，我来。");
    StepTo(zud, 0, 0.25f);
    co_await Wait(0.25f);
    Act(zud, "attack");
    StepTo(骷髅兵, 700, 0.3f, 120);
    co_await Wait(0.35f);
    Act(骷髅兵, "kneel");
    Say(骷髅兵, "少侠且慢！别打，散了架我自己拼不回去！");
    Say(zud, "……会说话？你是什么来路，讲清楚。");
    Say(骷髅兵, "小的是给将军陪葬的亲兵。家传一对玉佩，一块留给儿孙，一块随我入土，前些日子叫盗墓的摸走了。");
    co_await Say(骷髅兵, "我追出将军墓，才想起自己这副模样。怕吓着人，更怕人打，只好躲在这里。");
    StepTo(骷髅兵, 460);
    Act(zud, "sheathe");
}

Script BeAskedForTheJade()
{
    if (OwnStoryOf(骷髅兵) == 0)
        co_await HearHisStory();
    co_await SayAndStay(骷髅兵, "没有那块玉，我到了底下认不得自家人。少侠能不能替我寻回来？");
    if (co_await Choose("答应帮忙", "拒绝帮忙") != 0)
    {
        co_await Say(骷髅兵, "也是，非亲非故的。那我再躲几日，等不来人，便自己想法子去了。");
        co_return;
    }
    Act(骷髅兵, "bow");
    co_await Say(骷髅兵, "多谢恩公！那贼是往南边村子去的。我就在这儿等，我等得起。");
    Set(VariableIndex::骷髅兵支线, 1);
    Accept(GameTaskIndex::骷髅兵的玉佩);
}

Script BringHimTheNews(const SpecialEvent& skeleton)
{
    Hold(zud, "玉佩");
    HandTo(骷髅兵, "玉佩");
    Narrate("弈长风取出李方平身上的那块玉佩，把前后的事说了。骷髅兵捧着玉，很久没有动。");
    Say(骷髅兵, "当年我替将军挡箭，将军答应照看我一家老小。我想，一条命换子孙兴旺，值了。");
    Say(骷髅兵, "传了几百年，传到这孩子……断了。");
    Say(zud, "骷髅兄，节哀。");
    Say(zud, "李村长还在村口等儿子。这个消息，我不知该不该带给他。");
    Say(zud, "他那么大年纪，跟前再没有别人，只怕受不住。你说，该怎么办？");
    co_await Say(骷髅兵, "论起来，他也是我的孩子。我想陪他走完这几年。恩公，再帮我一回。");
    Act(骷髅兵, "prop");
    Flash("灵光/金", {380, -100}, 900, 4);
    co_await Wait(0.8f);
    Stand({zud, 顾梦瑶}, {骷髅兵_李方平});
    Flash("灵光/金", {380, -100}, 900, 2);
    co_await SayAndStay(nullptr, "他把玉佩按在胸口。白骨上渐渐生出血肉，竟化成了李方平的模样。");
    GameParty::LoseItem(ItemIndex::家传玉佩2, 1);
    Set(VariableIndex::骷髅兵支线, 6);
    skeleton.Leave();
    Say(zud, "你是要……扮作李方平？");
    Say({骷髅兵_李方平, "骷髅兵"}, "是。带我去见他，就说人找着了，只是受了些惊，好些事记不清了。");
    co_await Say(zud, "……好。我们去[南侯村]，见李村长。");
}

} // namespace

Script HandleEvent_NiTianMengMiDao(SpecialEvent&)
{
    if (Get(VariableIndex::剿灭逆天盟) != 1)
        co_return;
    co_await SayAndStay(zud, "枯树根下有风透出来，这就是夏姑娘说的密道了。现在就进去吗？");
    if (co_await Choose("立即进入", "再等等") == 0)
        SecretPlaceEntry::LoadSecretPlaceScene(SecretPlaceIndex::中原_邪派密道);
}

Script HandleEvent_MoZuJuDian(SpecialEvent&)
{
    Stand({zud, 顾梦瑶});
    for (const auto& [sentry, x] : {std::pair("魔族枪", 560.f), {"魔族弓", 1560.f}})
        Enter(sentry, {x, PuppetStage::floor + 40}, 0.6f * PuppetStage::manHeight);
    Say(zud, "伍广民说的就是这里。明哨两个，暗哨不知多少，都是魔族。");
    co_await SayAndStay(zud, "先别惊动他们。回南边[庐州城]，把这处据点和他们搜寻魔器的事告诉陆掌门。");
    Set(VariableIndex::寻找藏匿的魔族, 3);
}

Script HandleEvent_Qiao1(SpecialEvent&)
{
    return Get(VariableIndex::回双绝门) == 1 ? BeOfferedRevenge() : FaceTheRobberChief();
}

Script HandleEvent_Qiao2(SpecialEvent&)
{
    CheckpointBeside({0, -1});
    WalkBeforeTheCart();
    cart.ComeOn(lastInLine, 0.6f);
    robbers.ComeOn(450, 0.6f);
    Narrate("车轮刚轧上桥面，芦苇丛里哗啦一响，跳出一伙强盗。");
    co_await Say(zud, "黎老庄主说得不错，这条路果然不太平。护住车，冲过去！");
    co_await Win(GameEventType::运货劫匪一, 1, BackTo::Earlier);
    Set(VariableIndex::落霞山庄运货, 2);
    WalkBeforeTheCart();
    cart.Stand(lastInLine);
    co_await Say(zud, "都打发了，货一件没少。往西还有一座桥，接着走。");
    HidePicture();
}

Script HandleEvent_GuMo(SpecialEvent& demon)
{
    ShowPicture(ByTheHour("即墨岬"));
    Stand({}, {古魔});
    secondDemon.Stand(1050);
    Flash("毒雾/魔", {380, 100}, 1100, 2);
    co_await Say(古魔, "一道裂缝，竟把我们抛到人界来了。也好，饿了这么些年，先吃一顿。");
    ComeOn({zud, 沈清雨, 顾梦瑶, 封玲露}, -380);
    Wear(顾梦瑶, "裹伤");
    co_await Say(古魔, "自己走过来的？嗯，闻着真香。");
    const bool won = co_await Fight(GameEventType::古魔降临, 1);
    co_await BackInPlace();
    if (won)
        co_await BePraisedFromATree(demon);
    else
        co_await BeRescued(demon);
    co_await HearOfTheSpiritVein();
}

Script HandleEvent_DuanQiao(SpecialEvent&)
{
    const int mending = Get(VariableIndex::修复断桥);
    if (mending == 0)
        co_await Say(zud, "过了这座桥就是江南，可惜当中断了一大截。得找人修好才行，东边[临海村]或许有匠人。");
    else if (mending == 1)
        co_await Say(zud, "断口有两丈来宽。[胡老汉]肯接，只等我们把[香樟木]送去。");
    else
        co_await Say(zud, "桥还没接上。木料都交给[胡老汉]了，他说要些时日，过阵子再来吧。");
}

Script HandleEvent_KuLouBing(SpecialEvent& skeleton)
{
    const int search = Get(VariableIndex::骷髅兵支线);
    MeetByTheTomb();
    if (search == 0)
        co_await BeAskedForTheJade();
    else if (search < 5)
        co_await Say(骷髅兵, "恩公，玉佩有下落了么？我不是催，我就是问问。");
    else if (search == 5)
        co_await BringHimTheNews(skeleton);
    HidePicture();
}
