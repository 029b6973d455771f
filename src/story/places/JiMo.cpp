#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/AudioPlayer.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// The east of 中原: 即墨城 with its sect 双绝门, and the smiths of 落霞山庄.

using namespace Story;
using enum CharacterIndex;

namespace
{

const std::string jade = "龙阳玉";

// 双绝门

Script MeetTheDaughter()
{
    Stand({顾梦瑶, zud}, {封玲露});
    Act(封玲露, "skill1");
    co_await Narrate("院里有个姑娘在练剑，一招使了七八遍还不满意。见有人来，才收了剑。");
    Act(封玲露, "sheathe");
    Say(封玲露, "梦瑶妹妹？稀客。这人是谁？下盘倒稳。");
    Say(顾梦瑶, "灵汐派的弈少侠。玲露姐姐，先别忙着找人比剑，我是替师父送信来的。");
    co_await Say(封玲露, "那就改日再比。我爹在厅上，跟我来。");
    LookAt(顾梦瑶, zud);
    co_await Say(顾梦瑶, "好。弈少侠，她说改日，就是明日。");
    Go({封玲露, 顾梦瑶, zud}, PuppetStage::wings, 2.4f);
    co_await Narrate("封玲露在前引路，带两人去见掌门[封云扬]。");
    Stand({});
}

Script LearnTheFathersName()
{
    ShowPicture("厅堂/双绝门");
    Stand({zud, 顾梦瑶}, {封云扬, 封玲露});
    Wear(封云扬, "书卷");
    co_await Narrate("封云扬读信读到一半，忽然抬起头，把弈长风从眉毛看到脚，后半封信再没有读。");
    Wear(封云扬, "");
    StepTo(封云扬, 80, 1);
    Say(封云扬, "像。站着的样子都像。你是[弈无名]的儿子。");
    Say(zud, "弈无名？前辈说的是……");
    Say(封云扬, "你连他的名字都不知道？他是你爹，是我师兄，双绝门的大弟子。");
    Say(封云扬, "你娘叫[秋夜]。她从哪里来，你爹不肯说，我们也就不问。");
    Say(封云扬, "你满月那天，我还抱过你。就这么长，一只手就托住了。");
    Say(zud, "……我爹娘，是怎么死的？");
    Say(zud, "我问过师父许多回。他一听就去擦剑，擦到我不问为止。");
    Narrate("封云扬没有答，抬头去看堂上那杆旧枪。");
    Say(封云扬, "二十年前正魔大战，他们为了拦住魔族……是死在魔族手里的。");
    Say(封云扬, "你师父不说，是不想你背着仇长大。你爹当年也……罢了。");
    Say(zud, "我明白了。知道他们是谁，已经很好。多谢封师叔。");
    co_await Say(封云扬, "哎。你婶婶见了你，不知要欢喜成什么样。");
}

Script AskAboutTheTournament()
{
    StepTo(封云扬, 380);
    Say(顾梦瑶, "封师叔，洛阳的武林大会，双绝门去不去？");
    Say(封云扬, "岳掌门的帖子都送到了，不好不去。");
    Say(顾梦瑶, "那捎上我们两个吧，我们吃得不多。");
    co_await Say(封云扬, "同去就是。只是双绝门如今这点人，去了也就是坐在末席喝茶。");
    LookAt(封云扬, 封玲露);
    Say(封玲露, "爹要喝茶，我不喝。我要上台。");
    Say(封玲露, "二十年没人提双绝门三个字了。这一回，我要他们重新记住。");
    co_await Say(封云扬, "唉，这孩子。叫人记住，未必是福啊。");
    LookAt(封云扬, zud);
    ComeOn(封夫人, 0);
    Narrate("封夫人闻讯赶来，拉着弈长风看了又看。一家人说着话，茶续了三回。");
    co_await Say(封夫人, "哪儿也不许去，就住到大会那天。你爹那间屋子，我年年都晒被褥。");
    LookAt(封夫人, 封玲露);
    Say(封夫人, "玲儿，明日带你师兄和梦瑶四处转转。不许比剑。");
    co_await Say(封玲露, "……知道了。");
    Complete(GameTaskIndex::曦月师太的信);
}

Script FollowTheGifts()
{
    co_await Later("第二天……", 0.5f, [] { Stand({顾梦瑶, zud}); });
    Say(顾梦瑶, "一大早的，前头怎么又是锣又是鼓？走，看看去。");
    co_await Say(zud, "等等我。");
    const Extras first{.figures = {"正武派弟子剑", "正武派弟子刀"}, .armed = false},
        second{.figures = {"正武派弟子弓", "正武派弟子盾"}, .armed = false};
    first.ComeOn(500, 1.6f);
    second.ComeOn(1200, 1.6f);
    Extras{{"抬箱"}}.ComeOn(640, 1.6f);
    Extras{{"抬箱二"}}.ComeOn(1340, 1.6f);
    Narrate("一队正武派弟子抬着箱笼往大厅去，口口都扎着红绸。");
    Say(zud, "正武派来送礼？双绝门又不欠他们的。");
    co_await Say(顾梦瑶, "就怕是想让人欠。绕到厅后头去，脚步放轻。");
    co_await Overlay("两人摸到屏风后面，那里已经蹲着一个人。\n是封玲露。", "厅堂/双绝门");
}

Script AnswerTheSuit()
{
    Stand({封云扬, 封夫人}, {岳千山, 岳野});
    Extras{{"喜箱"}}.Stand(1500);
    Say(岳千山, "封兄，岳某今日是替犬子求亲来的。两家结好，也是正道之福。");
    Say(岳野, "小侄自从见过玲露妹妹一面，茶饭不思。这辈子非她不娶！");
    co_await Say(封云扬, "承蒙抬爱。只是小女的事，向来是她自己拿主意。");
    StepTo({封云扬, 封夫人}, -800);
    ComeOn(封玲露, -300, 0.6f);
    co_await Narrate("屏风一响，封玲露大步走了出来。");
    Act(封玲露, "draw");
    co_await Say(封玲露, "不嫁。要娶我，先问过这把剑。岳公子，院子是现成的。");
    Act(封玲露, "attack");
    StepTo(岳野, 1150, 0.3f);
    Say(岳野, "……");
    Say(岳千山, "好志气。只是岳某带着这许多人上门，今日动手，倒像是逼亲了。");
    Say(岳千山, "武林大会就在眼前，何不请天下英雄做个见证？");
    Say(岳千山, "正武派若在台上胜了双绝门，或是夺了魁，姑娘便点这个头。");
    Say(岳千山, "若是不能，岳家从此绝口不提。");
    Say(岳千山, "这样可算公道？封姑娘总不至于不敢。");
    co_await Say(封玲露, "一言为定。");
    GoOff(岳千山, 1.6f);
    GoOff(岳野);
    co_await Narrate("岳千山含笑告辞。那些箱笼，一口也没有抬走。");
}

Script SeeThroughTheWager()
{
    StepTo(封玲露, 800, 0.9f);
    Act(封玲露, "sheathe");
    StepTo(封云扬, 380, 0.9f);
    StepTo(封夫人, 1220, 1.2f);
    ComeOn({zud, 顾梦瑶}, -380);
    LookAt(封玲露, 封夫人);
    Say(封夫人, "你这丫头！终身大事，人家激你一句，你就押上去了？");
    co_await Say(封玲露, "就凭岳野？我让他一只手。");
    LookAt(封玲露, 顾梦瑶);
    Say(顾梦瑶, "姐姐，岳野有几斤几两，他爹比你清楚。");
    Say(顾梦瑶, "可他连聘礼都不抬走。这是算准了要赢。");
    Say(顾梦瑶, "你再想想他的话。说的是正武派胜，几时说过是岳野胜？");
    Say(顾梦瑶, "他有的是银子。请几个高手，换身衣裳，就都是正武派的弟子。");
    Say(顾梦瑶, "不过衣裳嘛，他们换得，我们也换得。");
    Say(顾梦瑶, "我和弈少侠算作双绝门的人，陪你上台。");
    Say(zud, "我爹是双绝门的人。我不用换衣裳。");
    co_await Say(封云扬, "……好。好。那就偏劳你们了。");
    Act(zud, "draw");
    Say(封云扬, "长风，把剑给我看看。刃都卷了，这样上台可不成。");
    Say(封云扬, "[即墨城西南边]有座[落霞山庄]，世代铸剑。");
    co_await Say(封云扬, "黎老庄主同我有些交情，你去报我的名字。");
    Act(zud, "sheathe");
    Hold(封云扬, jade);
    co_await Say(封云扬, "这块[龙阳玉]，我收了二十年，原是要给你爹打枪头的。");
    StepTo(封云扬, 60);
    HandTo(zud, jade);
    Say(封云扬, "拿去，请他替你铸一件称手的兵刃。");
    co_await Say(zud, "多谢师叔。我不会糟蹋它。");
    co_await Receive(MakeItem(ItemIndex::龙阳玉));
    HidePicture();
    Stand({zud, 顾梦瑶}, {封玲露});
    Act(封玲露, "draw");
    co_await Narrate("两人辞出大厅。封玲露已经提着剑，等在门口了。");
}

Script DeliverTheLetter()
{
    co_await MeetTheDaughter();
    co_await LearnTheFathersName();
    co_await AskAboutTheTournament();
    co_await FollowTheGifts();
    co_await AnswerTheSuit();
    co_await SeeThroughTheWager();
    GameParty::RecruitCharacter(封玲露);
    Accept(GameTaskIndex::拜访落霞山庄);
    Set(VariableIndex::曦月师太的信, 2);
    Set(VariableIndex::拜访落霞山庄, 1);
}

// 顾梦瑶 wears a bandage here, since her arm was cut at the tournament.
Script BeSentAway()
{
    Stand({zud, 顾梦瑶}, {封玲露});
    Wear(顾梦瑶, "裹伤");
    Say(封玲露, "马不在厩里。爹娘还没回来。");
    co_await Say(封玲露, "他们不会有事。先住下，等。");
    GoOff({zud, 顾梦瑶, 封玲露});
    co_await Overlay("两日后，封云扬夫妇回来了。\n他咳个不停，只说是路上受了风。", "厅堂/双绝门");
    Stand({zud, 封玲露, 顾梦瑶}, {封云扬, 封夫人});
    Wear(顾梦瑶, "裹伤");
    Wear(封云扬, "带伤");
    Say(封云扬, "岳千山做了武林盟主。头一道盟主令，就是拿你。");
    Say(封云扬, "台上的事不怪你。可他只有那一个儿子，不会罢休的。长风，师叔留不得你了。");
    Say(封云扬, "玲儿，你也跟着去。他们找不着人，不能把我怎么样。");
    Say(封玲露, "……");
    Say(封夫人, "哭丧着脸做什么？不过是避避风头。檐下那串鱼，娘才腌上。等它腌透了，你们也就回来了。");
    Say(封夫人, "长风，少走大路，少报姓名。玲儿脾气坏，你多让着她。");
    co_await Say(zud, "婶婶放心。我一定把她好好带回来。");
    MoveTo(CityIndex::即墨城);
    co_await Later("众人出了双绝门。\n走到巷口回头看，两个人还站在门前。", 0.8f,
                   []
                   {
                       Stand({zud, 顾梦瑶, 封玲露});
                       Wear(顾梦瑶, "裹伤");
                   });
}

Script HearTheBlast()
{
    Say(zud, "你的胳膊，还疼么？");
    Say(顾梦瑶, "疼。你的手呢，还抖么？");
    Say(zud, "抖。一闭上眼，他还躺在那里，睁着眼看我。");
    if (!co_await Say(顾梦瑶, "那就别闭，看着路。长风，走慢些，我跟不上。"))
        AudioPlayer::PlaySE("爆炸4", 1, 1, 0);
    co_await Narrate("话没落地，北边一声巨响，满街的窗纸都在抖。");
    Flash("爆焰/魔", {900, 650}, 1100, 6);
    Narrate("北方的天像是裂了一道口子，魔气在里头翻滚。");
    co_await Say(zud, "就在[即墨城北边]，离城太近了。去看看。");
    Complete(GameTaskIndex::回双绝门);
    Accept(GameTaskIndex::古魔降临);
    Set(VariableIndex::回双绝门, 3);
    Set(VariableIndex::古魔降临, 1);
}

Script ComeTooLate()
{
    Stand({封玲露, zud, 顾梦瑶});
    PutDown("黑血", 760, 1.3f);
    Extras{{"黑血二"}, 1, true, 120}.Stand(-1500);
    co_await Narrate("大门虚掩着，檐下挂着白布。台阶上、廊柱上都是血，已经黑了。");
    ComeOn(王煜杰, 380, 1.8f);
    Wear(王煜杰, "铁锹");
    Narrate("柴房的门响了一声。一个弟子拄着铁锹，扶着门框挪出来。是王煜杰。");
    Say(王煜杰, "师姐……师父没了。师娘也没了。师兄们，都没了。");
    co_await Say(封玲露, "胡说。我爹呢？叫他出来。");
    Act(王煜杰, "kneel");
    co_await Say(王煜杰, "是我埋的，师姐。我一个一个埋的。");
    Stand({});
}

Script StandAtTheGraves()
{
    ShowPicture("双绝门-后院");
    Stand({封玲露, zud, 顾梦瑶});
    ComeOn(王煜杰, 1500, 2.2f);
    Wear(王煜杰, "铁锹");
    StepTo(封玲露, 120, 1.4f);
    LookAt(封玲露, 王煜杰);
    co_await Narrate("后院练剑的空地上，起了两排新坟。檐下还挂着一串腌鱼。");
    co_await Wait(0.6f);
    Act(封玲露, "kneel");
    co_await Narrate("封玲露走到最前头那两座跟前，先是没有声音，后来哭得直不起腰。");
    StepTo(封玲露, 120, 0.2f);
    co_await Wait(0.3f);
    Act(封玲露, "draw");
    co_await Narrate("月亮过了松梢，她才抹了脸，把剑握在手里。");
    StepTo(王煜杰, 1100, 1);
    Say(封玲露, "谁。");
    Say(王煜杰, "都蒙着脸。领头的那个，一身黑袍。师父把我推进柴房，就……");
    Say(zud, "[黑袍尊者]。可他同双绝门无冤无仇。恨双绝门的，只有岳千山。");
    Say(封玲露, "我去杀了他。");
    Say(顾梦瑶, "姐姐，等一等。那封信是陆掌门写的，他一定知道什么。问明白了，我陪你去。");
    Say(zud, "先问清楚。杀错了人，夜里是合不上眼的。我知道。");
    co_await Say(封玲露, "[庐州城]，太玄门。现在就走。");
    HidePicture();
    Complete(GameTaskIndex::前往双绝门);
    Accept(GameTaskIndex::为双绝门报仇);
    Set(VariableIndex::正魔恩怨, 3);
}

// 落霞山庄

Script AskForABlade()
{
    Stand({zud, 顾梦瑶, 封玲露}, {黎震南, 黎暮芸});
    Say(黎震南, "封云扬二十年没差人来过。几位大老远的，不光是来问安的吧？");
    co_await Say(zud, "不敢瞒庄主，晚辈确有一事相求。");
    Hold(zud, jade);
    Say(zud, "这里有一块[龙阳玉]，想请庄主铸一件兵刃。");
    Say(黎震南, "好玉。早来十年，我倒贴炭火也要打。如今这只手，端碗都洒。");
    Say(黎震南, "庄上这些年，只打些寻常刀枪。交给他们，是糟蹋东西。");
    Say(zud, "那便不打。能见庄主一面，这一趟也不算白来。");
    Say(黎震南, "你倒不缠人。是块好铁。那好，换我求你一件事。");
    Say(zud, "庄主请讲。");
    Say(黎震南, "西边[洛阳城]有个富商，订了一大批兵器铠甲。路上那两座桥不太平，少侠可肯押一趟？");
    Say(zud, "晚辈走一趟就是。");
    co_await Say(黎震南, "那就多谢弈少侠了，我会派芸儿跟你们同去。");
}

} // namespace

