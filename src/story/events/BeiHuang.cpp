#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SpecialEventIndex.h"
#include "config/names/VariableIndex.h"
#include "foundation/effects/PuppetStage.h"
#include "state/PartyBag.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"

#include <algorithm>

// 北荒: the circle of crystals about the 女娲石, the tortoise beyond the lake, and the great formation.

using namespace Story;
using enum CharacterIndex;

namespace
{

struct Crystal
{
    SpecialEventIndex event;
    VariableIndex variable;
    ItemIndex key;
    const char *gem, *lamp, *light;
    const char* hint; // where the key is to be had

    bool IsAwake() const { return Get(variable) >= 2; }
};

constexpr Crystal crystals[] = {
    {SpecialEventIndex::紫色晶石, VariableIndex::紫色晶石, ItemIndex::紫色晶石, "紫晶", "紫晶簇", "晶光/紫",
     "紫的这一角有爪印，一路往西，进了[北荒_遗迹]。[紫色晶石]是叫畜生叼走的。"},
    {SpecialEventIndex::绿色晶石, VariableIndex::绿色晶石, ItemIndex::绿色晶石, "绿晶", "绿晶簇", "晶光/绿",
     "绿的是新撬的，地上还掉着颗骰子。要找[绿色晶石]，去南边[永宁城]问问谁最好赌。"},
    {SpecialEventIndex::蓝色晶石, VariableIndex::蓝色晶石, ItemIndex::蓝色晶石, "蓝晶", "蓝晶簇", "晶光/蓝",
     "蓝的留了借据：[幽州城]蒲家，借[蓝色晶石]救小女一命，病好便还。往东去，同蒲小姐攀攀交情。"},
    {SpecialEventIndex::红色晶石, VariableIndex::红色晶石, ItemIndex::红色晶石, "红晶", "红晶簇", "晶光/红",
     "红的倒省事：[东边路的尽头]撂着一口箱子，箱缝里透着红光。[红色晶石]多半就在里头。"}};

// The party stands before one corner of the circle, and the stone rises in the middle.
constexpr float corner = 1040, others[] = {-1500, -900, 1700}, middle = 300;

bool Holds(ItemIndex item)
{
    return GameParty::IsItemEnough(MakeItem(item));
}

Script StudyTheCircle()
{
    Say(zud, "四块晶石，各守一角，是座法阵。我身上的神力在跟着它跳，要找的神器怕是就在这里。");
    co_await Say(顾梦瑶, "灯座都在，灯芯没了。紫、绿、蓝、红，得在北荒寻四块同色的晶石来，重新点上。");
    for (const Crystal& crystal : crystals)
        if (!Holds(crystal.key))
            co_await Say(顾梦瑶, crystal.hint);
    Set(VariableIndex::女娲石, 1);
}

// Darkens the sky, so that the crystals shine by day, too. The glow in the middle covers the crystal that
// Roadside shows there.
void LightTheCircle(const Crystal& last)
{
    Flash("天暗", {680, 280}, 1700, onAndOn);
    Flash("灵光/金", {middle, -170}, 1100, onAndOn);
    for (auto other = std::begin(others); const Crystal& crystal : crystals)
    {
        const bool isNear = crystal.event == last.event;
        const stage::Vec2 foot =
            isNear ? stage::Vec2{corner, PuppetStage::floor} : stage::Vec2{*other++, -240};
        const float size = isNear ? 1 : 0.75f;
        Enter(crystal.lamp, foot, size * PuppetStage::manHeight);
        Flash(crystal.light, foot + stage::Vec2{0, 80}, size * 1400, onAndOn);
    }
}

// The stone shines only when it has risen.
Script RaiseTheStone()
{
    constexpr float rising = 1.4f;
    Enter("女娲石", {middle, -900}, 1.4f * PuppetStage::manHeight);
    Go("女娲石", {middle, -120}, rising);
    co_await Wait(rising);
    Flash("五彩", {middle, 40}, 900, onAndOn);
}

Script Awaken(Crystal crystal, SpecialEvent& event)
{
    const bool isFirst = Get(VariableIndex::女娲石) == 1;
    Stand({zud});
    Hold(zud, crystal.gem);
    co_await Say(zud, "用" + MakeItem(crystal.key)->ColorName() +
                          (isFirst ? "应该能激活此处的灵力，试试吧。" : "激活了此处的灵力。"));
    if (isFirst)
        Set(VariableIndex::女娲石, 2);
    Set(crystal.variable, 2);
    GameParty::LoseItem(crystal.key, 1);
    Vanish(crystal.gem);
    event.ReloadEvent();
    co_await Say(zud, GameConfig::GetConspicuousText(NameOf(crystal.event)) + "已激活！");
    if (!std::ranges::all_of(crystals, &Crystal::IsAwake))
        co_return;
    LightTheCircle(crystal);
    co_await Narrate("四道光直上云头，照得山脚一片雪亮。隔了许久，东边[幽州城]那头，远远传来锣声。");
    IgnorableReply told = Say(zud, "四角都亮了。阵心升起一块石头，照得地上的人影都是五彩的……是[女娲石]。");
    co_await RaiseTheStone();
    co_await told;
    Set(VariableIndex::女娲石, 3);
    SpecialEvent::Refresh(SpecialEventIndex::女娲石);
}

void StandBeforeTheTortoise()
{
    constexpr float huge = 1250;
    ShowPicture(ByTheHour("弱水湖"));
    Stand({zud, 顾梦瑶, 紫夜});
    Enter(万年玄土龟, 850, huge);
}

Script FightTheTortoise()
{
    const bool won = co_await TryToWin(GameEventType::万年玄土龟, 1);
    StandBeforeTheTortoise();
    if (!won)
    {
        Act(zud, "kneel");
        Say(万年玄土龟, "连我这把老骨头都搬不动。告诉了你们，是叫你们去送死。");
        Say(万年玄土龟, "没有七十年的道行，掀不翻我。刀砍在壳上是挠痒，火慢慢烤，才叫我睡不着。");
        co_await Say(zud, "……");
        co_return;
    }
    Say(万年玄土龟, "够了，淹不死你们。[神农鼎]在[东海_龙宫]，从北荒东岸出海，一直往东。");
    Say(万年玄土龟, "那里的虾兵成群使水，比你们还吵。抗水的衣甲，带上几件。");
    co_await Say(万年玄土龟, "见了宁丫头，告诉她：湖水年年开春苦一回，我都咽了。桥通了，叫她自己来骂我。");
    Act(zud, "bow");
    co_await Say(zud, "多谢前辈，话一定带到。原来沉在海底，难怪几千年没人见过。");
    Set(VariableIndex::神农鼎, 2);
    Accept(GameTaskIndex::东海龙宫取神农鼎);
}

} // namespace

