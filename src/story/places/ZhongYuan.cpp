#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "story/screens/CitySceneManager.h"

// Where the road through 中原 turns: 霁月谷, 武义村, and 太玄门 in 庐州城.

using namespace Story;
using enum CharacterIndex;

namespace
{

// 霁月谷

Script ComeHomeToTheValley()
{
    Stand({顾梦瑶, zud});
    ComeOn(钱巧莹, 380, 0.6f);
    ComeOn(孙念蓉, 800, 1.2f);
    Say(钱巧莹, "梦瑶师姐回来啦！师父嘴上不说，这个月往谷口看了八回雪了。");
    Say(孙念蓉, "送一封信，去了这么久。可是出了岔子？");
    Say(顾梦瑶, "没有没有，顺当得很。就是路上剿了几窝强盗，拆了一个邪教，走得慢些。");
    Say(孙念蓉, "还捡了个人回来。这位是？");
    Say(顾梦瑶, "灵汐派的弈长风，弈少侠。不是捡的，是他自己跟来的。");
    Say(zud, "见过两位师姐。");
    Say(孙念蓉, "弈少侠有礼。这一路，想必没少受她的气。");
    co_await Say(孙念蓉, "走吧，师父在等。");
    Go({孙念蓉, 钱巧莹, 顾梦瑶, zud}, PuppetStage::wings, 2.4f);
    co_await Wait(1.2f);
    Complete(GameTaskIndex::前往霁月谷);
    co_await Overlay("孙念蓉引着两人踏雪上山，\n去见谷主曦月师太。", "厅堂/霁月谷");
}

Script ReportToTheAbbess()
{
    Stand({顾梦瑶, zud}, {曦月师太});
    Wear(顾梦瑶, "书卷");
    Extras{{"茶案"}}.Stand(800);
    co_await Say(曦月师太, "瑶儿，为师交代的事，办得如何？那个人……怎么说？");
    StepTo(顾梦瑶, 40, 0.8f);
    co_await Narrate("顾梦瑶把那封没拆过的信放回案上，附在师父耳边，低声说了几句。");
    Wear(顾梦瑶, "");
    co_await Narrate("曦月师太手里的念珠停了。她望着弈长风腰间的剑，许久，念珠才又动起来。");
    StepTo(顾梦瑶, -380, 0.8f);
    Say(曦月师太, "弈少侠，九黎剑的事，我知道了。只是魔劫将至，霁月谷的人，得留着对付那一天。");
    Say(曦月师太, "正魔两家的旧账，我不掺和。");
    Say(曦月师太, "不过你是慕剑鸣的徒弟，不好叫你空手下山。瑶儿认得中原的路，借给你。");
    Say(zud, "多谢师太。这一路，已经多亏了梦瑶姑娘。");
    Say(曦月师太, "中原各派，如今都看[正武派]的脸色。你们去一趟，就说是我的意思。");
    Say(顾梦瑶, "是，师父。借多久，可没说吧？");
    co_await Say(曦月师太, "去歇着。谷里夜寒，客房的炭别省。");
    co_await Later("一日后……", 0.5f, [] { Stand({zud}, {顾梦瑶}); });
    co_await Say(顾梦瑶, "睡够了？正武派在[洛阳城]，出谷一直往北，雪没了就快到了。");
    Accept(GameTaskIndex::拜访正武派);
    Set(VariableIndex::前往霁月谷, 2);
    Set(VariableIndex::拜访正武派, 1);
}

Script FetchTheCompass()
{
    const GameItemPtr compass = MakeItem(ItemIndex::寻魔盘);
    co_await Overlay("回到霁月谷，众人径直去见曦月师太。", "厅堂/霁月谷", 0, 0.5f);
    Stand({顾梦瑶, zud}, {曦月师太});
    Hold(曦月师太, "寻魔盘");
    Say(曦月师太, "回来得正好。" + compass->ColorName() + "昨夜出的炉，还是温的。");
    Say(曦月师太, "百里之内，哪里魔气重，针就指向哪里。"
                  "（※[在游戏的地图中能显示魔界裂缝，以及因魔劫降临人界的魔]）");
    co_await Say(顾梦瑶, "多谢师父。您眼睛都熬红了。");
    Vanish("寻魔盘", 0.2f);
    co_await Receive(compass);
    co_await Say(曦月师太, "炉烟熏的。你们倒是瘦了，住两日再走。");
    Reply<bool> read = Overlay("众人歇了一夜。\n第二天，天迟迟没有亮。");
    co_await Wait(0.7f); // until the text hides the hall
    Stand({}, {曦月师太});
    co_await read;
}

Script HearOfTheCalamity()
{
    ComeOn(钱巧莹, -380, 0.5f);
    Say(钱巧莹, "师父，魔劫来了！山下到处裂开了口子，里头爬出来的东西，见人就吃！");
    Say(曦月师太, "慌什么，等的就是今日。弟子五人一队下山，见魔便杀，见了裂缝便毁，一处也不许漏。");
    co_await Say(钱巧莹, "是！");
    GoOff(钱巧莹, 0.6f);
    co_await Later("谷里的钟一声紧似一声。\n客房那边，众人也听到了消息。", 0.5f,
                   [] { Stand({zud}, {顾梦瑶}); });
    Say(zud, "裂缝还堵得过来，魔渊一破就全完了。得去[东海仙人居]，问蓬莱仙人怎么加固封印。");
    co_await Say(顾梦瑶, "这两日是住不成了。走吧。");
    Complete(GameTaskIndex::回霁月谷取寻魔盘);
    Accept(GameTaskIndex::请教加固封印之法);
    Set(VariableIndex::魔劫降临主线, 2);
}

// 武义村

Script StopTheQuestioning()
{
    const Extras men{{"正武派弟子剑", "正武派弟子刀"}};
    Stand({杨大婶}, {杨小武, 岳野});
    men.Stand(1250);
    Say(杨大婶, "大爷，我们都是种地的，真不知道什么天盟地盟啊！");
    co_await Say(岳野, "不知道？不要紧。你儿子的脖子，兴许知道。");
    StepTo(岳野, 720, 0.3f);
    Act(岳野, "draw");
    LookAt(杨小武, 杨大婶);
    Narrate("岳野揪过一个七八岁的孩子，把剑横在他颈上。");
    co_await Say(杨小武, "放开我！坏人！娘，别告诉他！");
    Act(岳野, "kick");
    co_await Wait(0.2f);
    StepTo(杨小武, -60, 0.35f, 200);
    co_await Wait(0.4f);
    Act(杨小武, "lie");
    Narrate("孩子低头就是一口。岳野痛叫一声，抬脚把他踢出老远。");
    co_await Say(岳野, "小畜生！本少爷先剁了你！");
    StepTo(杨小武, -1650, 0.9f);
    StepTo(杨大婶, -1300, 0.9f);
    ComeOn(zud, -300, 0.4f);
    LookAt(zud, 岳野);
    ComeOn(顾梦瑶, -760, 0.6f);
    Say(zud, "住手！");
    Say(岳野, "哟，是你们。来得正好，替我按住他。");
    Say(顾梦瑶, "岳公子好威风。带了几十号人，总算打赢了一个孩子。");
    Say(岳野, "你懂什么？这村子窝藏逆天盟，从老到小，没一个干净的。");
    co_await Say(岳野, "全给我捆在晒谷场上。几时有人开口，几时给水喝。");
    men.GoOff();
    Say(zud, "拿刀逼着百姓，这同邪道有什么分别？");
    Say(岳野, "分别？我生在正武派，我做的事，就叫正道。");
    co_await Say(zud, "……");
}

Script FightTheArcher()
{
    StepTo(岳野, 200, 0.3f, 80);
    ComeOn(夏菡柳, 1040, 0.5f);
    Extras{{"邪派弟子弓", "邪派弟子刀"}}.ComeOn(1420, 0.8f);
    Act(夏菡柳, "draw");
    LookAt(岳野, 夏菡柳);
    Flash("刀光", {650, -150}, 400);
    Extras{{"落箭"}}.Stand(620);
    Narrate("一支箭钉在岳野脚前。村口冲进一伙人来，为首的是个挽弓的女子。");
    Say(夏菡柳, "你找的不是逆天盟么？我们就是。跟他们不相干，放人！");
    if (Get(VariableIndex::夏菡柳事件) != 0)
    {
        Say(zud, "是你？洛阳街上那位姑娘。");
        Say(夏菡柳, "认出来了？那天我的刀都出了袖子。要不是你，他今日还能在这里踢孩子？");
    }
    Say(岳野, "瞧见没有，逆天盟！二位是要帮她打我呢，还是先办正事？");
    Say(zud, "……");
    co_await Say(顾梦瑶, "（先拿下她。人落在我们手里，总比落在他手里强。）");
    co_await Win(GameEventType::武义村夏菡柳, 0, BackTo::Map);
    Set(VariableIndex::助岳野一臂之力, 2);
}

// Those who came with 夏菡柳.
const Extras beatenBand{.figures = {"邪派弟子弓", "邪派弟子刀"}, .armed = false};
constexpr float besideTheParty = -1470;

void ShowTheBound()
{
    Enter(杨小武, 1180);
    Enter(杨大婶, 1500);
    for (const CharacterIndex villager : {杨小武, 杨大婶})
    {
        Wear(villager, "被缚");
        Act(villager, "kneel");
    }
}

Script TurnOnTheHeir()
{
    Stand({zud, 顾梦瑶}, {夏菡柳, 岳野});
    ShowTheBound();
    beatenBand.Stand(besideTheParty);
    beatenBand.Wear("带伤");
    beatenBand.Act("kneel");
    const Extras guards{{"正武派弟子刀", "正武派弟子枪"}, 0.86f, true, 60};
    guards.Stand(1060);
    Wear(夏菡柳, "带伤");
    Act(夏菡柳, "kneel");
    LookAt(夏菡柳, 岳野);
    Say(夏菡柳, "我输了。还等什么，要我自己把脖子递过去？");
    Say(岳野, "想死？先说，逆天盟的总舵在哪儿？");
    Say(夏菡柳, "你配问么？");
    co_await Say(岳野, "嘴硬，好。来人，点香。");
    const Extras incense{{"香炉"}};
    incense.Stand(20);
    Say(岳野, "一炷香，杀一个。这村里一百来口，本少爷陪你慢慢耗。");
    Say(夏菡柳, "……");
    Say(顾梦瑶, "岳野，人已经拿住了。把村民放了。");
    co_await Say(岳野, "霁月谷的丫头，也来教我做事？再多嘴，头一炷香就算你的。");
    StepTo(夏菡柳, -1220, 0.9f);
    StepTo(zud, 150, 0.5f);
    LookAt(zud, 岳野);
    co_await Wait(0.55f);
    incense.GoOff(0);
    Act(zud, "draw");
    co_await Say(zud, "这炷香，我替你掐了。拔剑吧。");
    co_await Win(GameEventType::武义村岳野, {}, BackTo::Map);
    Set(VariableIndex::助岳野一臂之力, 3);
}

Script FreeTheVillagers()
{
    const Extras bearer{.figures = {"正武派弟子刀"}, .armed = false};
    Stand({zud, 顾梦瑶, 夏菡柳}, {岳野});
    Wear({夏菡柳, 岳野}, "带伤");
    bearer.Stand(680);
    beatenBand.Stand(besideTheParty);
    beatenBand.Wear("带伤");
    ShowTheBound();
    co_await Receive({.prestige = 300, .items = {MakeItem(ItemIndex::星石, 2)}});
    Say(zud, "带上你的人，走。别再进这个村子。");
    co_await Say(岳野, "姓弈的，你等着！等我爹回来，有你跪着求我的时候！");
    Wear(岳野, "相搀");
    StepTo(岳野, 2050, 3);
    bearer.StepTo(2330, 3);
    co_await Wait(1);
    StepTo(夏菡柳, 380, 1);
    co_await Wait(1);
    Wear({杨小武, 杨大婶}, "空手");
    StepTo(杨小武, 800, 0.8f);
    StepTo(杨大婶, 1200, 0.8f);
    co_await Narrate("岳野叫人架着，一瘸一拐地去了。众人割断绳索，把村民扶了起来。");
    GoOff(岳野, 0);
    bearer.GoOff(0);
    Act(杨大婶, "bow");
    co_await Say(杨大婶, "恩人哪！小武，快给恩人磕头。");
    Act(杨小武, "kneel");
    co_await Say(杨小武, "哥哥是好人，菡柳姐姐也是好人。好人为什么要打好人？");
    Act(杨小武, "bow");
    co_await Say(zud, "……");
}

Script HearOfTheTunnel()
{
    Say(顾梦瑶, "姑娘，你肯为一村人出来送死，怎么会进了逆天盟？");
    Say(夏菡柳, "我姓夏。听说过青衣派么？没有吧。我爹是掌门。正武派来请他入正道盟，他不肯。");
    Say(夏菡柳, "他们就又来了一趟。六十三口，只剩我一个。外头都说，那叫除魔。");
    Say(夏菡柳, "天底下敢同正武派作对的只有逆天盟。我不去那里，去哪里？");
    Say(zud, "可逆天盟是替魔族做事的。");
    Say(夏菡柳, "那又怎样？他们杀人叫除魔，我们活着就叫邪道？今日拿剑对着孩子的，是魔族么？");
    Say(顾梦瑶, "你问的，我答不上来。可九黎剑要着落在逆天盟身上，我们还是得去。");
    Say(夏菡柳, "……我这些弟兄的命是你们留下的。从今日起，我们退出逆天盟，两不相欠。");
    Say(顾梦瑶, "那总舵在哪里，能说么？");
    Say(夏菡柳, "我这样的小头目，哪里进得去？只知道[村东山脚有棵枯树]，底下是条密道。");
    co_await Say(顾梦瑶, "够了。多谢你。");
    Complete(GameTaskIndex::助岳野一臂之力);
    Accept(GameTaskIndex::剿灭逆天盟);
    Set(VariableIndex::助岳野一臂之力, 4);
    Set(VariableIndex::剿灭逆天盟, 1);
}

// 太玄门

Script BorrowTheMirror()
{
    const GameItemPtr mirror = MakeItem(ItemIndex::灵光镜);
    const std::string chess = "棋案";
    ShowPicture("厅堂/太玄门");
    Stand({zud, 顾梦瑶, 许绍宗}, {陆鼎天});
    Extras{{chess}}.Stand(800);
    LookAt(陆鼎天, chess);
    co_await Narrate("一位老者正自己同自己下棋，见了客人，忙把棋子放下。");
    LookAt(陆鼎天, zud);
    co_await Say(陆鼎天, "坐，坐。绍宗，换热茶。两位小友一身风尘，找老夫有什么难处？");
    GoOff(许绍宗);
    Narrate("两人把九黎剑被盗和逆天盟的事说了，请太玄门相助。陆鼎天听得很仔细，一句也没有打断。");
    Say(陆鼎天, "难为你们了。这本是我们这些老家伙的事，倒叫两个孩子跑在前头。");
    Say(陆鼎天, "只是魔族把角一藏，混在百姓里头，谁也认不出。老夫空有几百弟子，不知该往哪里使。");
    Say(陆鼎天, "若有人能寻出他们的巢穴，太玄门上下，听凭差遣。");
    co_await Say(顾梦瑶, "找人归我们，拿人归您。");
    StepTo(陆鼎天, 60, 0.9f);
    Hold(陆鼎天, "灵光镜");
    HandTo(zud, "灵光镜", 2);
    Say(陆鼎天, "那怎么好叫你们空着手去。这面" + mirror->ColorName() + "，弈少侠拿着。");
    Say(陆鼎天, "魔气藏得再深，它也照得出来。见着来历不明的人便照一照，寻着一个，就能牵出一窝。");
    Say(陆鼎天, "听说西北边的[南侯村]，这几年搬来些外乡人。老夫也是随口一猜，当不得真。");
    Say(陆鼎天, "不必急着还。贴身带着，日子越久，它越灵。");
    co_await Say(顾梦瑶, "多谢陆掌门。走了半个中原，总算遇上一位肯帮忙的。");
    co_await Receive(mirror);
}

} // namespace