Script CheckCityEventShuangJueMen()
{
    const int flight = Get(VariableIndex::回双绝门);
    if (Get(VariableIndex::曦月师太的信) == 1)
        co_await DeliverTheLetter();
    else if (flight == 1 || flight == 2)
    {
        co_await BeSentAway();
        co_await HearTheBlast();
    }
    else if (Get(VariableIndex::正魔恩怨) == 2)
    {
        co_await ComeTooLate();
        co_await StandAtTheGraves();
    }
}

Script CheckCityEventJiMo()
{
    if (Get(VariableIndex::沈清雨入队) != 0)
        co_return;
    Stand({zud, 顾梦瑶});
    co_await Narrate("即墨街头满是海腥气。正走着，背后有人叫了一声，声音好生耳熟。");
    ComeOn(沈清雨, 380);
    Say(沈清雨, "长风师弟？还真是你。你不守着藏剑阁，跑到即墨城来做什么？");
    Say(zud, "清雨师姐！藏剑阁……已经没什么可守的了。说来话长。");
    Narrate("弈长风从藏剑阁那一夜说起，一直说到鱼摊都收了。");
    Say(沈清雨, "原来如此。我们才走一年，家里就热闹成这样。");
    Say(zud, "师姐怎么一个人？皇甫师叔呢？");
    Say(沈清雨, "他说去买两个烧饼，叫我在这里等。那是上个月的事。");
    Say(沈清雨, "不必担心。准是在哪个墙角抱着酒坛，醒了自会想起还有个徒弟。");
    Say(zud, "……");
    Say(沈清雨, "看样子他一时醒不了。我先跟你走，也该换他找一回我了。");
    co_await Say(zud, "好，那就多谢清雨师姐了！");
    GameParty::RecruitCharacter(沈清雨);
    Set(VariableIndex::沈清雨入队, 1);
}

