#include "config/Amount.h"
#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/ItemConfig.h"
#include "npc/SmallTalk.h"
#include "story/Deeds.h"
#include "story/Extras.h"
#include "tasks/GameTask.h"

// 临海村, the last village before the bridge to 江南.

using namespace Story;
using enum CharacterIndex;

static Script AskForTimber(std::string timber)
{
    Say(胡老汉, "往南去江南？村子西南那座桥断啦。手艺老汉有，就是没料。弄些" + timber + "来，我给你们接上。");
    Say(胡老汉, "这木头只长在熊窝边上。落霞山庄往北有座[中原_熊窟]，砍树手脚轻些，别吵了它冬觉。");
    co_await Say(zud, "没问题，这事就交给我们来办吧！");
    Accept(GameTaskIndex::修复断桥);
    Set(VariableIndex::修复断桥, 1);
}

// The bridge isn't finished before the story leads the party south.
static Script MendTheBridge(std::string timber)
{
    if (Get(VariableIndex::海上寻仙) < 1)
    {
        ShowHandOver(zud, 胡老汉, ItemIndex::香樟木);
        co_await Say(胡老汉, "有了这些" + timber + "应该够了，修桥还需要些时日，你们过阵子再来吧。");
    }
    else
    {
        co_await Overlay("半天后……");
        co_await Say(胡老汉, "桥修好了，前往江南地区的路已经恢复通行了。");
    }
    Complete(GameTaskIndex::修复断桥);
    Set(VariableIndex::修复断桥, 2);
}

Script TalkWithHuLaoHan()
{
    const GameItemList wanted = MakeTask(GameTaskIndex::修复断桥)->taskItems;
    const std::string timber = wanted.front()->ColorName();
    if (!HasTask(GameTaskIndex::修复断桥))
    {
        co_await AskForTimber(timber);
        co_return;
    }
    co_await Say(胡老汉, "修桥需要的" + timber + "已经搜集齐了吗？");
    if (co_await Choose(ForItems("提交材料", wanted), "暂不提交") == 0)
        co_await MendTheBridge(timber);
}

// The stone is whatever the party says it is.
Script TalkWithGuoLe()
{
    Stand(HeroAndCompanion(), {郭乐});
    Extras{{"路边石"}, 0.45f}.Stand(40);
    Say(郭乐, "今年风调雨顺，地里的庄稼会有个好收成！");
    co_await Say(郭乐, "对了，昨儿锄地刨出块石头，压咸菜嫌小。你们走南闯北的，给瞧瞧是个啥？");
    constexpr ItemIndex stones[] = {ItemIndex::认主石_3, ItemIndex::定灵石, ItemIndex::赋神石};
    const int named = co_await Choose("认主石", "定灵石", "赋神石", "魂石");
    const ItemIndex stone =
        named < std::ssize(stones) ? stones[named] : ItemConfig::GetRandomSoulStoneIndex(3, {30, 30, 10});
    co_await Receive(MakeItem(stone));
    SetOwnStory(郭乐, 1);
}

// He counts the helpings that the party has had.
Script TalkWithBaoQin()
{
    if (OwnStoryOf(鲍庆) == 0)
    {
        ShowHandOver(鲍庆, zud, ItemIndex::烤鱼);
        co_await Say(鲍庆, "来得巧！鱼刚离火，皮还滋滋响呢。见者有份，趁热，趁热！");
        co_await Receive(MakeItem(ItemIndex::烤鱼));
        SetOwnStory(鲍庆, 1);
        co_return;
    }
    Say(鲍庆, "怎么样，我的烤鱼味道还不错吧？");
    co_await Say(zud, "太好吃了，这是我吃过的最好吃的烤鱼！");
    ShowHandOver(鲍庆, zud, ItemIndex::烤鱼);
    co_await Say(鲍庆, "识货！那就多吃些。这是最后一条，原是我的晚饭，归你了！");
    co_await Receive(MakeItem(ItemIndex::烤鱼));
    SetOwnStory(鲍庆, 2);
    Favor(鲍庆, Amount{15, 20}.Draw());
}
