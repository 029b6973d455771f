#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/SmallTalk.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// The streets of 金陵城: a shopkeeper, and the thug who takes protection money.

using namespace Story;
using enum CharacterIndex;

namespace
{

Script ComplainOfTheThug()
{
    Say(古今朝, "那个[王老二]也太过分了！这保护费收得越来越频繁了，这样下去我生意都没法做了！");
    co_await Say(古今朝, "这位少侠你们看起来有些本事，能帮我管管这事吗？");
    if (co_await Choose("答应帮忙", "拒绝帮忙") != 0)
    {
        co_await Say(古今朝, "唉，那算了。看来我只能想别的办法了。");
        co_return;
    }
    Say(古今朝, "那就多谢几位了，这[王老二]就在城中，你们好好教训他一顿，让他别再来找我们麻烦了。");
    co_await Say(zud, "没问题，这事就交给我们吧！");
    Set(VariableIndex::教训王老二, 1);
    Accept(GameTaskIndex::教训王老二);
}

Script ReportToTheShopkeeper()
{
    co_await Say(zud, "古老板，我们已经帮你把王老二教训一顿了，他以后不会再找你麻烦了。");
    ShowHandOver(古今朝, zud, ItemIndex::认主石_4);
    co_await Say(古今朝, "那太好了，真是多谢弈少侠了，这点薄礼不成敬意，请弈少侠一定要收下。");
    co_await Receive({.gold = 1000, .items = {MakeItem(ItemIndex::认主石_4)}});
    Complete(GameTaskIndex::教训王老二);
    Set(VariableIndex::教训王老二, 3);
}

const Extras brothers{{"地痞刀", "地痞盾", "地痞弓"}};
constexpr float besideHim = 780;

Script SpareTheThugs(bool alone)
{
    Act(王老二, "kneel");
    const Extras beaten{.figures = brothers.figures, .armed = false};
    beaten.Stand(besideHim);
    beaten.Act("kneel");
    Say(王老二, "大侠大侠！我们错了！饶我们一命吧，我们再也不敢干坏事了！");
    co_await Say(zud, "哼，这次就饶了你们，以后还敢干坏事我绝不手软！");
    if (alone)
        StoreTools::UnlockAchievement(AchievementID::我要打十个);
    const GameRewards fame{.prestige = alone ? 500 : 100,
                           .items = {MakeItem(ItemIndex::星石, alone ? 3 : 1)}};
    co_await Receive(fame);
    Set(VariableIndex::教训王老二, 2);
    co_await Say(zud, "事情已经搞定，回去跟古老板说一声吧。");
}

// After a defeat. This fight has no checkpoint to go back to, so the hero only pretends to turn back time.
Script PretendToTurnBackTime()
{
    Say(王老二, "哈哈哈，你小子就这点本事也敢替人强出头？好好练几年再来吧！");
    Say(zud, "连几个地痞都打不过，真是丢脸丢大了！看来只能使用那个绝招了！");
    Say(王老二, "什么！！！绝……绝招！！！难道是那一招？？？");
    Say(zud, "没错！就是那一招！让你们见识见识我的绝技吧！");
    const bool skipped = co_await Say(zud, "《时光逆流大法之往事如烟，呜呜呜~~~》\n发动！！！");
    if (skipped)
        co_return;
    co_await Overlay("…… ……", 1, 1);
    Say(zud, "现在时间回到了一个时辰之前，刚刚什么都没有发生！");
    co_await Say(王老二, "骗哥们可以，别把自己也给骗了……");
}

} // namespace

Script TalkWithGuJinZhao()
{
    return Get(VariableIndex::教训王老二) == 0 ? ComplainOfTheThug() : ReportToTheShopkeeper();
}

Script TalkWithJinYiZhi()
{
    ShowHandOver(金逸之, zud, ItemIndex::紫金丹);
    co_await Say(金逸之, "这位少侠看来是习武之人，我这里有些疗伤的药，你应该用得上，就送给你吧。");
    co_await Receive(MakeItem(ItemIndex::紫金丹, 3));
    FirstTalkFavor(金逸之);
}

// The party has promised to teach him a lesson.
Script TalkWithWangLaoEr()
{
    Say(zud, "你就是王老二？以后不准找别人要保护费听到没有！");
    co_await Say(
        王老二,
        "哟，好大的口气啊，你不会以为老子手底下没什么兄弟吧？都给我出来，给这喜欢多管闲事的小子一点教训！");
    brothers.ComeOn(besideHim);
    Say(zud, "哼，我们可不怕你们这群臭鱼烂虾！");
    co_await Say(王老二, "可恶，你小子竟然这么嚣张！有种你们就一个人来单挑我们这一群人！");
    const bool alone = co_await Choose("单挑一群", "群殴他们") == 0;
    const char* taunt =
        alone ? "哈哈哈，你小子说好了可不准反悔啊！兄弟们给我上！" : "哼，你小子真是怂，那就一起上吧！";
    const char* street = alone ? "金陵城-单挑" : "金陵城-群殴";
    co_await Say(王老二, taunt);
    const bool won = co_await TryToWin(GameEventType::地痞王老二, street);
    Stand(HeroAndCompanion(), {王老二});
    brothers.Stand(besideHim);
    if (won)
        co_await SpareTheThugs(alone);
    else
        co_await PretendToTurnBackTime();
}