Script CheckCityEventLuoXiaShanZhuang()
{
    if (Get(VariableIndex::拜访落霞山庄) != 1)
        co_return;
    Stand({zud, 顾梦瑶, 封玲露}, {黎暮芸});
    const Speaker guide(黎暮芸, "持枪女子");
    Say(guide, "几位来我们落霞山庄有何事？");
    Say(zud, "在下弈长风，奉双绝门封掌门之命，来拜见黎老庄主。");
    co_await Say(guide, "原来如此，几位这边请。");
    Go({黎暮芸, zud, 顾梦瑶, 封玲露}, PuppetStage::wings, 2.4f);
    co_await Wait(1.2f);
    co_await Overlay("那女子名叫黎暮芸，领着众人穿过一片打铁声，\n在厅上见到了老庄主黎震南。",
                     "厅堂/落霞山庄");
    co_await AskForABlade();
    GameParty::RecruitCharacter(黎暮芸);
    Complete(GameTaskIndex::拜访落霞山庄);
    Accept(GameTaskIndex::落霞山庄运货);
    Set(VariableIndex::拜访落霞山庄, 2);
    Set(VariableIndex::落霞山庄运货, 1);
    co_await Say(zud, "一切准备完毕，即可动身前往洛阳吧。（[注意：该任务期间无法使用传送功能！]）");
    HidePicture();
}
