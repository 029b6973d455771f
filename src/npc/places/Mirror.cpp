#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "npc/CharacterBehavior.h"
#include "story/Deeds.h"
#include "story/Extras.h"

// The mirror of 太玄门 shows who among men is a demon.

using namespace Story;
using enum CharacterIndex;

static void HoldUpTheMirror()
{
    Hold(zud, "灵光镜");
    Flash("灵光/金", {-262, -125}, 400, 2);
}

Script CharacterBehavior::UseMirror()
{
    switch (characterIndex)
    {
    case 伍广民:
        co_await UnmaskWuGuangMin();
        break;
    case 啸天:
        Stand(HeroAndCompanion(), {啸天});
        HoldUpTheMirror();
        Flash("毒雾/魔", {380, -100}, 800);
        Narrate("[灵光镜]一照，啸天身上腾起一股黑气。");
        co_await Say(zud, "啸天生来就有魔族血脉，照出来也不算数。要找的人不是他。");
        break;
    case 陆鼎天:
        Stand(HeroAndCompanion(), {陆鼎天});
        Hold(zud, "灵光镜");
        co_await Say(陆鼎天, "这[灵光镜]，要对着你们疑心的人用。老夫这张脸，没什么好照的。");
        break;
    default:
        Stand(HeroAndCompanion(), {characterIndex});
        HoldUpTheMirror();
        co_await Narrate("用[灵光镜]照了照" + Character().conspicuousName() + "，并无异样。");
    }
}

static Script CornerTheWoodcutter()
{
    Stand({zud, 顾梦瑶}, {伍广民});
    Extras{{"柴担"}}.Stand(400);
    HoldUpTheMirror();
    Flash("毒雾/魔", {380, -100}, 800, 2);
    co_await Narrate("[灵光镜]一照，[伍广民]身上腾起一股黑气。");
    Vanish("灵光镜", 0.2f);
    StepTo(伍广民, 900, 0.6f);
    StepTo(顾梦瑶, 1310, 0.6f, 620);
    LookAt(顾梦瑶, 伍广民);
    Narrate("他撂下柴担便跑。才迈出两步，顾梦瑶已从他头顶翻了过去。");
    co_await Say(伍广民, "装了这些年的老实人，倒叫一面镜子说破了。弟兄们，不必藏了！");
    Extras{{"魔族部众", "魔族部众弓"}}.ComeOn(-1100, 0.6f);
    Extras{{"魔族部众盾"}}.ComeOn(1680, 0.6f);
    co_await Narrate("草垛后、柴堆里，跳出一群魔族部众，将众人团团围住。");
}

Script CharacterBehavior::UnmaskWuGuangMin()
{
    co_await CornerTheWoodcutter();
    co_await Win(GameEventType::南侯村伍广民, 0);
    Stand({zud, 顾梦瑶}, {伍广民});
    const Extras beaten{.figures = {"魔族部众", "魔族部众弓"}, .armed = false};
    beaten.Stand(900);
    beaten.Wear("带伤");
    beaten.Act("kneel");
    Act(伍广民, "kneel");
    Hold(zud, "灵光镜");
    co_await Receive({.prestige = 100, .items = {MakeItem(ItemIndex::星石)}});
    Say(伍广民, "饶命，饶命！小的不过是奉命在村里砍柴，柴钱一文也没多要过……");
    Say(zud, "奉谁的命？躲在这里图什么？");
    Say(顾梦瑶, "想清楚了再说，镜子还没收起来呢。");
    Say(伍广民, "找东西！这一带闹骷髅，都说地下埋着宝贝，上头疑心是件魔器。");
    Say(伍广民, "弟兄们就躲在村子东边的河对岸。小的知道的，全在这儿了。");
    co_await Say(顾梦瑶, "河对岸……走，过去看看。");
    Set(VariableIndex::寻找藏匿的魔族, 2);
}
