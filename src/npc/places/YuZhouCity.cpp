#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/SmallTalk.h"
#include "state/PartyBag.h"
#include "story/Deeds.h"

// 渝州城, whose smith has an iron that his forge can't melt.

using namespace Story;
using enum CharacterIndex;

Script TalkWithZhouChe()
{
    constexpr int horns = 20;
    const GameItemPtr price = MakeItem(ItemIndex::异兽角, horns);
    co_await Say(周彻, "我有块[盘古精铁]，打兵器的绝顶好料，硬是烧不化。哪个想要，拿" +
                           std::to_string(horns) + "个[异兽角]来换。");
    const bool canPay = GameParty::IsItemEnough(price);
    const Option trade(canPay ? "换取[盘古精铁]" : "换取[盘古精铁]（物品不足）", canPay);
    if (co_await Choose(trade, "暂时不换") != 0)
        co_return;
    ShowHandOver(zud, 周彻, price->itemIndex);
    ShowHandOver(周彻, zud, ItemIndex::盘古精铁);
    co_await Say(周彻, "要得！这块[盘古精铁]归你了。两只手接，沉得很。");
    GameParty::LoseItem(price);
    GameParty::GainItem(ItemIndex::盘古精铁, 1);
    FirstTalkFavor(周彻);
}