Script HandleEvent_JingShi(SpecialEvent& event)
{
    const Crystal crystal = *std::ranges::find(crystals, event.index, &Crystal::event);
    if (Get(VariableIndex::魔劫降临主线) < 3)
        co_await Say(zud, "荒山野岭，谁把几块晶石摆得这样齐整？不知是做什么用的。");
    else if (Get(VariableIndex::女娲石) == 0)
        co_await StudyTheCircle();
    else if (crystal.IsAwake())
        co_await Say(zud, "此处晶石灵力已激活……");
    else if (Holds(crystal.key))
        co_await Awaken(crystal, event);
    else
    {
        Say(zud, "此处晶石灵力尚未激活，得想办法才行……");
        co_await Say(顾梦瑶, crystal.hint);
    }
}

Script HandleEvent_NvWaShi(SpecialEvent& stone)
{
    co_await Receive(MakeItem(ItemIndex::女娲石));
    Set(VariableIndex::女娲石, 4);
    stone.ReloadEvent();
    Stand({zud});
    Hold(zud, "女娲石");
    if (Get(VariableIndex::神农鼎) < 3)
    {
        co_await Say(zud, "[女娲石]已经到手，接下来只要再找到[神农鼎]就好了。");
        co_return;
    }
    Set(VariableIndex::魔劫降临主线, 4);
    SpecialEvent::Refresh(SpecialEventIndex::魔渊入口古魔);
    co_await Say(zud, "[女娲石]和[神农鼎]已经凑齐，可以前往魔渊加固封印了。");
}

Script HandleEvent_HeYeQiao(SpecialEvent& gap)
{
    if (Get(VariableIndex::荷叶桥) != 0)
        co_return;
    if (!Holds(ItemIndex::荷叶))
    {
        co_await Say(zud, "此处暂时无法通行，要是再有几片荷叶连起来就好了……");
        co_return;
    }
    Stand({zud});
    Hold(zud, "荷叶");
    co_await Say(zud, "将[荷叶]丢入水中，应该就能通行了。");
    Set(VariableIndex::荷叶桥, 1);
    GameParty::LoseItem(ItemIndex::荷叶, 1);
    gap.ReloadEvent();
}

Script HandleEvent_QianNianXuanTuGui(SpecialEvent&)
{
    const int progress = Get(VariableIndex::神农鼎);
    StandBeforeTheTortoise();
    if (progress >= 2)
    {
        co_await Say(万年玄土龟, "[神农鼎]就在东海龙宫之中，能不能拿到就看你们自己的本事了。");
        if (progress >= 3)
        {
            Say(zud, "前辈，鼎已经取来了。");
            co_await Say(万年玄土龟, "取来了？难怪海底这样清静。老了，一句话总要说上几十年。");
        }
        HidePicture();
        co_return;
    }
    if (progress == 1)
        co_await Say(万年玄土龟, "怎么又是你们？我才把上回那一仗想明白。也罢，再来。");
    else
    {
        Say(万年玄土龟, "桥通了？六十年了，我当是那丫头回来了。你们是谁，来做什么？");
        Say(zud, "晚辈{zud}，想寻[神农鼎]，去堵魔渊的口子。听说天下的事，没有前辈不知道的。");
        co_await Say(
            万年玄土龟,
            "又是[神农鼎]。上一个来问的，我没肯说，她到今天不肯见我。要问[神农鼎]，先叫我掂掂斤两。");
        Set(VariableIndex::神农鼎, 1);
    }
    co_await FightTheTortoise();
    HidePicture();
}

Script HandleEvent_ZhenYan(SpecialEvent&)
{
    co_await Say(Leader(), "该阵眼目前似乎无法激活！");
}

Script HandleEvent_ChuanSongMen(SpecialEvent& gate)
{
    if (gate.index == SpecialEventIndex::传送门1)
        PutOn({66, 29}, Direction::Left);
    else
        PutOn({83, 30}, Direction::Right);
    co_return;
}
