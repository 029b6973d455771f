#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

// 平安村: a boy who wants a sword, and a farmer who wants his field back.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script TeachTheBoy()
{
    Say(李小虎, "我想成为很厉害的大侠，你能不能教我武功？");
    co_await Say(zud, "可以啊，我可以教你一套简单的剑法。");
    Act(zud, "attack");
    co_await Narrate("展示了几招简单的剑法……");
    Act(zud, "sheathe");
    Say(李小虎, "哇，好厉害！可是我没有一把能用的剑……");
    Say(zud, "额……我去帮你找一把合适的剑来。");
    Say(李小虎, "真的吗！那太好了！");
    co_await Say(zud, "找一把剑很简单，但是适合小虎的……要是有一把[木剑]那应该正合适。");
    Accept(GameTaskIndex::李小虎的木剑);
    Set(VariableIndex::李小虎的木剑, 1);
}

Script BringTheWoodenSword()
{
    const GameTaskPtr task = GameParty::GetAcceptTask(GameTaskIndex::李小虎的木剑);
    if (!task || !GameParty::IsItemEnough(task->taskItems))
    {
        Say(李小虎, "找到适合我的剑了吗？");
        co_await Say(zud, "还没有……");
        co_return;
    }
    Wear(zud, "木剑");
    co_await Say(李小虎, "这把剑是给我的吗？太好了！");
    Wear(zud, "");
    Wear(李小虎, "木剑");
    co_await Say(李小虎, "有了这把剑，我一定好好练习！这样我就能早日成为大侠了！");
    ShowHandOver(李小虎, zud, ItemIndex::历练戒指);
    co_await Say(李小虎, "大哥哥，你帮了我这么大忙，我有礼物送给你！");
    co_await Receive({.prestige = 120, .items = {MakeItem(ItemIndex::历练戒指)}});
    Complete(GameTaskIndex::李小虎的木剑);
    Set(VariableIndex::李小虎的木剑, 2);
    StoreTools::UnlockAchievement(AchievementID::李小虎的木剑);
}

Script ComplainOfTheBoars()
{
    Say(何林, "唉，最近村子南边的田地附近有几只巨大的野猪，我种的粮食全被糟蹋了！");
    co_await Say(何林, "那野猪凶猛无比，一般人根本不敢靠近，现在一直赖在那不走，真是令人头疼！"
                       "弈少侠身手了得，能不能帮我赶走那些野猪？");
    if (co_await Choose("答应帮忙", "拒绝帮忙") != 0)
    {
        co_await Say(何林, "好吧，那我只能自己想办法了。");
        co_return;
    }
    co_await Say(何林, "太好了，那多谢弈少侠，我就在这等你的好消息了！");
    Set(VariableIndex::糟蹋庄稼的野猪, 1);
    Accept(GameTaskIndex::糟蹋庄家的野猪);
}

Script ThankForTheField()
{
    co_await Say(zud, "地里的野猪已经被我赶走，这下你可以放心了！");
    ShowHandOver(何林, zud, ItemIndex::魂石碎片);
    co_await Say(何林, "弈少侠真是帮了我大忙，我这里有些不值钱的玩意，你一定要收下！");
    co_await Receive(
        {.prestige = 200, .items = {MakeItem(ItemIndex::魂石碎片, 20), MakeItem(ItemIndex::星石)}});
    Set(VariableIndex::糟蹋庄稼的野猪, 3);
    Complete(GameTaskIndex::糟蹋庄家的野猪);
}

} // namespace

Script TalkWithLiXiaoHu()
{
    return Get(VariableIndex::李小虎的木剑) == 0 ? TeachTheBoy() : BringTheWoodenSword();
}

// The sword given as a present counts as brought for his task.
ScriptOf<Consent> GiveLiXiaoHuHisSword()
{
    Stand(HeroAndCompanion(), {李小虎});
    co_await BringTheWoodenSword();
    co_return Consent::Done;
}

Script TalkWithHeLin()
{
    return Get(VariableIndex::糟蹋庄稼的野猪) == 0 ? ComplainOfTheBoars() : ThankForTheField();
}
