#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "story/Deeds.h"
#include "story/Extras.h"

#include <algorithm>

using namespace Story;
using enum CharacterIndex;

// The first morning: a word on the way, and something for the bag.
static Script SendOff()
{
    Say(萧凌云, "下山之后处处当心。九黎剑夺不回来，人也要回来。");
    Say(萧凌云, "外头不比派里，笑脸迎人的，未必是好人。");
    Say(zud, "大师兄放心，我会小心的。");
    co_await Say(萧凌云, "这些东西带在路上用。");
    Complete(GameTaskIndex::找萧凌云谈话);
    Set(VariableIndex::灵汐派下山, 1);
    // `level` is the difficulty of the run: the harder, the more herbs.
    const int herbs = 3 + std::clamp(2 * GameParty::partyData->level - 2, 0, 4);
    co_await Receive({.items = {MakeItem(ItemIndex::止血草, herbs), MakeItem(ItemIndex::传送符, 3),
                                MakeItem(ItemIndex::星石, 3)}});
    co_await Say(萧凌云,
                 "下山前可以跟其他师兄弟[打个招呼]，若是他们身上有你用得上的东西，可以[向他们讨要]。");
}

static Script IntroduceGuMengYao()
{
    const Extras sweeper{{"扫地弟子"}};
    Stand({zud, 顾梦瑶}, {萧凌云});
    sweeper.Stand(1050);
    Say(萧凌云, "这么快就回来了？没伤着吧。这位姑娘是？");
    co_await Say(zud, "霁月谷的顾梦瑶顾姑娘，奉曦月师太之命，有急事来见掌门。");
    sweeper.GoOff(2.4f);
    Narrate("弈长风说出“魔劫”二字，萧凌云先叫扫地的挑水去了。");
    Say(萧凌云, "掌门一出禁地，我便禀明。姑娘歇几日再走，东厢的被子是新晒的。");
    Say(顾梦瑶, "多谢萧师兄。被子下回再睡，师父等着回话呢。");
    Say(萧凌云, "那就送送顾姑娘。山路滑，别只顾自己走在前头。");
    Say(zud, "……好吧。");
    co_await Say(顾梦瑶, "那有劳弈少侠了。");
    Complete(GameTaskIndex::带顾梦瑶见萧凌云);
    Accept(GameTaskIndex::送顾梦瑶下山);
}

Script TalkWithXiaolingyun()
{
    if (HasTask(GameTaskIndex::找萧凌云谈话))
        co_await SendOff();
    else if (HasTask(GameTaskIndex::带顾梦瑶见萧凌云))
        co_await IntroduceGuMengYao();
    else if (Get(VariableIndex::海上寻仙) != 0)
        co_await Say(萧凌云, "有用得着师兄的地方，说一声便是，我随时可以动身。");
    else if (Get(VariableIndex::净化灵脉的材料) == 1)
        co_await Say(萧凌云, "皇甫师叔一进山门，就去禁地替掌门撑阵了。石头捞得着就捞，捞不着，人先回来。");
    else
        co_await Say(萧凌云, "一路平安要紧。做得到的就做，做不到的，别逞强。");
}
