#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

// 碧原村, by a lake in which even feathers sink.

using namespace Story;
using enum CharacterIndex;

// The party looks for 宁婆婆, and hasn't met her yet.
Script TalkWithWangJing()
{
    co_await Say(王靖, "找宁婆婆？村口有她的脚印，背着空篓，像是往西去了[北荒_赤练蜘蛛洞]。");
    Set(VariableIndex::拜见宁婆婆, 1);
}

// She waits for her materials.
Script TalkWithNingPoPo()
{
    co_await Say(宁婆婆, "我需要的材料凑齐了吗？");
    if (!GameParty::IsItemEnough(GameParty::GetAcceptTask(GameTaskIndex::帮宁婆婆收集材料)->taskItems))
    {
        co_await Say(zud, "还没有……");
        co_return;
    }
    if (co_await Choose("提交材料", "暂不提交") != 0)
        co_return;
    ShowHandOver(zud, 宁婆婆, ItemIndex::血艳菇);
    co_await Say(宁婆婆, "一样不少。");
    Hold(宁婆婆, "荷叶");
    HandTo(zud, "荷叶", 2);
    Say(宁婆婆, "这片[荷叶]拿去，西边湖上的荷叶桥便接得上了。六十年前，是老身把它抽走的。");
    Say(宁婆婆, "湖西那只万年玄土龟，当年成天念叨[神农鼎]，偏不肯告诉老身。要找[神农鼎]，问它准没错。");
    co_await Say(zud, "原来如此，那多谢宁婆婆指点！");
    co_await Receive({.items = {MakeItem(ItemIndex::荷叶), MakeItem(ItemIndex::星石)}});
    Complete(GameTaskIndex::帮宁婆婆收集材料);
    Set(VariableIndex::拜见宁婆婆, 3);
    co_await Say(宁婆婆, "……慢着。鼎若真找着了，先拿来给老身看一眼。就一眼。");
}
