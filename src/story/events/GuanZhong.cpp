#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Extras.h"
#include "story/SpecialEvent.h"
#include "world/events/MapVerbs.h"

// 关中: the way to the rats' nest, the elder on the run, and the guards of 潼关.

using namespace Story;
using enum CharacterIndex;

namespace
{

// With enough favour, the elder gives the better of the two things.
Script TakeTheBribe()
{
    constexpr int bosomFriend = 300;
    const ItemIndex bribe = FavorOf(胡长老) >= bosomFriend ? ItemIndex::贪欲手套 : ItemIndex::圣天灵丹;
    ShowHandOver(胡长老, zud, bribe);
    co_await Say(胡长老, "几位大侠饶命！好歹咱们也有些交情，我这里有点东西孝敬几位！求你们放我一条生路！");
    co_await Receive({.items = {MakeItem(bribe), MakeItem(ItemIndex::星石)}});
}

Script QuestionTheElder()
{
    Say(zud, "这是赃物，买不了你的命。圣主在哪里？");
    Say(胡长老, "我就是个管收钱的！他老人家我统共见过一回，在一条密道里，还隔着帘子。");
    Say(zud, "密道在哪里？");
    Say(胡长老, "这个……小老儿一害怕，记性就不好。少侠若肯放我走，兴许就不怕了。");
    Say(zud, "说实话，我就放你。");
    Say(胡长老, "想起来了！[长安城北边的树林]，往东一直走到最深处，没路的地方就是。");
    Say(zud, "走吧。包袱留下，那是人家的田和药钱。");
    co_await Say(胡长老, "是，是。小老儿从此洗心革面，再信什么教，叫我天打雷劈！");
    GoOff(胡长老, 0.7f);
    co_await Say(zud, "我们去密道里看看吧。");
}

} // namespace

Script HandleEvent_ZhangHeCunMiDao(SpecialEvent& tree)
{
    if (Get(VariableIndex::鼠妖支线) == 0)
    {
        co_await Say(zud, "这棵树似乎有些特别……");
        co_return;
    }
    Say(zud, "这棵树有些特别，树后面藏了非常隐蔽的路！");
    co_await Say(顾梦瑶, "我们沿着路往里走，也许鼠妖巢穴就在前面。");
    Set(VariableIndex::鼠妖支线, 2);
    tree.Leave();
}

Script HandleEvent_HuZhangLao(SpecialEvent& elder)
{
    Checkpoint();
    const Extras loot{{"包袱"}, 1.1f};
    Stand(HeroAndCompanion(), {胡长老});
    loot.Stand(820);
    co_await SayAndStay(胡长老, "你们想干嘛！不要过来，不然我跟你们拼了！");
    if (co_await Choose("动手抓住他", "再等等") != 0)
        co_return;
    co_await Win(GameEventType::胡长老, 1, BackTo::Earlier);
    Stand({zud, 顾梦瑶}, {胡长老});
    loot.Stand(820);
    Wear(胡长老, "空手");
    Act(胡长老, "kneel");
    co_await TakeTheBribe();
    co_await QuestionTheElder();
    Set(VariableIndex::圣天教主线, 7);
    elder.Leave();
}

Script HandleEvent_TongGuanShouWei(SpecialEvent&)
{
    co_await Say(士兵, "潼关禁止通行！");
}
