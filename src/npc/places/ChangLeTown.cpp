#include "config/Amount.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "story/Deeds.h"

// 长乐村, where a scholar is to marry a fox.

using namespace Story;
using enum CharacterIndex;

Script QuestionJiYuChen()
{
    Stand(HeroAndCompanionWith(苏七七, 1), {纪玉辰});
    Say(苏七七, "就是他！袖子上、领口上，全是晴儿姐姐的味道。姥姥说了，闻着了就得问个明白。");
    Say(zud, "方才听村里人说，这位公子新定下的娘子，好像就叫晴儿。");
    Say(zud, "纪公子，晴儿姑娘可在家？她娘家来人了，想见她一面。");
    co_await Say(纪玉辰, "娘、娘家？你们是什么人……莫非你们也、也是妖怪？");
    StepTo(苏七七, -60, 0.4f, 160);
    StepTo(纪玉辰, 700);
    co_await Say(苏七七, "是妖怪又怎样？快说姐姐在哪儿！不说，七七就把你吃了，从脚吃起！");
    Act(纪玉辰, "kneel");
    Say(纪玉辰, "大仙饶命！不干小生的事，是[野狼帮]！堂口就在村子西北边，是他们把她抓走的！");
    Say(纪玉辰, "[赵天龙]和几个长老缩在木栅后头，栅外全是弓手！小生都说了，别、别从脚吃起！");
    co_await Say(zud, "又是野狼帮。七七，先别吃他。往西北走，去[江南_帮派据点]要人，先放倒弓手。");
    Set(VariableIndex::狐姥姥的委托, 2);
}

// 苏晴儿 has been rescued, and comes to see him once more.
Script TalkWithJiYuChen()
{
    Stand(HeroAndCompanionWith(苏晴儿, 0), {纪玉辰});
    Say(纪玉辰, "晴儿，你、你莫怪我。我只想同一个寻常女子过一辈子，你再好，终究是妖。");
    Say(苏晴儿, "我明白了。冬衣在箱底，米还够吃到月末。从今往后，只当你我不曾见过。");
    Say(纪玉辰, "好，如此甚好！");
    co_await Say(苏晴儿, "多谢少侠陪我走这一趟。不亲耳听见，我总不肯死心。我们回[青丘宫]吧。");
    co_await Receive({.items = {MakeItem(ItemIndex::星石, 3), MakeItem(ItemIndex::金髓丹)}});
    Set(VariableIndex::苏晴儿见纪玉辰, 1);
}

// The second piece of gossip wins her favour once more.
Script TalkWithZhangDaShen()
{
    co_await Say(张大婶, "听说没？纪先生那没过门的媳妇是狐狸变的！我早说什么来着，天上掉下来的，哪有好饼。");
    if (OwnStoryOf(张大婶) >= 2)
        co_return;
    SetOwnStory(张大婶, 2);
    Favor(张大婶, Amount{8, 12}.Draw());
}
