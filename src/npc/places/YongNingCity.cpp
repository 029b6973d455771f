#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "state/PartyPurse.h"
#include "story/Deeds.h"

// 永宁城, where a gambler sells a green crystal as the stone of 女娲.

using namespace Story;
using enum CharacterIndex;

namespace
{

// How far the party has come with 刘老三.
constexpr int wasRefused = 1, waitsForMoney = 2, hasSold = 3;
constexpr int fullPrice = 3000, halfPrice = 1500;

std::string Silver(int price)
{
    return std::to_string(price) + "两银子";
}

Script SellTheCrystal(int price, std::string words)
{
    Hold(刘老三, "绿晶");
    HandTo(zud, "绿晶");
    co_await Say(刘老三, words);
    SetOwnStory(刘老三, hasSold);
    GameParty::GainGold(-price);
    co_await Receive(MakeItem(ItemIndex::绿色晶石));
}

Script TakeOffence()
{
    SetOwnStory(刘老三, wasRefused);
    co_await Say(刘老三, "哼，真是不识货，这宝贝给你也是浪费！");
}

// The party hasn't seen the circle of crystals, and has no use for the thing.
Script Haggle()
{
    Say(zud, "这晶石是有些古怪。可要真是女娲石，早叫你输掉了。");
    Say(刘老三, "怎么不是？你摸摸，温的！这就是女娲娘娘的神力！");
    co_await Say(刘老三,
                 "……罢了罢了，那边还等着我翻本。相逢是缘，给你打个对折，" + Silver(halfPrice) + "，怎么样？");
    if (co_await Choose(Silver(halfPrice) + "成交", "拒绝交易") != 0)
        co_await TakeOffence();
    else if (GameParty::Gold() >= halfPrice)
        co_await SellTheCrystal(halfPrice, "哈哈，算你识货，这笔交易你可赚翻了呀！");
    else
    {
        SetOwnStory(刘老三, waitsForMoney);
        co_await Say(刘老三, "你这怎么是个穷光蛋啊，连" + Silver(halfPrice) + "都拿不出！凑齐了再来。");
    }
}

Script RecogniseTheCrystal()
{
    co_await Say(zud, "（女娲石是假的，可这光，同先前那座法阵里的晶石一模一样。要不要买下？）");
    if (co_await Choose(ForGold(Silver(fullPrice) + "成交", fullPrice), "拒绝交易") != 0)
    {
        co_await TakeOffence();
        co_return;
    }
    co_await SellTheCrystal(fullPrice, "哎呀，老板你可真识货！这女娲石归你了！");
    Favor(刘老三, 50);
}

Script ShowTheCrystal()
{
    const std::string boast = Get(VariableIndex::魔劫降临主线) >= 3
                                  ? "刚听你们打听[女娲石]的消息，实不相瞒那[女娲石]就在我手中！"
                                  : "偷偷告诉你们我手里有块[女娲石]！";
    Say(刘老三, boast + "你们如果想要，我卖给你们只要" + Silver(fullPrice) + "，怎么样很划算吧！");
    Say(zud, "当真？可否先让我们看一眼？");
    co_await Say(刘老三, "看，随便看！我刘老三逢赌必输，就是因为做人太实在。");
    Flash("灵光/绿", {270, -120}, 260, 3);
    Hold(刘老三, "绿晶");
    Narrate("他四下望望，从怀里摸出一块绿莹莹的晶石，石上绕着一层淡淡的灵光。");
    if (Get(VariableIndex::女娲石) >= 1)
        co_await RecogniseTheCrystal();
    else
        co_await Haggle();
}

Script InsistOnTheFullPrice()
{
    co_await Say(刘老三, "[女娲石]" + Silver(fullPrice) + "，一口价爱要不要！");
    if (co_await Choose(ForGold(Silver(fullPrice) + "成交", fullPrice), "拒绝交易") == 0)
        co_await SellTheCrystal(fullPrice, "算你识货，这女娲石归你了。");
}

Script AskForTheMoney()
{
    const std::string price = std::to_string(halfPrice);
    co_await Say(刘老三, price + "凑齐没有，凑齐了赶紧跟我交易啊！");
    if (co_await Choose(ForGold(price + "两银已凑齐", halfPrice), "还没凑齐") == 0)
        co_await SellTheCrystal(halfPrice, "老板真识货，这女娲石归你了。");
}

} // namespace

Script TalkWithLiuLaoSan()
{
    switch (OwnStoryOf(刘老三))
    {
    case wasRefused:
        return InsistOnTheFullPrice();
    case waitsForMoney:
        return AskForTheMoney();
    default:
        return ShowTheCrystal();
    }
}

Script TalkWithLuHanZhang()
{
    co_await Say(卢翰章, "城外的赤练蜘蛛毒得很。叫它咬了，别吸，别割，别信偏方，抬也要抬到我这里来。");
    if (OwnStoryOf(卢翰章) != 0)
        co_return;
    ShowHandOver(卢翰章, zud, ItemIndex::御毒丹);
    co_await Say(卢翰章, "看你们也不像肯绕道的。这几丸解毒药带上，省得半夜来敲我的门。");
    co_await Receive(MakeItem(ItemIndex::御毒丹, 3));
    FirstTalkFavor(卢翰章);
}
