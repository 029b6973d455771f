#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "npc/GameCharacter.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"
#include "world/events/MapVerbs.h"

// 关中: the rats of 泾阳城 and 张河村, and the cult that keeps 潼关 shut, in 长安城 and 落华寺.

using namespace Story;
using enum CharacterIndex;

namespace
{

// 泾阳城

Script StandUpForTheOutcast()
{
    const Extras bully{.figures = {"流氓"}, .armed = false},
        refugees{.figures = {"老妪", "农夫"}, .armed = false};
    Stand({啸天}, {王天霸, 地痞});
    Wear({王天霸, 地痞}, "空手");
    bully.Stand(1180);
    refugees.Stand(-1450);
    refugees.Act("huddle");
    Say(王天霸, "丧门星，谁许你进城的？滚出去！");
    Say(啸天, "我不是丧门星。");
    Say(王天霸, "不是？我就是张河村的。老鼠跟在你屁股后头进的村，全村都瞧见了。");
    Say(王天霸, "我家叫它们啃得只剩一口锅。逃到泾阳，你又跟来了？");
    Say(啸天, "是鼠妖干的。我说过很多遍了。");
    Say(王天霸, "别人都没见着，偏你见着了？魔族的种，我看你们就是一伙的。");
    Say(地痞, "大哥你瞧，满城都在啃树皮，这小子怀里还揣着肉！");
    Say(啸天, "是我自己打的。");
    Say(王天霸, "肉留下，人滚蛋。");
    co_await Say(地痞, "不撒手？那就打到你撒手！");
    StepTo(王天霸, -20, 0.3f);
    StepTo(地痞, 320, 0.3f);
    bully.StepTo(640, 0.3f);
    co_await Wait(0.3f);
    Act({王天霸, 地痞}, "attack");
    bully.Act("attack");
    Act(啸天, "kneel");
    co_await Narrate("几个人围上去拳打脚踢。少年抱着头，一声不吭。");

    StepTo(啸天, -1200, 0.8f);
    StepTo(地痞, 800);
    bully.StepTo(1180);
    ComeOn(顾梦瑶, -420, 0.7f);
    ComeOn(zud, -820, 0.7f);
    Say(顾梦瑶, "住手！几个大男人，抢孩子一口吃的，也不嫌噎得慌。");
    co_await Say(王天霸, "哪来的丫头？再多嘴，连你一块儿打！");
    StepTo(顾梦瑶, -820, 0.3f);
    StepTo(zud, -380, 0.3f);
    Act(王天霸, "attack");
    co_await Narrate("王天霸抡拳便打。{zud}抬了抬剑鞘，那拳头就再也落不下去了。");
    StepTo(王天霸, 380, 0.3f, 80);
    Say(zud, "抢了这么多肉，力气都吃到哪里去了？");
    co_await Say(王天霸, "你、你、你给我……");
    ComeOn(何蕊, 1600, 0.4f);
    LookAt(王天霸, 何蕊);
    Say(何蕊, "王天霸！满城都是逃难的人，你不去粥棚搭把手，还在这里添乱？");
    co_await Say(王天霸, "何小姐……得，看在何小姐面上，今儿就算了。走！");
    GoOff({王天霸, 地痞});
    bully.GoOff();
    StepTo(何蕊, 380, 1.2f);
}

Script HearOfTheRats()
{
    co_await Say(何蕊, "{啸天}，他们又欺负你了？小女子{何蕊}，二位没伤着吧？");
    LookAt(顾梦瑶, 啸天);
    Say(顾梦瑶, "我们没事。倒是你，明明躲得开，怎么由着他们打？");
    Say(啸天, "还了手，明天来的人更多。惯了，不怎么疼。");
    co_await Say(顾梦瑶, "……");
    LookAt(顾梦瑶, 何蕊);
    Say(zud, "何姑娘，城墙根下睡满了人，都是从哪里来的？");
    Say(何蕊, "四乡八镇的都有。关中闹了一年鼠灾，地里的、仓里的，连种子都啃光了。");
    Say(何蕊, "先是饿死人，后来有几个村子又起了瘟疫。");
    Say(何蕊, "还走得动的，都到了泾阳。我家的粥，已经稀得照得见人了。");
    Say(zud, "老鼠不绝，多少粥也不够。");
    co_await Say(何蕊, "官府也悬了赏，可是今天打死一百，明天又来一千。");
    LookAt({zud, 顾梦瑶}, 啸天);
    Say(啸天, "打小的没用。后头有只鼠妖，得掏了它的窝。");
    Say(顾梦瑶, "我信你。老鼠最先是从哪儿闹起来的？");
    Say(啸天, "……你信？是东边的[张河村]。窝一定就在那附近。");
    Say(啸天, "我找过好多回。每回追到村子北边的树林，脚印就没了。");
    co_await Say(zud, "脚印不会自己没了，只是路藏得好。我们再去找一回。");
    LookAt({zud, 顾梦瑶}, 何蕊);
    co_await Say(顾梦瑶, "何姑娘，你的粥棚再撑几日。");
    Act(何蕊, "bow");
    co_await Say(何蕊, "二位肯去？我替这一城逃难的人，先谢过了。");
    LookAt(顾梦瑶, 啸天);
    co_await Say(顾梦瑶, "鼠妖就交给我们。啸天，肉趁早吃了，别再揣着。");
    Set(VariableIndex::鼠妖支线, 1);
    Accept(GameTaskIndex::鼠妖之祸);
    GameCharacter::ChangeFavorability({何蕊, 啸天}, 20);
}

// 张河村

Script MeetTheLittleGirl()
{
    const GameTaskPtr wish = MakeTask(GameTaskIndex::小女孩的心愿);
    const std::string sweet = wish->taskItems.at(0)->ColorName();
    Stand({zud, 顾梦瑶});
    co_await Say(顾梦瑶, "门板都啃穿了。这村子，怕是一个活人也没有了。");
    Stand({zud, 顾梦瑶}, {小女孩});
    co_await Say(zud, "等等，那边墙根下有个孩子。方才明明没有人。");
    StepTo(顾梦瑶, -40, 0.9f);
    Say(顾梦瑶, "小妹妹，别怕。你怎么一个人在这儿？");
    Say(顾梦瑶, "你爹娘呢？");
    Say(小女孩, "不知道。我饿。");
    Say(zud, "村里的人都去了泾阳，我们带你去找爹娘，好不好？");
    Say(小女孩, "不知道。我饿。");
    Say(zud, "……");
    Say(顾梦瑶, "跟姐姐走，城里有好多好吃的。");
    Say(小女孩, "阿娘叫我在这里等。你们把好吃的拿来，我才走。");
    Say(顾梦瑶, "……");
    Say(顾梦瑶, "那你想吃什么？");
    Say(小女孩, "阿娘说，" + sweet + "最好吃了，等收了麦子就给我买。");
    Say(小女孩, "麦子一直没有收。我还不知道它是什么味儿。");
    Say(顾梦瑶, "好，姐姐去给你买" + sweet + "。长安春风楼的最有名。");
    Say(顾梦瑶, "说好了，吃完" + sweet + "，就跟我们走。");
    co_await Say(小女孩, "嗯。吃了" + sweet + "，我就走。");
    Act(顾梦瑶, "kneel");
    Say(顾梦瑶, "拉钩。呀，你的手怎么这样凉。");
    co_await Say(zud, "（村子荒了一年，她是靠什么活下来的？）");
    Set(VariableIndex::张河村小女孩, 1);
    GameParty::AcceptTask(wish);
}

// 长安城

Script WatchTheFatherGiveHerAway()
{
    const Extras onlookers{.figures = {"书生", "老妪", "商人"}, .armed = false},
        more{.figures = {"男子", "农夫", "老翁"}, .size = 0.8f, .armed = false, .behind = 110};
    Stand({zud, 顾梦瑶});
    onlookers.Stand(1250);
    more.Stand(1110);
    Say(顾梦瑶, "总算到长安了。先找家客栈，我鞋里还有半斤漠北的沙子。");
    Say(zud, "前面怎么围了那么多人？");
    co_await Say(顾梦瑶, "有热闹？那沙子再搁一会儿。");
    StepTo(zud, -1000);
    StepTo(顾梦瑶, -1400);
    Enter(女子, PuppetStage::wings);
    StepTo(女子, -380, 0.9f);
    ComeOn(老汉, 260);
    Say(老汉, "走！把你献给圣主，咱家几辈子都有福享。这是你的造化！");
    Say(女子, "爹，我求你了。我会织布，我养活你，别把我送去。");
    Say(老汉, "织布能织出什么来？隔壁你刘叔，供了圣主才半年……");
    Say(女子, "刘叔把田都供了，病了没钱抓药，上个月就死了！");
    Say(老汉, "胡说！那叫飞升！");
    Say(女子, "你再逼我，我就一头碰死在这里。");
    co_await Say(老汉, "碰！碰死了，我把尸首给圣主抬去！");
    const Extras constables{.figures = {"捕快", "捕快枪"}, .armed = false};
    onlookers.StepTo(1600, 0.4f);
    more.StepTo(1460, 0.4f);
    constables.ComeOn(760, 0.7f);
    ComeOn(裴忠, 1320, 0.4f);
    co_await Say(裴忠, "让开，都让开！官府办差！");
    constables.StepTo(470, 0.3f);
    Wear(constables.figures[0], "相搀");
    Act(老汉, "kneel");
    LookAt(老汉, 裴忠);
    Narrate("几个捕快挤进人群，把老汉按在地上。");
    Say(老汉, "你们敢动我？圣主都看着呢，一个也饶不了你们！");
    co_await Say(裴忠, "叫他来衙门找我，我正找他呢。带走！都散了吧。");
    GoOff(老汉, 1.6f);
    constables.GoOff(1.6f);
    onlookers.GoOff(1.5f);
    more.GoOff(1.5f);
    StepTo(裴忠, 380);
    Say(女子, "裴捕头，我爹他从前不是这样的。他会挨板子吗？");
    Say(裴忠, "不打。关他几天，醒醒脑子。你先去亲戚家住着。");
    Say(女子, "多谢裴捕头。");
    co_await Say(裴忠, "唉，这个月第七个了。圣天教，圣天教，什么时候是个头。");
    GoOff(女子, 1.6f);
}

Script LearnThatThePassIsShut()
{
    StepTo({zud, 顾梦瑶}, -380, 0.9f);
    Say(zud, "这位捕头，方才是怎么回事？");
    Say(裴忠, "[圣天教]。起先只要香火钱，后来要田要房，如今要人家的妻儿了。");
    Say(裴忠, "在下{裴忠}。二位面生，在城里走动，有人拉你们听经，千万别去。");
    Say(zud, "多谢。我们只是路过，明日就出关去中原。");
    Say(裴忠, "中原？去不成了。");
    Say(裴忠, "献出去的，加上夜里丢的，已经一百多口，活不见人，死不见尸。");
    Say(裴忠, "上头怕人被运出关中，把[潼关]封了。邪教不灭，人找不回来，就不开关。");
    Say(裴忠, "二位在长安住下吧。找家便宜的店，怕是要住些日子。");
    co_await Say(zud, "多谢相告。");
    GoOff(裴忠);
    LookAt(zud, 顾梦瑶);
    Say(顾梦瑶, "等官府，得等到明年。横竖是过不去，不如我们替他把这圣天教拆了。");
    Say(zud, "就算过得去，这事也得管。");
    Say(zud, "信众抓不完。要找就找领头的，那老汉说的[圣主]。");
    co_await Say(zud, "先[在城里打听打听]，总有人知道怎么见他。");
    Favor(裴忠, 10);
    Accept(GameTaskIndex::圣天教之祸);
    Set(VariableIndex::圣天教主线, 1);
}

void AdvanceTheCase(int to)
{
    Set(VariableIndex::圣天教主线, to);
}

Script MissTheElder()
{
    Stand({zud, 顾梦瑶});
    Say(zud, "胡长老不见了，连收供奉的箱子都搬走了。莫不是听见了风声？");
    co_await Say(顾梦瑶, "问[赵大婶]去。这条街上飞过一只苍蝇，她都知道公母。");
    ComeOn(赵大婶, 380);
    Narrate("两人在巷口找到了赵大婶。");
    Say(zud, "大婶，可曾看见胡长老？");
    Say(赵大婶, "看见啦，背着个大包袱，出城往北去了。走两步回一次头，说是圣主急召。");
    co_await Say(顾梦瑶, "果然是跑了。背着那么些银子，他走不快，我们[到城外去找]。");
    AdvanceTheCase(6);
}

Script CountTheRescued()
{
    Stand({zud, 顾梦瑶}, {裴忠});
    Wear(裴忠, "书卷");
    Extras{.figures = {"农夫", "女子", "老翁"}, .armed = false}.Stand(960);
    Say(zud, "裴捕头，密道里救出来的，可是失踪的那些人？");
    Say(裴忠, "是他们。可我这本名册，划掉的还不到一半。");
    Say(zud, "难道别处还有密道？");
    Say(顾梦瑶, "我倒留意到一件事。那些看守里头，好些人头上有戒疤。");
    Say(裴忠, "和尚？长安附近只有一座庙，北边山下的[落华寺]。");
    if (InParty(戒空))
        Say(戒空, "不会。我师父持念禅师，走路都怕踩着蚂蚁。除非……除非寺里出事了。");
    else
        Say(裴忠, "可住持持念禅师是有道高僧，年年开仓施粥，断不会做这种事。");
    co_await Say(zud, "是与不是，看了才知道。这就去落华寺。");
    AdvanceTheCase(9);
}

Script HandOverTheHolyLord()
{
    const Extras constables{.figures = {"捕快", "捕快枪"}, .armed = false};
    Stand({zud, 顾梦瑶}, {裴忠});
    Wear(裴忠, "书卷");
    Enter(戒闻, 0);
    Wear(戒闻, "被缚");
    LookAt(戒闻, 裴忠);
    constables.Stand(900);
    co_await Caption("戒闻押回长安，当着裴忠，从头说了一遍。\n裴忠记完最后一行，半晌没有搁笔。", 0);
    StepTo(戒闻, PuppetStage::wings, 2.4f);
    constables.GoOff(1.8f);
    Say(裴忠, "圣主进了大牢，剩下那些烧香的，成不了气候了。裴某替长安百姓，谢过二位。");
    Say(zud, "可惜还有人没找回来。裴捕头，潼关如今能走了吗？");
    Say(裴忠, "能走，文书已经快马送去了。出城一直往东，过了[潼关]，就是中原。");
    Say(顾梦瑶, "那就别耽搁了。那个穿黑袍的带着人往哪儿去，也得出了关才查得着。");
    co_await Say(zud, "好，走。");
    Set(VariableIndex::圣天教主线, 13);
    Complete(GameTaskIndex::圣天教之祸);
    Accept(GameTaskIndex::前往中原);
}

// 落华寺

// The party in 落华寺. If 戒空 is a member he comes along, since he was a monk there.
std::vector<CharacterIndex> Visitors()
{
    std::vector party{zud, 顾梦瑶};
    if (InParty(戒空))
        party.push_back(戒空);
    return party;
}

// By night the scene needs a picture of the temple. By day the place itself shows behind the stage.
void SetInTheYard()
{
    const std::string temple = "落华寺", now = ByTheHour(temple);
    if (now == temple)
        HidePicture();
    else
        ShowPicture(now);
}

Script StormTheTemple()
{
    SetInTheYard();
    Stand(Visitors(), {僧人});
    Wear(僧人, "杖");
    co_await Say(僧人, "什么人？来人哪，有人闯寺！");
    StepTo(僧人, 900);
    ComeOn(戒闻, 420);
    Extras{{"武僧", "法僧"}}.ComeOn(1220);
    Extras{{"武僧杖", "法僧杖", "武僧刀"}, 0.84f, true, 150}.ComeOn(1040);
    Narrate("两廊脚步杂沓，涌出几十个僧人。没有一个合十的，手里都提着禅杖。");
    Say(戒闻, "阿弥陀佛。本寺闭门清修，几位施主破门而入，是何道理？");
    if (InParty(戒空))
    {
        Say(戒空, "戒闻师弟？你怎么拿着师父的禅杖？师父呢？");
        Say(戒闻, "我道是谁。一个叫人赶出山门的酒肉和尚，也配过问寺里的事？");
        Say(戒空, "我不配。我只看师父一眼，看完就走。");
        co_await Say(戒闻, "好一片孝心。那就先到地狱里候着，他随后便来！");
    }
    else
    {
        Say(zud, "我们要见持念禅师。见了他，自会赔这扇门。");
        co_await Say(戒闻, "想见那老和尚？好，都到地狱里候着，他随后便来！");
    }
    // Forcing the gates has taken the checkpoint.
    co_await Win(GameEventType::落华寺僧人BOSS, "落华寺", BackTo::Earlier);
    AdvanceTheCase(10);
}

Script FreeTheMonks()
{
    SetInTheYard();
    Stand(Visitors());
    Extras{{"武僧", "法僧"}}.Lie(700);
    Extras{{"落杖"}, 1, true, 60}.Stand(60);
    const Extras fleeing{{"武僧杖", "法僧杖", "武僧刀"}, 0.84f, true, 150};
    fleeing.Stand(900);
    fleeing.Wear("空手");
    fleeing.GoOff(3);
    Narrate("武僧倒了一地，余下的扔了禅杖，一哄而散。");
    co_await Say(顾梦瑶, "领头的那个，嘴里念佛，头上顶的却是圣天教的金冠。他多半就是圣主。");
    LookAt(zud, 顾梦瑶);
    Say(zud, "翻后墙走了，没拦住。");
    co_await Say(zud, "先不追。失踪的人也许就在寺里，分头找。");
    ShowPicture("地窖");
    Stand({}, {持念禅师});
    const Extras brothers{.figures = {"僧人裹伤", "僧人带伤", "僧人空手", "僧人"}, .armed = false};
    brothers.Stand(-100);
    Wear(持念禅师, "空手");
    Act(持念禅师, "kneel");
    brothers.Act("kneel");
    co_await Caption("众人撬开后院的地窖，底下传来一片念经声。\n落华寺的和尚，都关在这里。", 0);
    SetInTheYard();
    Stand(Visitors(), {持念禅师});
    Wear(持念禅师, "空手");
    Extras{.figures = {"僧人杖", "僧人"}, .armed = false}.Stand(1000);
    Extras{.figures = {"僧人裹伤", "僧人带伤", "僧人空手"}, .size = 0.84f, .armed = false, .behind = 110}
        .Stand(860);
    if (InParty(戒空))
    {
        Say(戒空, "师父！弟子来迟了。他们……他们把你怎么样了？");
        Say(持念禅师, "是戒空啊。不迟。合寺上下还能见着天日，多亏了你和这几位施主。");
    }
    else
    {
        Act(持念禅师, "bow");
        Say(持念禅师, "阿弥陀佛。老衲持念，代合寺僧众，谢过几位施主。");
    }
    Say(zud, "禅师，寺里究竟出了什么事？");
    Say(持念禅师, "二十年前，一位故人把一件东西寄在寺里，说过些时候来取。他再没有来。");
    Say(持念禅师, "戒闻原是老衲的徒弟，心术不正，被逐下山去。半年前他带了一伙人回来，要的就是此物。");
    Say(持念禅师, "单凭他，还进不了山门。可同来的有个[黑袍人]，老衲在他手底下，一招也没走完。");
    Say(持念禅师, "他们把僧众关进地窖，日日来问。好在东西藏在哪里，只有老衲一人知道。");
    Say(持念禅师, "经此一劫，这座庙是守不住它了。");
    co_await Say(持念禅师, "那位故人留过一句话：来取的人不必开口，东西自己会认得。老衲想叫它看看施主。");
}

Script ReceiveTheHilt()
{
    ShowPicture("厅堂/藏经阁");
    Stand(Visitors(), {持念禅师});
    Wear(持念禅师, "空手");
    Extras{{"木匣"}}.Stand(0);
    Act(持念禅师, "prop");
    co_await Narrate("禅师引众人上了藏经阁，从梁间的暗格里捧下一只木匣。匣盖未开，里面先嗡嗡响了起来。");
    Flash("灵光/金", {-60, -150}, 700, 6);
    Enter("剑柄", {-60, -150});
    Narrate("一道金光破匣而出，绕梁一周，停在弈长风面前。是一截断剑的剑柄。");
    co_await Say(持念禅师, "二十年了，它从没动过一动。此物内蕴神力，施主好生收着，莫叫它落入歹人之手。");
    Vanish("剑柄", 0.3f);
    co_await Receive({.prestige = 200, .items = {MakeItem(ItemIndex::轩辕剑柄)}});
    Say(zud, "晚辈记下了。戒闻既是圣主，他一日不落网，这事就一日不算完。");
    co_await Say(顾梦瑶, "他带着伤，总得找个窝。附近搜一搜，尤其是长安东南边[圣天教]那座院子。");
    HidePicture();
    AdvanceTheCase(11);
}

} // namespace