Script CheckCityEventJiYueGu()
{
    if (Get(VariableIndex::前往霁月谷) == 1)
    {
        co_await ComeHomeToTheValley();
        co_await ReportToTheAbbess();
    }
    else if (Get(VariableIndex::魔劫降临主线) == 1)
    {
        co_await FetchTheCompass();
        co_await HearOfTheCalamity();
    }
}

Script CheckCityEventWuYiCun()
{
    const int errand = Get(VariableIndex::助岳野一臂之力);
    if ((errand == 1 || errand == 2) &&
        co_await PutOff(顾梦瑶, "进了村，少不了一场恶斗。咱们有人正在关口上，不如歇一夜，突破了再去？"))
    {
        CitySceneManager::LeaveCity();
        co_return;
    }
    if (Get(VariableIndex::助岳野一臂之力) == 1)
    {
        co_await StopTheQuestioning();
        co_await FightTheArcher();
    }
    if (Get(VariableIndex::助岳野一臂之力) == 2)
        co_await TurnOnTheHeir();
    if (Get(VariableIndex::助岳野一臂之力) != 3)
        co_return;
    co_await FreeTheVillagers();
    co_await HearOfTheTunnel();
}

Script CheckCityEventTaiXuanMen()
{
    if (Get(VariableIndex::拜访太玄门) != 1)
        co_return;
    Stand({顾梦瑶, zud}, {许绍宗});
    co_await Overlay("进入太玄门后……", 0, 0.5f);
    Say(顾梦瑶, "霁月谷顾梦瑶，同灵汐派弈长风，求见陆掌门。我们没有拜帖。");
    co_await Say(许绍宗, "掌门吩咐过，年轻人上门，不问拜帖。二位稍候，我去通报。");
    GoOff(许绍宗);
    co_await Wait(1);
    ComeOn(许绍宗, 800);
    co_await Wait(0.9f);
    Go({许绍宗, 顾梦瑶, zud}, PuppetStage::wings, 2.4f);
    co_await Narrate("许绍宗把两人引进客厅。");
    co_await BorrowTheMirror();
    Complete(GameTaskIndex::拜访太玄门);
    Accept(GameTaskIndex::寻找藏匿的魔族);
    Set(VariableIndex::拜访太玄门, 2);
    Set(VariableIndex::寻找藏匿的魔族, 1);
    MoveTo(CityIndex::庐州城);
    co_await Later("又叙了几句，两人起身告辞。\n陆鼎天叫人包了些茶叶，给他们带在路上喝。");
}
