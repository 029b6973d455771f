#include "world/stories/ZiYe.h"

#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "world/events/CityEntry.h"
#include "world/events/MapVerbs.h"

using namespace Story;
using enum CharacterIndex;

namespace
{

// The way to her: along this row, then north to the tile before her.
constexpr int openRow = -104;
constexpr GridPos besideHer{237, -97};

constexpr stage::Vec2 onTheBed{-1000, 150}, byTheBed{-330, -350}, midRoom{130, -350}, byTheShelf{520, -350},
    byTheDoor{1050, -350};
constexpr float inTheRoom = 720;

Script GoToHer()
{
    Stand({zud, 顾梦瑶});
    if (co_await Say(zud, "等等。那边……像有人在叫我，又没有声音。心口跳得厉害，我得过去看看。"))
        PutOn(besideHer, Direction::Up);
    else
    {
        co_await Walk(Direction::Up, openRow - GameParty::Pos().y);
        co_await Walk(Direction::Right, besideHer.x - GameParty::Pos().x);
        co_await Walk(Direction::Up, besideHer.y - GameParty::Pos().y);
    }
    Stand({zud, 顾梦瑶}, {紫夜});
    Wear(紫夜, "溅血");
    Act(紫夜, "lie");
    Enter("血迹", {420, PuppetStage::floor - 1});
    Say(zud, "是位姑娘。我分明没见过她，怎么倒像认识了许多年？");
    co_await Say(顾梦瑶, "头上怎么长着角？……别声张，她伤得很重。拿斗篷盖上，先送进城去！");
}

Script WakeUp()
{
    const Speaker stranger(紫夜, "受伤的姑娘");
    Enter(紫夜, onTheBed, inTheRoom);
    Wear(紫夜, "裹伤");
    Act(紫夜, "lie");
    Enter(zud, byTheShelf, inTheRoom);
    Enter(顾梦瑶, byTheDoor, inTheRoom);
    co_await Say(stranger, "唔……这是哪儿？窗外的天，怎么是蓝的？");
    Act(紫夜, "kneel");
    Say(stranger, "你，站近些。怪了，你身上这股气息，我闭着眼都认得。");
    Say(zud, "在下灵汐派{zud}。姑娘倒在江边，我们在金陵城借了间屋子。");
    Say(stranger, "金陵？人间？我正同古魔厮杀，脚下裂开一道缝……竟把我扔到人间来了。");
    Say(stranger, "也好，本来就想来。我问你，可听说过一个叫[秋夜]的女子？");
    co_await Say(zud, "……姑娘从哪里听来这个名字？那是我娘。");
    Go(紫夜, midRoom, 0.45f, 160);
    co_await Say(stranger, "你说什么？！");
    Act(zud, "bow");
    Say(stranger, "低头。耳朵后头这个旋儿，她也有，小时候我总揪着玩。……她都有儿子了。");
    Say(紫夜, "我叫{紫夜}，秋夜是我亲姐姐。还姑娘姑娘的，叫紫姨！");
    Say(zud, "紫……姨？可你看着比我还小两岁。");
    Say(紫夜, "这话我爱听。你娘呢？快带我去。二十多年连个信也不捎，看我怎么骂她。");
    co_await Say(zud, "她不在了。生下我没多久，就不在了。");
    Go(紫夜, byTheBed, 1.6f);
    Say(紫夜, "……");
    Say(紫夜, "她那样的本事，人间有谁伤得了她？是怎么没的？");
    Say(zud, "当年的事，没有一个人说得清。我连她的模样都不知道。");
    Say(zud, "紫姨，我娘好好的在魔界，为什么要到人间来？");
    co_await SayAndStay(紫夜, "这话可就长了。你是要我从头讲，还是只听个大概？");
}

Script TellOfTheClan()
{
    Say(紫夜, "那就听好。魔界原先是我们九黎族说了算，族里有两位魔神，一把九黎剑，谁也不敢来惹。");
    Say(紫夜, "后来古魔来了。那些东西不要地，不要降书，走到哪里，哪里就什么也不剩。");
    Say(紫夜, "各族约好了一齐迎敌。打到最要紧的那一天，守在侧翼的羽魔张开翅膀，飞走了。");
    Say(紫夜, "那一仗，九黎的人十停里去了七停。两位魔神也翻了脸，一个要死守故土，一个要另寻活路。");
    Say(紫夜, "要走的那位叫[蚩尤]。他带着部众来了人间，把九黎剑也带走了，从此再没回去。");
    Say(紫夜, "没了剑，留下的人挡不住古魔，只好低头去求人结盟。求的是谁？就是羽魔。");
    Say(紫夜, "羽魔答应得很痛快，只要一样谢礼：每一代，送一个有魔神血脉的女子过去做新娘。");
    Say(紫夜, "魔神的血，只有做母亲的传得下去，一代也出不了几个。他们是要拿我们的骨血，养他们自己的魔神。");
    Say(紫夜, "这一代有两个，姐姐和我。姐姐说，只要剑回来，九黎的女儿就谁也不用嫁了。");
    co_await Say(紫夜, "二十多年前，她一个人来人间找剑。走的那天还跟我说，去去就回。");
    Favor(紫夜, 30);
}

Script ComeAlong()
{
    Say(zud, "这么说，{呼延昭}那天讲的，竟未必是假话。我娘当真是从魔界来的。");
    Say(紫夜, "呼延昭是谁？");
    Say(zud, "人间的魔君，兴许还是蚩尤的后人。九黎剑如今就在他手上。");
    Say(zud, "我一直只想着夺剑。现在看来，得先找他把话问清楚。");
    Say(紫夜, "剑有下落，还白捡一个外甥。这一跤摔得不亏。");
    Say(紫夜, "对了，姐姐的[破界珠]，是在你身上吧？");
    Say(zud, "[破界珠]？那是什么？我娘什么也没给我留下。");
    Say(紫夜, "[破界珠]能穿行六界，她就是靠它来的。只是每用一回，都要搭进去半条命的修为。");
    co_await Say(紫夜, "没有它，我拿到剑也回不了家。剑要找，珠子也要找，我这就……嘶！");
    Act(紫夜, "kneel");
    Go(zud, midRoom, 0.3f);
    Say(zud, "你别动，伤口又裂开了。");
    Say(紫夜, "看来一时半会儿是逞不了强了。也罢，我先跟着你。外甥养姨，天经地义。");
    Say(zud, "呃……那……好吧。");
    co_await Say(顾梦瑶, "姨是认下了，船还没着落呢。出城往东南走，[临安城]就靠着海。");
}

} // namespace

Script FindZiYe()
{
    Set(VariableIndex::遇见紫夜, 2);
    co_await GoToHer();
    CityEntry::LoadCityScene(CityIndex::金陵城);
    co_await CityStarts();

    co_await Overlay("将受伤晕倒的姑娘带回城中，几个时辰后……", "民居/金陵城", 0, 0.5f);
    co_await WakeUp();
    if (co_await Choose("详细讲讲", "粗略讲讲") == 0)
        co_await TellOfTheClan();
    else
        co_await Say(紫夜,
                     "跟你娘一样没耐性。一句话：九黎剑流落人间，我族没了它就得向羽魔低头，她是来找剑的。");
    co_await ComeAlong();
    co_await Later("紫夜又睡了一觉。\n醒来时，满河的灯都亮了。");
    GameParty::RecruitCharacter(紫夜);
    Set(VariableIndex::遇见紫夜, 3);
}
