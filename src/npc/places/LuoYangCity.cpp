#include "Random.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemPool.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemPools.h"
#include "foundation/CommonTools.h"
#include "foundation/ExpandMethod.h"
#include "npc/CharacterBehavior.h"
#include "npc/SmallTalk.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"

// 洛阳城: a constable with too many missing, a merchant who doesn't care for money, and a gambler whom
// no gambling house lets in.

using namespace Story;
using enum CharacterIndex;

namespace
{

// How far the party has come with 崔岳, and with 骰子张.
constexpr int paidAFortune = 1, paidFifty = 2, wasBelieved = 3;
constexpr int wasPutOff = 1, hasPlayed = 2;

constexpr int mostGuesses = 4;

struct Throw
{
    bool isBig = false;
    std::string call; // "三四五，十二点大。"
};

Throw ThrowDice()
{
    std::string faces;
    int sum = 0;
    for (int die = 0; die < 3; die++)
    {
        const int face = stage::Random::Int(1, 7);
        faces += CommonTools::NumConvertToChinese(face);
        sum += face;
    }
    const bool isBig = sum > 10;
    return {isBig, faces + "，" + CommonTools::NumConvertToChinese(sum) + (isBig ? "点大。" : "点小。")};
}

// Lets the player guess until one guess is wrong, or mostGuesses are right. Gives the number of right ones.
ScriptOf<int> CaiDaXiao()
{
    for (int count = 0;;)
    {
        co_await Say(骰子张, count == 0 ? "好，那就开始吧！这轮你猜大还是小？" : "这轮你猜大还是小？");
        const bool guessesBig = co_await Choose("猜大", "猜小") == 0;
        const Throw dice = ThrowDice();
        if (guessesBig != dice.isBig)
        {
            co_await Say(赌徒, "唉，可惜了！" + dice.call);
            co_return count;
        }
        if (++count == mostGuesses)
        {
            ShowHandOver(骰子张, zud, ItemIndex::赌神戒指);
            co_await Say(骰子张, dice.call + "连中四把？这手气邪了门了！这枚戒指也归你，我不配戴。");
            co_return count;
        }
        co_await Say(骰子张, dice.call + "你猜对了！我们继续！");
    }
}

Script PayWinnings(int count)
{
    GameRewards winnings{.gold = 80 << (count - 1)};
    if (count == mostGuesses)
    {
        winnings.items = {MakeItem(ItemIndex::赌神戒指)};
        StoreTools::UnlockAchievement(AchievementID::我是赌神);
    }
    else if (count == mostGuesses - 1)
        winnings.items = {MakeItem(ExpandMethod::RandomValue(PoolItems(ItemPool::赌徒套)))};
    co_await Receive(winnings);
    Favor(骰子张, 5 * count + 5);
}

Script Gamble()
{
    ComeOn(赌徒, 850);
    Say(骰子张, "这位是我的老赌友，押了三颗花生在你身上。别叫他输光了。");
    const int count = co_await CaiDaXiao();
    SetOwnStory(骰子张, hasPlayed);
    if (count == 0)
    {
        Say(骰子张, "一把都没中？啧，我赌了半辈子，总算见着个手气不如我的。");
        co_await Say(zud, "……");
        co_return;
    }
    if (count < mostGuesses)
    {
        ShowHandOver(骰子张, zud, ItemIndex::银锭);
        co_await Say(骰子张, "唉，可惜了！你总共猜对了" + std::to_string(count) + "次，这些是给你的奖励。");
    }
    co_await PayWinnings(count);
}

Script ExplainTheGame()
{
    Say(骰子张, "这位少侠印堂发亮，今日必有横财。来，赌两把？");
    Say(zud, "我对赌博没有兴趣……");
    Say(骰子张, "不赌钱，不赌钱！三天没摸骰子了，我就想听个响儿。");
    co_await Say(骰子张, "三颗骰子猜大小，中了有彩头，连中翻倍，最多四把。玩不玩？");
}

} // namespace

// The party asks for the village head's son.
Script TalkWithYanZhongMingMin()
{
    Narrate("弈长风向严仲明问起[李方平]失踪一案。");
    Say(严仲明, "小声些。这案子没挂牌，是暗查。正武派丢了弟子，传出去脸上不好看。");
    Say(严仲明, "洛阳的贼，连正武派的狗都不敢惹。");
    Say(严仲明, "仇家查过，没有。赌债，没有。此人老实得连架都没同人吵过。");
    Say(zud, "总该有人最后见过他。");
    Say(严仲明, "守城的见过。那日他出东门，过了桥往东去了，再没回来。");
    Say(zud, "往东是[南侯村]。他是在回家的路上出的事。");
    if (Get(VariableIndex::参加武林大会) <= 1)
        Say(严仲明, "要找就快。掳人的贼，在一处待不久。");
    co_await Say(zud, "一个大活人，不会不留痕迹。这就去那条路上找。");
    Set(VariableIndex::骷髅兵支线, 3);
}

Script TalkWithCuiYue()
{
    Say(崔岳, "银子么，不过是账本上的一个数。我这个人，对钱没有兴趣。");
    Say(zud, "……");
    co_await Say(崔岳, "怎么？你不信我说的话？");
    if (co_await Choose("我信你个鬼，除非你V我50", "好吧，我信了") != 0)
    {
        SetOwnStory(崔岳, wasBelieved);
        ShowHandOver(崔岳, zud, ItemIndex::认主石_3);
        co_await Say(崔岳, "哈哈，我就知道你会信！知音难得，这几样小玩意拿去。");
        co_await Receive({.gold = 200, .items = {MakeItem(ItemIndex::认主石_3)}});
        co_return;
    }
    ShowHandOver(崔岳, zud, ItemIndex::银锭);
    constexpr int fortune = 3000, chance = 20;
    if (stage::Random::Int(100) < chance)
    {
        SetOwnStory(崔岳, paidAFortune);
        co_await Say(崔岳, "五十？我身上就没带过这么碎的银子。" + std::to_string(fortune) + "两，不用找了。");
        co_await Receive({.gold = fortune});
        co_return;
    }
    SetOwnStory(崔岳, paidFifty);
    co_await Say(崔岳, "好吧，那我就赏你50两银子吧！");
    co_await Receive({.gold = 50});
}

Script TalkWithTouZiZhang()
{
    if (OwnStoryOf(骰子张) == wasPutOff)
        co_await Say(骰子张, "怎么样，有空来陪我玩玩吗？");
    else
        co_await ExplainTheGame();
    if (co_await Choose("好吧，来玩玩", "没空，先不玩") == 0)
    {
        co_await Gamble();
        co_return;
    }
    co_await Say(骰子张, "好吧，那等你有空了再来找我吧。");
    SetOwnStory(骰子张, wasPutOff);
}

ScriptOf<Consent> AskLiFangPingForPendant()
{
    co_await Say(李方平, "弈少侠，此乃我家传之物，万万不可赠与他人！");
    co_return Consent::Done;
}
