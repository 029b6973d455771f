#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"

// 落霞山庄, whose old master has laid down the hammer.

using namespace Story;
using enum CharacterIndex;

// The shipment has arrived.
Script TalkWithLiZhenNan()
{
    Say(zud, "黎老庄主，那批货已经平安送到了！");
    co_await Say(zud, "晚辈还得赶回双绝门，随封师叔去赴武林大会。庄主若没有别的吩咐，这就告辞。");
    ShowHandOver(黎震南, zud, ItemIndex::神器秘典);
    Say(黎震南, "站住。我打铁不赊账，人情也不赊。这本[神器秘典]记着神兵宝甲的打法，拿去。");
    co_await Say(zud, "多谢黎老庄主赠宝，长风感激不尽！");
    co_await Receive(MakeItem(ItemIndex::神器秘典));
    Complete(GameTaskIndex::落霞山庄运货);
    Accept(GameTaskIndex::参加武林大会);
    Set(VariableIndex::落霞山庄运货, 5);
    Set(VariableIndex::参加武林大会, 1);
    if (RelationshipWith(黎暮芸) == 0)
    {
        ComeOn(黎暮芸, 800);
        co_await Say(黎暮芸, "差交了，我也到家了。往后用得着枪，提坛[酒]来坐。喝熟了，一道走！");
        GameParty::ExpelCharacter(黎暮芸);
    }
    co_await Say(黎震南, "打[神话装备]，去锻造坊也行，翻开[神器秘典]也行。头一页写的，就是你那块[龙阳玉]。");
}
