#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "npc/CharacterBehavior.h"
#include "npc/companions/Companions.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "story/Deeds.h"

// 凛月 works for money.

using namespace Story;
using enum CharacterIndex;

static Script Hire(std::string yes)
{
    Favor(凛月, 10); // before her line, or the notice that she joins would replace this one at once
    ShowHandOver(zud, 凛月, ItemIndex::蓝宝石);
    co_await Say(凛月, yes);
    GameParty::RecruitCharacter(凛月);
    GameParty::LoseItem(ItemIndex::蓝宝石, 1);
}

Script HaggleWithLinYue()
{
    co_await SayAndStay(凛月, "如果你能给我一颗[蓝宝石]当做报酬，我可以帮你办任何事，你考虑一下。");
    if (GameParty::GetCountOfItem(ItemIndex::蓝宝石) > 0 &&
        co_await Choose("送上[蓝宝石]", "再考虑考虑") == 0)
        co_await Hire("很好，看在这颗[蓝宝石]份上，我就助你一臂之力吧！");
}

ScriptOf<Consent> GiveLinYueSapphire()
{
    co_await SayAndStay(凛月, "为什么送我这么贵重的东西？说吧，想让我帮你做什么？");
    if (co_await Choose("想让你助我一臂之力", "就是想送东西给你") != 0)
        co_return Consent::Yes;
    co_await Hire("好吧，看在这颗[蓝宝石]份上，我就答应你吧！");
    co_return Consent::Done;
}
