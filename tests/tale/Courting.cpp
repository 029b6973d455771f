#include "tale/Courting.h"

#include "config/registries/CharacterConfig.h"
#include "npc/GameCharacter.h"
#include "state/PartyBag.h"
#include "story/Deeds.h"
#include "tale/Player.h"
#include "tale/Shopping.h"

#include <map>

namespace
{

bool IsWon(const Courtship& courtship)
{
    return CharacterConfig::GetGameCharacter(courtship.who)->IsWonOver();
}

int PresentsLeftToday(const Courtship& courtship)
{
    return CharacterConfig::GetGameCharacter(courtship.who)->GetCanGiftCount();
}

void BuyPresents(Player& you, const std::vector<Courtship>& courtships)
{
    std::map<ItemIndex, int> presents;
    for (const Courtship& courtship : courtships)
        presents[courtship.present] += PresentsLeftToday(courtship);
    for (const auto& [present, count] : presents)
        Provide(you, present, count);
}

void CallOn(Player& you, const Courtship& courtship)
{
    Visit(you, courtship.place);
    if (courtship.inHall)
        you.EnterHall();
    // On the way he may have given the presents to somebody else.
    while (!IsWon(courtship) && PresentsLeftToday(courtship) > 0 &&
           GameParty::GetCountOfItem(courtship.present) > 0)
    {
        const int before = Story::FavorOf(courtship.who);
        you.Give(courtship.who, courtship.present);
        if (Story::FavorOf(courtship.who) <= before)
            throw Stuck(Named("no favour is won with", courtship.who));
    }
}

} // namespace

void Court(Player& you, std::vector<Courtship> courtships)
{
    std::erase_if(courtships, IsWon);
    while (!courtships.empty())
    {
        BuyPresents(you, courtships);
        for (const Courtship& courtship : courtships)
            CallOn(you, courtship);
        std::erase_if(courtships, IsWon);
        if (!courtships.empty())
            you.PassDays(1);
    }
}

void Invite(Player& you, CharacterIndex who)
{
    you.Approach(who, {"邀请"});
    you.Expect("with(" + std::string(NameOf(who)) + ")");
}
