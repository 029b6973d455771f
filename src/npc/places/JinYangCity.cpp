#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemPool.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemPools.h"
#include "foundation/ExpandMethod.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/PartyPurse.h"
#include "state/StoreTools.h"
#include "state/StoryGains.h"
#include "story/Deeds.h"

// 泾阳城, full of those who have fled from the rats.

using namespace Story;
using enum CharacterIndex;

namespace
{

// How far the party has come with 王天霸, and what it has given the beggar.
constexpr int hasDared = 1, wasConvinced = 2;
constexpr int gotLittle = 2, gotMuch = 3, muchAlms = 500;

// What 周文兴 can be asked, and what he knows of it.
constexpr std::pair<const char*, const char*> directions[] = {
    {"附近有什么危险的地方吗？", "泾阳城西北边有群石妖盘踞，是这附近最危险的地方。"
                                 "另外，在东南边的杨树林经常有鼠妖出没，最好也不要靠近。"},
    {"哪里的鼠患最严重？",
     "泾阳城东北边的[张河村]，听说因为鼠患整个村子的人死的死逃的逃，现在村子只剩一片废墟了……"},
    {"如何前往长安？", "[长安城]在泾阳城东边，从泾阳城往东穿过两座桥就能到达长安。"}};

Script AskTheWay()
{
    std::vector<Option> questions;
    for (const auto& [question, answer] : directions)
        questions.emplace_back(question);
    questions.emplace_back("没什么事了");
    for (;;)
    {
        const int asked = co_await Choose(questions);
        if (asked == std::ssize(directions))
            co_return;
        Say(周文兴, directions[asked].second);
        co_await Say(周文兴, "你还有什么别的想知道的吗？");
    }
}

Script ConvinceTheBully(GameItemPtr proof)
{
    GameParty::LoseItem(proof);
    StoryGains::DrawAsBefore();
    const ItemIndex piece = ExpandMethod::RandomValue(PoolItems(ItemPool::武者套));
    ShowHandOver(zud, 王天霸, proof->itemIndex);
    ShowHandOver(王天霸, zud, piece);
    co_await Say(王天霸, "……看来你们还是有些本事的，能解决鼠患对我们大家都有好处，"
                         "我这里有件东西或许能帮上忙，把它送给你好了。");
    co_await Receive({.items = {MakeItem(piece), MakeItem(ItemIndex::星石)}});
    SetOwnStory(王天霸, wasConvinced);
}

} // namespace

Script TalkWithHeRui()
{
    Say(zud, "何小姐，我们已经找到了鼠妖巢穴，巢穴里的鼠妖已经被消灭了！");
    Say(何蕊, "真的吗，太好了！我得把这个消息告诉大家！");
    Say(zud, "不过巢穴里还有不少老鼠，需要定期派人过来清理。");
    co_await Say(何蕊, "明白了，我会安排人来办这件事的。");
    ShowHandOver(何蕊, zud, ItemIndex::鼠妖内丹);
    co_await Say(何蕊, "你们帮了我们这么大忙，不知道该如何谢你们，这点东西送你们，一定要收下！");
    co_await Receive(
        {.prestige = 500, .items = {MakeItem(ItemIndex::鼠妖内丹), MakeItem(ItemIndex::星石, 3)}});
    Set(VariableIndex::鼠妖支线, 4);
    Complete(GameTaskIndex::鼠妖之祸);
    StoreTools::UnlockAchievement(AchievementID::鼠妖之祸);
}

Script TalkWithZhouWenXin()
{
    if (OwnStoryOf(周文兴) == 0)
    {
        Say(zud, "这位大哥，在下初到此地，人生地不熟，能否向你打听一些事情？");
        co_await Say(周文兴, "当然可以，你想打听什么尽管开口！");
    }
    else
        co_await Say(周文兴, "有什么想打听的尽管开口！");
    co_await AskTheWay();
    FirstTalkFavor(周文兴, {10, 10});
}

Script TalkWithFangBoYuan()
{
    co_await Say(房博远,
                 "听说你们消灭了作乱的鼠妖，现在泾阳城的鼠灾终于要平息了，我的店铺终于也能正常营业了！");
    ShowHandOver(房博远, zud, ItemIndex::认主石_2);
    co_await Say(房博远, "我这里有一些礼物送给你们，就当替受难的百姓感谢你们，请务必收下！");
    co_await Receive({.gold = 500, .items = {MakeItem(ItemIndex::认主石_2), MakeItem(ItemIndex::益血丹, 2)}});
    SetOwnStory(房博远, 1);
}

Script TalkWithWangTianBa()
{
    const GameItemPtr proof = MakeItem(ItemIndex::鼠胆, 10);
    const bool isNew = OwnStoryOf(王天霸) == 0;
    if (isNew)
    {
        Say(王天霸, "依我看鼠患就是啸天那小子带过来的，赶走那小子，自然就能解决泾阳城的鼠患。");
        Say(zud, "事情可能并不是你想的那样，鼠患的事你不用担心，我们会想办法解决。");
        Say(王天霸, "哼，你们有什么本事能解决鼠患，普通的鼠妖你们都解决不了吧！");
    }
    co_await Say(王天霸, "如果你们能打败鼠妖，取得" + std::to_string(proof->count) +
                             "份[鼠胆]，我就信你们能解决鼠患！");
    SetOwnStory(王天霸, hasDared);
    if (isNew || !GameParty::IsItemEnough(proof))
    {
        co_await Say(王天霸, "趁早！等何小姐说鼠患平了，再拿来可就不算数了。");
        co_return;
    }
    if (co_await Choose("交出[鼠胆]", "取消") == 0)
        co_await ConvinceTheBully(proof);
}

static Script ThankForAlms(int worth)
{
    const bool isMuch = worth >= muchAlms;
    co_await Say(泾阳老乞丐, isMuch ? "多谢这位少侠打赏！老叫花子感激不尽！" : "多谢少侠打赏！");
    SetOwnStory(泾阳老乞丐, isMuch ? gotMuch : gotLittle);
    Favor(泾阳老乞丐, isMuch ? 120 : Amount{30, 50}.Draw());
}

Script GiveLaoQiGaiRiches(ItemIndex riches)
{
    GameParty::LoseItem(riches, 1);
    ShowHandOver(zud, 泾阳老乞丐, riches);
    co_await ThankForAlms(MakeItem(riches)->GetPrice());
}

Script TalkWithLaoQiGai()
{
    constexpr int littleAlms = 50;
    const auto alms = [](int gold)
    {
        return ForGold("打赏" + std::to_string(gold) + "两", gold);
    };
    co_await SayAndStay(泾阳老乞丐, "行行好，打赏点银子吧！");
    const int chosen = co_await Choose(alms(littleAlms), alms(muchAlms), "不打赏");
    if (chosen > 1)
        co_return;
    const int given = chosen == 0 ? littleAlms : muchAlms;
    ShowHandOver(zud, 泾阳老乞丐, ItemIndex::银锭);
    co_await ThankForAlms(given);
    GameParty::GainGold(-given);
}
