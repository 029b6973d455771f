#include "config/Amount.h"
#include "config/names/AchievementID.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "state/StoreTools.h"
#include "story/Deeds.h"

// 武义村, whose doctor has waited forty years for one flower.

using namespace Story;
using enum CharacterIndex;

// A trade, not a present: it doesn't count towards the presents of the day.
ScriptOf<Consent> GiveZhuangZeTheFlower()
{
    ShowHandOver(zud, 庄泽, ItemIndex::北漠天星);
    co_await Say(庄泽, "这朵花是？这难道是[北漠天星]！！！这么珍稀的东西，你真的送给我吗？");
    ShowHandOver(庄泽, zud, ItemIndex::药王兜甲);
    co_await Say(庄泽, "老朽在医书上看了它四十年，梦里都是这个样子。不能白拿，这件压箱底的宝贝，你收下！");
    co_await Receive(MakeItem(ItemIndex::药王兜甲));
    GameParty::LoseItem(ItemIndex::北漠天星, 1);
    Favor(庄泽, Amount{15, 25}.Draw());
    SetOwnStory(庄泽, 1);
    StoreTools::UnlockAchievement(AchievementID::药王兜甲);
    co_return Consent::Done;
}
