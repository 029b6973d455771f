#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/SmallTalk.h"
#include "state/PartyPurse.h"
#include "story/Deeds.h"

// 岳阳城, where a man has found something by the lake.

using namespace Story;
using enum CharacterIndex;

static Script SellTheFind()
{
    constexpr int price = 100;
    const std::string silver = std::to_string(price);
    co_await Say(郑禹泽, "我捡了个好东西，只要你出" + silver + "银子，我就把那东西送给你，怎么样？");
    if (co_await Choose(ForGold("交出" + silver + "两银子", price), "拒绝出钱") != 0)
    {
        co_await Say(郑禹泽, "唉，这么个宝贝你竟然不要，真是可惜！");
        co_return;
    }
    ShowHandOver(郑禹泽, zud, ItemIndex::龟甲);
    co_await Say(郑禹泽, "好嘞，那我就把这个好东西给你吧。");
    GameParty::GainGold(-price);
    co_await Receive(MakeItem(ItemIndex::龟甲));
    SetOwnStory(郑禹泽, 1);
    co_await Say(zud, "（……一块破龟甲？这就算宝贝？非[问问他]不可！）");
}

static Script MakeAmends()
{
    Say(zud, "哼，刚刚你说的好东西就这？拿个破龟甲糊弄我？竟然敢耍我！我得好好教训你一顿！");
    Say(郑禹泽, "诶……诶……大侠请住手！刚刚那个您不满意，那我再给你个好东西，这回包你满意！");
    co_await Say(zud, "这回你要是敢再糊弄我，我可饶不了你！");
    ShowHandOver(郑禹泽, zud, ItemIndex::星石);
    co_await Say(郑禹泽, "不敢，不敢！这东西你看，这回你总满意了吧？");
    co_await Receive(MakeItem(ItemIndex::星石, 2));
    SetOwnStory(郑禹泽, 2);
    co_await Say(zud, "好吧，这东西还不错，那我就收下了。");
}

Script TalkWithZhengYuZe()
{
    return OwnStoryOf(郑禹泽) == 0 ? SellTheFind() : MakeAmends();
}
