// The scenes before entrances that the story opens. map_gates.tsv says when each is played.

#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "state/PartyPlace.h"
#include "world/events/CityEntry.h"
#include "world/events/MapVerbs.h"
#include "world/events/SecretPlaceEntry.h"

using namespace Story;
using CharacterIndex::zud;

static Script OfferToEnter(SecretPlaceIndex dungeon, const char* yes, const char* no = "再等等")
{
    if (co_await Choose(yes, no) == 0)
        co_await SecretPlaceEntry::EntrySecretPlace(dungeon);
}

Script ForceTempleGate()
{
    co_await Say(Leader(), "这寺庙大门紧闭，是否强行闯入？");
    if (co_await Choose("强行闯入", "再等等") != 0)
    {
        co_await Walk(Direction::Down);
        co_return;
    }
    // Who loses in there is back before the gate, not on it.
    GameParty::Pos().y--;
    Checkpoint();
    CityEntry::LoadCityScene(CityIndex::落华寺);
}

Script FindCultTunnel()
{
    Stand(HeroAndCompanion());
    co_await Say(zud, "这里应该就是胡长老所说的地方，仔细找找吧。");
    Set(VariableIndex::圣天教密道开启, 1);
    Say(CharacterIndex::顾梦瑶, "这下面！果然有条密道！");
    co_await Say(zud, "是否立即进入？");
    co_await OfferToEnter(SecretPlaceIndex::关中_圣天教密道, "进入");
}

Script OpenGeneralsTomb()
{
    const GameCharacter* informer = CharacterConfig::GetGameCharacter(CharacterIndex::燕小三);
    const bool told = informer && informer->dataValue1 >= 1;
    co_await SayAndStay(zud, told ? "燕小三说的应该就是这块墓碑，墓碑后面果然有条暗道！"
                                  : "这墓碑似乎有些古怪，后面好像有条暗道！");
    Set(VariableIndex::将军墓, 1);
    co_await OfferToEnter(SecretPlaceIndex::中原_将军墓, "是否立即进入");
}

Script FindBlackRobesTunnel()
{
    const bool known = Get(VariableIndex::骷髅兵支线) == 4;
    co_await SayAndStay(zud, known ? "下面有个密道，是否立即进入？"
                                   : "此处有些古怪，下面竟然有个密道，难不成跟李方平消失有关……");
    Set(VariableIndex::骷髅兵支线, 4);
    co_await OfferToEnter(SecretPlaceIndex::中原_黑袍尊者密道, "立即进入密道", "暂不进入");
}

Script BreakRockFace()
{
    Stand(HeroAndCompanion());
    co_await Say(zud, "这座山的石壁后面有个密道，暗星估计就躲在密道里，我们要小心行事。");
    Set(VariableIndex::追杀暗星, 2);
    co_await Say(zud, "已经破开石壁，是否立即进入？");
    co_await OfferToEnter(SecretPlaceIndex::江南_罗刹堂密道, "立即进入");
}