Script CheckCityEventJinYang()
{
    if (Get(VariableIndex::鼠妖支线) != 0)
        co_return;
    co_await StandUpForTheOutcast();
    co_await HearOfTheRats();
}

Script CheckEventZhangHeCun()
{
    if (HasTask(GameTaskIndex::鼠妖之祸) && Get(VariableIndex::张河村小女孩) == 0)
        co_await MeetTheLittleGirl();
}

Script CheckCityEventChangAn()
{
    const int cult = Get(VariableIndex::圣天教主线);
    if (HasTask(GameTaskIndex::前往长安) || (Get(VariableIndex::烈阳古城) >= 3 && cult == 0))
    {
        if (HasTask(GameTaskIndex::前往长安))
            Complete(GameTaskIndex::前往长安);
        co_await WatchTheFatherGiveHerAway();
        co_await LearnThatThePassIsShut();
    }
    else if (cult == 8)
        co_await CountTheRescued();
    else if (cult == 5)
        co_await MissTheElder();
    else if (cult >= 12 && HasTask(GameTaskIndex::圣天教之祸))
        co_await HandOverTheHolyLord();
}

Script CheckEventLuoHuaSi()
{
    if (Get(VariableIndex::圣天教主线) == 9)
        co_await StormTheTemple();
    if (Get(VariableIndex::圣天教主线) != 10)
        co_return;
    co_await FreeTheMonks();
    co_await ReceiveTheHilt();
}
