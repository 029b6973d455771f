#include "config/ItemCount.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "story/Deeds.h"

// 抚远镇: a hunter after the wolf king, a squire who examines strangers in go, and two who give things away.

using namespace Story;
using enum CharacterIndex;

namespace
{

// What 贾衡 has given so far.
constexpr int gaveSalve = 1, gaveAntidote = 2;

constexpr int questionCount = 3;

// How many were answered rightly.
ScriptOf<int> AskAboutGo()
{
    int score = 0;
    co_await SayAndStay(王员外, "围棋中是黑子先下，还是白子先下？");
    score += co_await Choose("黑子", "白子") == 0;
    co_await SayAndStay(王员外, "围棋的棋盘有多少个点可以落子？");
    score += co_await Choose("359个", "360个", "361个") == 2;
    co_await SayAndStay(王员外, "围棋中两个连在一起的棋子最多有几口气？");
    score += co_await Choose("四口气", "五口气", "六口气") == 2;
    co_return score;
}

// No answer is wrong here: it picks the prize of a full score.
ScriptOf<GameItemPtr> AskWhoPlaysBest()
{
    const ItemCount prizes[] = {{ItemIndex::神力符_1, 2}, {ItemIndex::棋经, 2}, {ItemIndex::臭棋篓项链, 1}};
    co_await SayAndStay(王员外, "你认为以下哪个角色下棋最厉害？");
    const int master = co_await Choose("烂柯仙", "墨先生", "云姑娘");
    co_return MakeItem(prizes[master].index, prizes[master].count);
}

} // namespace

Script TalkWithHuZhong()
{
    Say(胡忠, "听说最近抚远镇西边的[关外_狼穴]附近有雪狼王出没，我们几个猎户决定前去狩猎雪狼王。");
    co_await Say(胡忠, "弈少侠身手这么好，有没有兴趣和我们一起去？");
    if (co_await Choose("一起前去", "暂时拒绝") != 0)
        co_return;
    Accept(GameTaskIndex::狩猎雪狼王);
    Set(VariableIndex::狩猎雪狼王, 1);
}

Script TalkWithWangYuanWai()
{
    co_await SayAndStay(王员外, "你会下棋吗？我问你几个问题，答对就有奖励！有没有兴趣试试？");
    if (co_await Choose("开始答题", "还没准备好") != 0)
    {
        co_await Say(王员外, "好吧，等你准备好了随时来找我。");
        co_return;
    }
    const int score = co_await AskAboutGo();
    const GameItemPtr prize = co_await AskWhoPlaysBest();
    GameRewards rewards{.gold = 30 * (score + 1)};
    if (score == questionCount)
    {
        rewards.items = {prize};
        co_await Say(王员外, "恭喜你，全部回答正确！这些是给你的奖励。");
    }
    else
        co_await Say(王员外,
                     "你回答错了" + std::to_string(questionCount - score) + "个问题，这些是给你的奖励。");
    co_await Receive(rewards);
    SetOwnStory(王员外, 1);
}

Script TalkWithJiaHeng()
{
    if (RelationshipWith(贾衡) == 0)
    {
        ShowHandOver(贾衡, zud, ItemIndex::金疮药);
        co_await Say(贾衡, "这位少侠一看就是习武之人，我这里有些治疗皮外伤的[金疮药]，你拿着也许用得上。");
        co_await Receive(MakeItem(ItemIndex::金疮药));
        SetOwnStory(贾衡, gaveSalve);
        co_return;
    }
    ShowHandOver(贾衡, zud, ItemIndex::甘露祛毒丸);
    co_await Say(贾衡, "弈少侠，我最近研制了一种清热祛毒的丹药，送你一些，你试试，绝对好用！");
    co_await Receive(MakeItem(ItemIndex::甘露祛毒丸, 3));
    SetOwnStory(贾衡, gaveAntidote);
}

// He thinks better of those who leave him his wood.
Script TalkWithFanLiang()
{
    Say(范良, "这位少侠，有什么事？是想要些柴火吗？");
    co_await Say(范良, "今天砍了不少，你需要可以取一些走。");
    if (co_await Choose("取些柴火", "不取柴火") != 0)
    {
        FirstTalkFavor(范良, {8, 15});
        co_return;
    }
    SetOwnStory(范良, 1);
    co_await Receive(MakeItem(ItemIndex::青木, 5));
}
