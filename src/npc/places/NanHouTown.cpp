#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/SmallTalk.h"
#include "state/PartyPurse.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// 南侯村, below the general's tomb: an old man waits for his son, and a rogue knows the way in.

using namespace Story;
using enum CharacterIndex;

static const std::string jade = "玉佩";

static Script PromiseToFindTheSon()
{
    Stand(HeroAndCompanion(), {李村长});
    Hold(李村长, jade);
    Say(李村长, "这玉佩原是随先祖下葬的，叫盗墓贼掘了去。老朽花光积蓄才赎回来，按说不能给人。");
    Say(李村长, "可如今……少侠，你们当真想要它？");
    Say(zud, "（原来他是骷髅兄的后人。玉佩在他手里，也算物归原主。且听他怎么说。）");
    co_await Say(zud, "自然是真。村长肯割爱？");
    Vanish(jade, 0.3f);
    Say(李村长, "先替老朽办一件事。办成了，玉佩就是你们的。");
    Say(zud, "什么事？村长只管说。");
    Say(李村长, "老朽只有一个儿子，叫[李方平]，在[洛阳城]的正武派学艺。");
    Say(李村长, "他隔些日子总要回来，替我把水缸挑满。这一回，快一个月没有音信了。");
    Say(李村长, "我去洛阳问，正武派不让进门。又报了官，一天天等下来，还是没个回话。");
    co_await Say(李村长, "只要找着他，玉佩拿去，老朽给诸位做牛做马都使得。求求你们了！");
    Act(李村长, "kneel");
    Say(zud, "（李方平？替我们通报的那位李兄，头回见面就带着伤。这事不能不管。）");
    co_await Say(zud, "村长快起来。这事我们管了，一定把他找到。");
    Act(李村长, "bow");
    co_await Narrate("众人又细细问了一番，这才起身告辞。");
    Stand({zud, 顾梦瑶});
    Extras{{"水缸"}}.Stand(420);
    Narrate("走过院子，看见那口水缸，已经见了底。");
    co_await Say(zud, "正武派的门，不好去敲。先去[洛阳城]，问问捕头[严仲明]。");
    Set(VariableIndex::骷髅兵支线, 2);
}

// His ancestor comes home in the shape of his son.
Script TalkWithLiCunZhang()
{
    PartWith(李村长, ItemIndex::家传玉佩1);
    Stand(HeroAndCompanionWith(李方平, 0), {李村长});
    co_await Narrate("众人领着化作李方平模样的骷髅兄，走到李村长跟前。");
    StepTo(李村长, -130);
    co_await Narrate("老人先摸他的脸，又摸他的耳朵，忽然一把抱住，哭了又骂，骂他瘦得只剩一把骨头。");
    StepTo(李村长, 380);
    Hold(李村长, jade);
    HandTo(zud, jade);
    co_await Narrate("哭罢，他解下玉佩交给弈长风。");
    HandTo(李方平, jade);
    co_await Narrate("弈长风接了，转身悄悄塞进“李方平”手里。");
    co_await Overlay("李村长拉着众人，说了一个时辰方平小时候的事。\n做儿子的坐在一旁，每一件都听得很仔细。\n"
                     "日头偏西，众人告辞。“李方平”送到院门外，像是还有话说。");
    co_await Receive({.prestige = 500, .items = {MakeItem(ItemIndex::星石, 2)}});
    Set(VariableIndex::骷髅兵支线, 7);
    Complete(GameTaskIndex::骷髅兵的玉佩);
    StoreTools::UnlockAchievement(AchievementID::骷髅兵的玉佩);
}

ScriptOf<Consent> AskLiCunZhangForPendant()
{
    const int progress = Get(VariableIndex::骷髅兵支线);
    if (progress == 0)
        co_await Say(李村长, "这玉佩是我们先祖之物，不可赠与他人！");
    else if (progress == 1)
        co_await PromiseToFindTheSon();
    else if (progress == 6)
        co_await TalkWithLiCunZhang();
    else
        co_await Say(李村长, "少侠莫急。等方平回来，老朽双手奉上。");
    co_return Consent::Done;
}

static Script SellTheWayIn()
{
    constexpr int price = 200;
    const std::string silver = std::to_string(price);
    co_await Say(燕小三, "几位不想去碰碰运气？门在哪儿，就我知道。" + silver + "两银子，童叟无欺。");
    if (co_await Choose(ForGold("给" + silver + "银子", price), "不给银子") != 0)
    {
        co_await Say(燕小三, "真是个穷光蛋！连" + silver + "两银子都付不起！");
        co_return;
    }
    GameParty::GainGold(-price);
    SetOwnStory(燕小三, 1);
    ShowHandOver(zud, 燕小三, ItemIndex::银锭);
    co_await Say(燕小三, "嘿嘿，痛快！[南侯村]北边并排三块墓碑，[中间那块的背后]有道暗门，进去就是。");
}

Script TalkWithYanXiaoSan()
{
    co_await Say(燕小三,
                 "前几日夜里，我瞧见有人摸进了北边的将军墓。听说里头宝贝成堆。别问我夜里在那儿干啥。");
    if (Get(VariableIndex::将军墓) == 0)
        co_await SellTheWayIn();
    else
        co_await Say(燕小三, "……几位鞋底的土，同我一个色。门自己找着了。得，二百两飞了。");
}
