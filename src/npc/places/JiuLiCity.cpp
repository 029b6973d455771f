#include "config/Amount.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyTasks.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 九黎城, and the old man in the hut beyond the abyss.

using namespace Story;
using enum CharacterIndex;

Script TalkWithCaiKang()
{
    Say(蔡康, "九黎城真是块宝地！一把木梳运过来，能换一把银梳。运什么赚什么，想亏都难！");
    Say(蔡康, "嘘，可别往外说。发财这种事，就得闷着声。");
    co_await Say(zud, "……那你告诉我干嘛？");
    ShowHandOver(蔡康, zud, ItemIndex::银锭);
    co_await Say(蔡康, "哈哈，憋了一整年，实在憋不住了！来来，封口费拿着，你什么也没听见。");
    co_await Receive({.gold = 2000});
    FirstTalkFavor(蔡康);
}

// Puts the old man beside the board at which he plays against himself.
static void StandByTheBoard()
{
    Stand(HeroAndCompanion(), {茅屋老者});
    Extras{{"棋案"}}.Stand(860);
}

static Script AskForThePearl()
{
    const GameTaskPtr task = MakeTask(GameTaskIndex::获取定海珠);
    Say(zud, "老人家，魔渊口上有个大漩涡，船一近就打转。您住得近，可知道怎么过去？");
    Say(茅屋老者, "硬闯不得。我有颗[定海珠]，往水里一放，漩涡就平了。白棋说借，黑棋说不借。");
    Say(zud, "……那要怎样，黑棋才肯？");
    Say(茅屋老者, "它嘴馋。九黎城西北的[西蜀_蚩尤冢]，坟头上长着一种果子，堵得住它的嘴。");
    Say(茅屋老者, "我需要：" + GameItem::GetItemsString(task->taskItems));
    co_await Say(zud, "好，我们这就去采。");
    GameParty::AcceptTask(task);
    Set(VariableIndex::广野原主线, 2);
}

static Script BorrowThePearl(GameTaskPtr task)
{
    co_await Say(茅屋老者, "黑棋等得不耐烦了。果子呢？凑齐没有？");
    if (co_await Choose(ForItems("提交材料", task->taskItems), "暂不提交") != 0)
        co_return;
    ShowHandOver(zud, 茅屋老者, ItemIndex::魔萝果);
    co_await Say(茅屋老者, "好，够黑白两家吃一冬。");
    ShowHandOver(茅屋老者, zud, ItemIndex::定海珠);
    co_await Say(茅屋老者, "这颗[定海珠]借你。几时漩涡自己歇了，几时还。黑棋在瞪我，莫理它。");
    co_await Receive(MakeItem(ItemIndex::定海珠));
    Complete(GameTaskIndex::获取定海珠);
    Set(VariableIndex::广野原主线, 3);
}

// The party needs his pearl.
Script TalkWithMaoWuLaoZhe()
{
    StandByTheBoard();
    const GameTaskPtr task = GameParty::GetAcceptTask(GameTaskIndex::获取定海珠);
    return task ? BorrowThePearl(task) : AskForThePearl();
}

// A trade, not a present: it doesn't count towards the presents of the day.
ScriptOf<Consent> GiveMaoWuLaoZheTheManual()
{
    StandByTheBoard();
    ShowHandOver(zud, 茅屋老者, ItemIndex::天地大同式);
    co_await Say(茅屋老者, "这本[天地大同式]，我竟闻所未闻。这一手自填一眼……妙，妙啊，原来还能这样活！");
    ShowHandOver(茅屋老者, zud, ItemIndex::天地乾坤镯);
    co_await Say(茅屋老者, "下了三十年，黑白两家头一回都说好。我也不能小气，这只镯子，拿去！");
    co_await Receive(MakeItem(ItemIndex::天地乾坤镯));
    GameParty::LoseItem(ItemIndex::天地大同式, 1);
    Favor(茅屋老者, Amount{15, 25}.Draw());
    SetOwnStory(茅屋老者, 1);
    StoreTools::UnlockAchievement(AchievementID::天地乾坤镯);
    co_return Consent::Done;
}
