#include "config/names/CharacterIndex.h"
#include "config/names/GameEventType.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Deeds.h"
#include "story/Extras.h"

using namespace Story;
using enum CharacterIndex;

// 洛阳城: the hero rescues a young lady who didn't need it.
Script MeetXiaHanLiu()
{
    if (co_await PutOff(顾梦瑶, "前头怕是要动手。咱们有人正练到关口，这时候打架，长不了本事。"))
        co_return;
    const Speaker rogue(岳野, "轻浮男子");
    Stand({}, {夏菡柳, 岳野});
    Extras{.figures = {"地痞"}, .armed = false}.Stand(1250);
    const Extras lout{.figures = {"流氓"}, .armed = false};
    lout.Stand(-80);
    LookAt(夏菡柳, 岳野);
    Narrate("街边围着一群闲汉，当中是个年轻女子，进退不得。");
    Say(rogue, "哟，面生得很。洛阳城里竟还有我没见过的美人？");
    co_await Say(rogue, "一个人逛街多闷，走，本少爷陪你。");
    StepTo(岳野, 620, 0.3f);
    Say(夏菡柳, "放开我！再不放手，我可要喊人了。");
    Say(rogue, "喊，使劲喊。洛阳城里敢管我闲事的，还没生出来。");
    co_await Say(夏菡柳, "救命啊——！");
    StepTo(夏菡柳, -940, 0.7f);
    lout.StepTo(1560);
    ComeOn(HeroAndCompanion(), -100, 0.6f);
    Say(zud, "她叫你放开，满街都听见了。你没听见？");
    co_await Say(rogue, "哼，来了个多管闲事的，找死！");
    co_await Win(GameEventType::教训岳野, "洛阳城");
    Stand({zud, 顾梦瑶, 夏菡柳}, {岳野});
    Wear(岳野, "带伤");
    const Extras beaten{.figures = {"地痞相搀", "武林人士相搀", "流氓带伤"}, .armed = false};
    beaten.Stand(860);
    beaten.Act("kneel");
    co_await Receive({.prestige = 150, .items = {MakeItem(ItemIndex::星石, 2)}});
    co_await Say(rogue, "好，好得很！有种的别走，等我叫人来！");
    GoOff(岳野, 1.6f);
    beaten.StepTo(2100, 5);
    co_await Narrate("一伙人你搀着我，我扶着你，灰溜溜地去了。");
    beaten.GoOff(0);
    StepTo(夏菡柳, 380, 1.2f);
    Say(zud, "姑娘，没伤着吧？");
    Say(夏菡柳, "眼看就要得手了，你跑出来逞什么英雄？");
    co_await Say(夏菡柳, "多管闲事！");
    GoOff(夏菡柳);
    Narrate("她头也不回，气冲冲地走了。");
    Say(zud, "我……做错什么了吗？");
    Say(顾梦瑶, "哈哈哈，多管闲事！");
    co_await Say(zud, "……");
    Set(VariableIndex::夏菡柳事件, 1);
}
