#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/Direction.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "story/screens/CitySceneManager.h"

// 江南: a borrowed ship, the immortal's island and the foxes' palace.

using namespace Story;
using enum CharacterIndex;

namespace
{

// The tea table beside the immortal.
const Extras tea{{"茶案"}};

Script AskHowToSealTheAbyss()
{
    Stand({zud, 顾梦瑶, 封玲露}, {蓬莱仙人});
    tea.Stand(800);
    co_await Overlay("进入仙人居后，见到了传说中的仙人……", 0, 0.5f);
    Say(蓬莱仙人, "茶刚沏好，来得不早不晚。几位漂洋过海，是为魔劫来的吧。");
    Say(zud, "正是。魔劫一到，九黎城外的[魔渊]就要洞开。求前辈指一条路。");
    Say(蓬莱仙人, "路只有一条。当年黄帝用什么封的，如今还得用什么封：[轩辕剑]。");
    Say(蓬莱仙人, "可惜上一回魔劫，它断了。离护手三寸，齐齐的两截。");
    Say(zud, "那样的神兵，谁斩得断？");
    Say(蓬莱仙人, "一个魔族少年，胡子还没长齐。三件魔器在身，手里提着九黎剑。");
    Say(蓬莱仙人, "那一剑过后，斩剑的、持剑的，连同两把剑，都没了下落。");
    Say(zud, "断了的剑，还接得上吗？");
    Say(蓬莱仙人, "铁好接。只是剑里还缺一样东西，那东西眼下在小友身上。");
    Say(zud, "在我身上？晚辈从没见过轩辕剑，怎么会……");
    co_await Say(蓬莱仙人, "唉，这事说来话长了。");
}

Script TwentyYearsAgo()
{
    co_await Overlay("二十年前……", "仙人居-雨夜");
    Stand({}, {蓬莱仙人});
    ComeOn(弈无名, -380, 0.5f);
    Wear(弈无名, "抱婴");
    co_await Narrate("那夜海上大雨。一个背枪的汉子撞开柴门，浑身透湿，只有怀里的襁褓是干的。");
    Act(弈无名, "kneel");
    Say(弈无名, "求前辈救救我的孩子！");
    Say(蓬莱仙人, "魔神的血，凡人的骨肉。好比纸灯笼里点了一把山火，熬不过满月。除非……");
    Say(弈无名, "除非什么？上天入海，晚辈都去取来！");
    Say(蓬莱仙人, "不必去取。把你的[轩辕神力]渡给他，镇住魔血，他便是个寻常孩子，会跑，会老。");
    Say(蓬莱仙人, "只是你这条命，全靠那点神力吊着。救得了。药引子，是你。");
    Say(弈无名, "我早该死了，是应龙前辈拿轩辕神力续的命，要我守住魔渊。往后，就让这孩子替我守吧。");
    Say(弈无名, "……渡完了，我立时就死吗？");
    Say(蓬莱仙人, "三年。一天也多不了。");
    co_await Say(弈无名, "三年，够听他叫一声爹了。多谢前辈，动手吧。");
    Flash("灵光/金", {-300, -120}, 700, 3);
    co_await Narrate("金光亮了一夜。");
    ShowPicture("仙人居");
    Stand({弈无名}, {蓬莱仙人});
    Wear(弈无名, "抱婴");
    co_await Narrate("天明时雨住了，孩子哭出了第一声。");
}

Script WeighThePrice()
{
    Stand({zud, 顾梦瑶, 封玲露}, {蓬莱仙人});
    tea.Stand(800);
    Say(zud, "原来我这条命，是从他身上拿的。……那一声爹，也不知我叫了没有。");
    Say(顾梦瑶, "前辈，剑里缺的那样东西，就是长风身上的神力？");
    Say(蓬莱仙人, "是。神力不回到剑里，它便是一条好铁，启不动封印。");
    Say(顾梦瑶, "取出来以后呢？他会怎样？");
    Say(蓬莱仙人, "魔血再没有东西镇着。起初他会强得天下无敌，然后经脉寸断而死。");
    co_await Say(zud, "原来如此。一条命换一道封印，倒也……");
    StepTo(顾梦瑶, -300);
    StepTo(zud, -800);
    LookAt(顾梦瑶, zud);
    co_await Say(顾梦瑶, "不行。你住口。不行。");
    LookAt(顾梦瑶, 蓬莱仙人);
    Say(封玲露, "他爹拿命换来的，谁也别想拿走。前辈，换个法子。");
    Say(蓬莱仙人, "倒还有个笨法子。断剑回炉，另铸一把。神力留在人身上，用时再借给剑。");
    Say(蓬莱仙人, "隔了一层，威力只剩三成。重启封印，或许将将够用。");
    Say(蓬莱仙人, "不过这是拿草绳捆桶，撑得一时。往后还得设法加固。");
    Say(顾梦瑶, "三成就三成。往后的事，往后我来想。");
    co_await Say(封玲露, "就这么办。");
}

Script LearnWhereTheSwordIs()
{
    StepTo({zud, 顾梦瑶}, -380);
    Say(zud, "……好，听你们的。前辈，那两截断剑，如今在哪里？");
    Say(蓬莱仙人, "一截在江南，叫一位商人收着。另一截，小友已经背了一路了。");
    Say(zud, "落华寺的那个剑柄？难怪它自己往我手里飞。");
    Say(蓬莱仙人, "它认得你爹的神力。从临安往西南有座[抚州城]，[轩辕剑身]就在那一带。");
    Say(蓬莱仙人, "那是人家压箱底的东西，不会摆出来卖，小友得自己[开口索要]。凑齐了，拿来给老朽。");
    co_await Say(zud, "多谢前辈。晚辈还有一事。");
    StepTo(蓬莱仙人, 60, 0.9f);
    Narrate("弈长风把武林大会上失手杀人的事说了。仙人伸出两指，在他脉上搭了许久。");
    co_await Say(蓬莱仙人,
                 "神力乱了，魔血才钻了空子。它安分了二十年，按说不该自己乱……坐好，老朽替你理一理。");
    Act(zud, "kneel");
    Flash("灵光/金", {-380, -120}, 700, 3);
    co_await Narrate("一股暖流走遍周身，再无滞涩。仙人又传了驾驭神力的口诀，众人这才拜别。");
}

Script MeetTheImmortal()
{
    co_await AskHowToSealTheAbyss();
    co_await TwentyYearsAgo();
    co_await Later("众人听蓬莱仙人讲述完当年之事……");
    co_await WeighThePrice();
    co_await LearnWhereTheSwordIs();
    Complete(GameTaskIndex::海上寻仙);
    Set(VariableIndex::海上寻仙, 6);
    Set(VariableIndex::寻找轩辕剑, 1);
    // Only after that variable is set, since the task names the hilt, which has its true name from then on.
    Accept(GameTaskIndex::寻找轩辕剑);
    CitySceneManager::LeaveCity();
}

Script GoToTheGreatFormation()
{
    Stand(HeroAndCompanion(), {蓬莱仙人});
    co_await Overlay("数日后，仙人居中……", 0, 0.5f);
    Say(zud, "前辈急着唤我们来，可是封印又松了？");
    Say(蓬莱仙人, "封印好好的。只是门关上了，门外的水还在涨，魔劫并没有过去。");
    Say(蓬莱仙人, "老朽在北荒寻着一座荒废的古阵，是女娲娘娘留下的[九转乾坤大阵]。");
    Say(蓬莱仙人, "借神器之力叫它转起来，魔劫便从此了结。小友可还走得动？");
    Say(zud, "走得动。");
    co_await Say(蓬莱仙人, "甚好，时间紧迫，我们就立刻动身吧。");
    Set(VariableIndex::九转乾坤阵, 2);

    constexpr GridPos valley{66, 29};
    GameParty::CityIndex() = CityIndex::Null;
    GameParty::Pos() = valley;
    GameParty::Direction() = GameParty::Face() = Direction::Right;
    GameParty::GotoCurrentScence();
    co_await WorldStarts();
    Say(蓬莱仙人, "南边就是九转乾坤大阵，此阵有九处阵眼，需要依次通过九个阵眼的试炼才能将其激活。");
    Say(zud, "原来如此，晚辈明白了！");
    co_await Say(蓬莱仙人, "好，那这事就交给你们了。");
}

Script BargainWithTheFox()
{
    Stand({zud, 顾梦瑶, 封玲露}, {狐姥姥});
    Say(狐姥姥, "我们狐族与你们并无恩怨，几位擅闯我青丘宫何意？");
    Say(zud, "晚辈冒昧。听说贵宫有一味[驻颜丹]，能叫人青春不老，特来求一颗。");
    Say(狐姥姥, "哦？姥姥瞧瞧。身后一个俏的，一个俊的，难怪你肯跑这么远。");
    Say(狐姥姥, "可你只求一颗。给了这个，那个不拔剑吗？");
    Say(顾梦瑶, "……");
    Say(封玲露, "……");
    Say(zud, "前辈误会了，不是给她们的。是另有人要。");
    Say(狐姥姥, "外头还有一个！啧啧，看着老实，比我们狐狸还忙。");
    Say(zud, "……");
    Say(狐姥姥, "罢了，不逗你。丹有，不卖。替姥姥办成一件事，便送你一颗。");
    Say(zud, "前辈请讲。");
    Say(狐姥姥, "我那大孙女偷了我的[狐妖妖丹]，跑到人间去了。丹要带回来，人更要带回来。");
    Say(zud, "好。她长什么模样？");
    Say(狐姥姥, "她叫[苏晴儿]。有妖丹在身，耳朵尾巴都藏得住，站在你跟前你也认不出。");
    Say(狐姥姥, "眼睛靠不住，得靠鼻子。谁同她打过照面，我们狐族一闻便知。");
    if (OwnStoryOf(苏晴儿) != 0)
        Say(狐姥姥, "你身上就有她的味儿。见过还认不出，是不是？");
    Say(狐姥姥, "那丫头走前，总趴在墙头往东北边的[长乐村]望。你们就从那里找起。");
    co_await Say(狐姥姥, "七七，别在帘子后头听了。跟他们去，挨个儿闻。不许贪嘴，不许学你姐姐。");
    ComeOn(苏七七, 800, 0.5f);
    co_await Say(苏七七, "七七遵命！");
    Accept(GameTaskIndex::狐姥姥的委托);
    GameParty::RecruitCharacter(苏七七);
    Set(VariableIndex::狐姥姥的委托, 1);
}

Script BringBackTheCore()
{
    Stand({zud, 顾梦瑶, 封玲露}, {狐姥姥, 苏七七, 苏晴儿});
    Hold(zud, "妖丹");
    HandTo(狐姥姥, "妖丹");
    Narrate("众人回到了青丘宫，将狐妖妖丹交给了姥姥。");
    co_await Say(狐姥姥, "丹没少，人瘦了一圈。……回来就好，账明日再算。");
    ShowHandOver(狐姥姥, zud, ItemIndex::驻颜丹);
    Say(狐姥姥, "姥姥活了一千年，说话算数的人没见过几个，你算一个。[驻颜丹]，拿去。");
    co_await Say(zud, "多谢姥姥！");
    co_await Receive(MakeItem(ItemIndex::驻颜丹));
    Set(VariableIndex::狐姥姥的委托, 6);
    Complete(GameTaskIndex::狐姥姥的委托);
    co_await Say(苏七七, "姥姥说，野够了就得回家。……你们可要常来，花归姥姥，酒归七七！");
    GameParty::ExpelCharacter(苏七七);
}

} // namespace

