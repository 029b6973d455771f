#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemPool.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemPools.h"
#include "foundation/ExpandMethod.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/StoryGains.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// 临安城, where there are ships enough and none to be lent.

using namespace Story;
using enum CharacterIndex;

static Script HearTheStewardsTerms()
{
    Say(孙管家, "借船？你们要船做什么？");
    Narrate("将准备出海寻找仙人的事告知。");
    Say(孙管家, "我们的船都要用来运货，如果顺路，载你一程倒是没问题，只是你们想出海寻找仙人，这并不顺路啊。");
    Say(孙管家, "即便直接把船借你，你什么时候能回来都不知道，万一回不来我怎么跟东家交代？");
    Say(孙管家, "不过嘛，我这倒是有个主意！但是需要你帮些忙我才能告诉你。");
    Say(zud, "需要帮什么忙，请尽管开口。");
    Say(孙管家, "我们商会运货经常会途经北边的翠竹林，那竹林有一伙野狼帮的人经常劫我们的货，"
                "你去帮我们赶走他们，要是能顺便找回被劫走的货就更好了。");
    Say(zud, "好，这件事就交给我们，事成之后把你的主意告诉我们。");
    co_await Say(孙管家, "没问题！");
    Accept(GameTaskIndex::赶走野狼帮);
    Set(VariableIndex::海上寻仙, 3);
    Set(VariableIndex::赶走野狼帮, 1);
}

Script AskForABoat(CharacterIndex asked)
{
    Say(zud, "请问，你知道哪里能借到船吗？");
    if (asked == 孙管家)
    {
        co_await HearTheStewardsTerms();
        co_return;
    }
    Say(asked, "不知道，你找其他人问问吧。");
    co_await Say(zud, "好的，打扰了！");
}

// The stolen goods are back.
Script TalkWithSunGuanJia()
{
    Stand(HeroAndCompanion(), {孙管家});
    Extras{{"货箱"}}.Stand(0);
    Say(zud, "这些是被劫走的货，野狼帮那伙人已经被赶走了，谅他们以后也不敢再来劫你们的货了。");
    co_await Say(孙管家, "好，几位真是帮了大忙！借船的事我给你们指条明路，我们商会的大小姐有一艘如意舟，"
                         "可变大变小，方便携带，你们若是能借来，那出海不是问题。");
    ShowHandOver(孙管家, zud, ItemIndex::商会信物);
    Say(孙管家, "不过嘛，我家小姐愿不愿意借就看你们的本事了，我这里有一件信物，"
                "你们拿着它就能见到我家小姐了，她就在[金陵城]的江南商会。");
    co_await Say(zud, "明白了，多谢！");
    co_await Receive(MakeItem(ItemIndex::商会信物));
    Complete(GameTaskIndex::赶走野狼帮);
    Set(VariableIndex::海上寻仙, 4);
    Set(VariableIndex::赶走野狼帮, 3);
}

// The stones are only for players who don't skip what he says.
Script TalkWithPangHui()
{
    Say(庞讳, "吃得苦中苦，方为人上人！苦我是吃了不少，但是我为什么成不了人上人？问题到底出在哪？");
    Say(zud, "可能是吃的苦还不够多吧……");
    Say(庞讳, "嗯，有可能，看来我黄连吃的还不够多，我去再买点来吃！");
    const bool skipped = co_await Say(zud, "额……厉害，原来你是这么吃苦的……");
    if (!skipped)
        co_await Receive(MakeItem(ItemIndex::星石, 2));
    FirstTalkFavor(庞讳);
}

Script GiveQiGaiLaoWuWine(ItemIndex wine)
{
    constexpr int priceOfGoodWine = 500;
    GameParty::LoseItem(wine, 1);
    StoryGains::DrawAsBefore();
    GameRewards thanks{.items = {MakeItem(ExpandMethod::RandomValue(PoolItems(ItemPool::神话防具材料)))}};
    if (MakeItem(wine)->GetPrice() >= priceOfGoodWine)
        thanks.items.push_back(MakeItem(ItemIndex::星石));
    ShowHandOver(zud, 乞丐老吴, wine);
    ShowHandOver(乞丐老吴, zud, thanks.items.front()->itemIndex);
    co_await Say(乞丐老吴, "多谢小兄弟的美酒了，我这有些不值钱的玩意，就送给你吧，希望能对你有帮助！");
    co_await Receive(thanks);
    FirstTalkFavor(乞丐老吴);
}

Script TalkWithQiGaiLaoWu()
{
    co_await Say(乞丐老吴, "这位小兄弟，能给老乞丐我弄些酒来喝？");
    const GameItemList wines = GameParty::GetItemListWithType(ItemType::美酒);
    const Option give(wines.empty() ? "给老乞丐酒（缺少物品）" : "给老乞丐酒", !wines.empty());
    if (co_await Choose(give, "拒绝老乞丐") != 0)
    {
        co_await Say(乞丐老吴, "唉，罢了罢了，老乞丐我是没这口福咯！");
        co_return;
    }
    const GameItemList picked = co_await Pick(wines);
    if (!picked.empty())
    {
        co_await GiveQiGaiLaoWuWine(picked.front()->itemIndex);
        co_return;
    }
    Say(乞丐老吴, "唉，真是小气，一坛酒罢了，用得着这么抠抠搜搜的吗？");
    co_await Say(zud, "……");
}
