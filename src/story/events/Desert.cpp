#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"

// 漠北: a flower among scorpions, and the ruin of 烈阳古城.

using namespace Story;
using enum CharacterIndex;

namespace
{

constexpr const char* ancientCity = "烈阳古城";
const Extras king{{"赤炎蝎王"}, 1.3f};
// One of those who cover 炎舞's retreat.
const Extras rearguard{{"魔族枪"}};

Script CatchHerAtTheDoor()
{
    ShowPicture(ByTheHour(ancientCity));
    Stand({zud, 顾梦瑶, 洛羽});
    ComeOn(炎舞, 380, 1.2f);
    Wear(炎舞, "带伤");
    ComeOn(魔族部众, 900, 1.4f);
    Flash("爆焰", {1640, -150}, 800, 3);
    Say(炎舞, "咳、咳……钥匙是真的，门也开了，可没人告诉奴家，门后头养着这么个东西。");
    Say(洛羽, "是守城的[赤炎蝎王]。奶奶没哄我。那女人没得手，魔器还在下面。");
    Say(炎舞, "又是你们。早不来晚不来，偏挑人家妆花了的时候。");
    Say(zud, "她的人折了大半，那蝎子也在底下喘。");
    Say(顾梦瑶, "蝎子跑不了，她可会冒烟。先拿下她，问出九黎剑在哪儿！");
    co_await Say(炎舞, "好会捡便宜的丫头。不巧，姐姐这回连烟也放不出来了。");
    StepTo(魔族部众, 200);
    Act(魔族部众, "draw");
    rearguard.ComeOn(620, 0.7f);
    StepTo(炎舞, 1050);
    co_await Say(魔族部众, "炎舞大人，已经撑不住了，只能撤退！你先走，我们帮你挡住他们！");
}

Script CutOffHerRetreat(SpecialEvent& ruin)
{
    co_await CatchHerAtTheDoor();
    co_await Win(GameEventType::烈阳古城魔族, 1);
    ruin.Leave();
    co_await Receive({.prestige = 80, .items = {MakeItem(ItemIndex::星石)}});
    Set(VariableIndex::烈阳古城, 1);
    ruin.ReloadEvent();
    ShowPicture(ByTheHour(ancientCity));
    Stand({zud, 顾梦瑶, 洛羽}, {魔族部众});
    Act(魔族部众, "lie");
    rearguard.Stand(1000);
    rearguard.Act("lie");
    Say(zud, "可恶，又让那妖女跑了！");
    co_await Say(顾梦瑶, "明知是死，竟没有一个肯让开。魔族的人，怎么也这样死心眼。");
    king.ComeOn(1500, 1.2f);
    Say(洛羽, "魔蝎爬上来了。它壳上有伤，等它养好，就再没有人拿得到魔器。");
    Say(顾梦瑶, "它养伤还得些日子，咱们也是。先去历练几回，备足药，再来惹它。");
    co_await Say(顾梦瑶, "兵刃也该送去[锻造坊]回回炉。真动起手来，先隔着壕沟打，等它们绕过来，再守住墙口。");
    HidePicture();
}

Script SlayTheScorpionKing(SpecialEvent& ruin)
{
    if (!co_await TryToWin(GameEventType::赤炎蝎王, 1))
    {
        co_await Say(zud, "这赤炎魔蝎太厉害，我们还是先撤退，准备充分些再来！");
        co_return;
    }
    Set(VariableIndex::烈阳古城, 2);
    ruin.Leave();
    ShowPicture(ByTheHour(ancientCity));
    Stand({zud, 顾梦瑶, 洛羽});
    king.Lie(900);
    Say(zud, "终于解决了，这赤炎魔蝎如果不是受伤，我们恐怕凶多吉少了。");
    co_await Say(洛羽, "快取出魔器，我们尽快离开这。");
    co_await Receive({.items = {MakeItem(ItemIndex::星石, 2), MakeItem(ItemIndex::神鬼令)}});
    Hold(zud, "神鬼令");
    co_await Say(zud, "魔器已经到手了，我们回去把它交给洛婆婆吧。");
    HidePicture();
    Complete(GameTaskIndex::前往烈阳古城);
    Accept(GameTaskIndex::将魔器交给洛婆婆);
}

} // namespace

Script HandleEvent_BeiMoTianXing(SpecialEvent& flower)
{
    const bool isNew = Get(VariableIndex::北漠天星) == 0;
    if (isNew)
    {
        Stand(HeroAndCompanion());
        co_await SayAndStay(zud, "这朵花周围灵气充沛，似乎不是普通的花。");
    }
    if (co_await Choose("将花摘走", "取消") != 0)
        co_return;
    if (isNew)
    {
        Extras{{"毒蝎"}}.ComeOn(-950);
        Extras{{"蝎子"}}.ComeOn(1650);
        Say(Companion(), "小心，附近的毒蝎都围上来了！");
        co_await Say(zud, "看来只能把这些毒蝎先清理掉才行……");
        Set(VariableIndex::北漠天星, 1);
    }
    if (!co_await TryToWin(GameEventType::毒蝎王, 0))
    {
        co_await Say(zud, "这附近的毒蝎都被这花吸引，想摘下它并不容易……");
        co_return;
    }
    co_await Receive(MakeItem(ItemIndex::北漠天星));
    Set(VariableIndex::北漠天星, 2);
    flower.Leave();
}

Script HandleEvent_GuChengYiJi(SpecialEvent& ruin)
{
    if (!HasTask(GameTaskIndex::前往烈阳古城))
        co_await Say(zud, "此处像是个废弃的古城，看起来并没有什么异常之处……");
    else if (Get(VariableIndex::烈阳古城) == 1)
        co_await SlayTheScorpionKing(ruin);
    else
        co_await CutOffHerRetreat(ruin);
}