Script CheckCityEventLinAn()
{
    if (Get(VariableIndex::海上寻仙) != 1)
        co_return;
    Stand({zud}, {顾梦瑶});
    Say(顾梦瑶, "想出海还得有船才行啊，这临安城里应该有人有船，看能不能借到吧。");
    co_await Say(zud, "码头上十条船，九条挂着江南商会的旗。先去问他们管事的。");
    Set(VariableIndex::海上寻仙, 2);
}

Script CheckCityEventJiangNanShangHui()
{
    if (Get(VariableIndex::海上寻仙) != 4)
        co_return;
    Stand({zud, 顾梦瑶, 封玲露}, {付轻歌});
    Wear(付轻歌, "算盘");
    co_await Overlay("凭借[商会信物]，见到了江南商会大小姐付轻歌。", 0, 0.5f);
    Say(付轻歌, "几位持信物来此见我，可是有何要事？");
    Narrate("众人通了姓名，说起要出海寻仙，想借商会的如意舟一用。付轻歌一面听，一面拨着算盘。");
    Say(付轻歌, "论租金，几位付不起；论交情，才一盏茶。好在我今日不缺银子，只有一个条件。");
    Say(zud, "什么条件？");
    Say(付轻歌, "仙人住在[临安城以东的海岛]上。再往南有座礁，睡着神兽[玄武]。替我向它讨一枚[玄武甲片]。");
    co_await Say(zud, "好。它若不肯给，我们便多讨几回。");
    ShowHandOver(付轻歌, zud, ItemIndex::如意舟);
    co_await Say(付轻歌, "既然如此，那这[如意舟]便借给你们吧。");
    co_await Receive(MakeItem(ItemIndex::如意舟));
    GameParty::LoseItem(ItemIndex::商会信物, 1);
    Accept(GameTaskIndex::取玄武甲片);
    Set(VariableIndex::海上寻仙, 5);
    Set(VariableIndex::取玄武甲片, 1);
}

Script CheckCityEventXianRenJu()
{
    if (Get(VariableIndex::海上寻仙) == 5)
        co_await MeetTheImmortal();
    else if (Get(VariableIndex::九转乾坤阵) == 1)
        co_await GoToTheGreatFormation();
}

Script CheckCityEventQinQiuGong()
{
    const int errand = Get(VariableIndex::狐姥姥的委托);
    if (Get(VariableIndex::寻找轩辕剑) == 2 && errand == 0)
        co_await BargainWithTheFox();
    else if (errand == 5)
        co_await BringBackTheCore();
}

Script CheckCityEventFuZhou()
{
    if (Get(VariableIndex::前往西蜀) != 1)
        co_return;
    Stand({zud}, {顾梦瑶});
    Say(zud, "薛万财似乎不在城中，他应该去了别的城镇，我们去找找吧。");
    co_await Say(顾梦瑶, "不用满江南找。我花两个铜板问了他的伙计：往西，去[岳阳城]接货了。");
    Set(VariableIndex::前往西蜀, 2);
}
