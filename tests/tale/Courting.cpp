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

bool IsWon(const Suit& suit)
{
    return CharacterConfig::GetGameCharacter(suit.who)->IsWonOver();
}

int PresentsLeftToday(const Suit& suit)
{
    return CharacterConfig::GetGameCharacter(suit.who)->GetCanGiftCount();
}

void BuyPresents(Player& you, const std::vector<Suit>& suits)
{
    std::map<ItemIndex, int> presents;
    for (const Suit& suit : suits)
        presents[suit.present] += PresentsLeftToday(suit);
    for (const auto& [present, count] : presents)
        Provide(you, present, count);
}

void CallOn(Player& you, const Suit& suit)
{
    Visit(you, suit.place);
    if (suit.inHall)
        you.EnterHall();
    // On the way he may have given them to somebody else.
    while (!IsWon(suit) && PresentsLeftToday(suit) > 0 && GameParty::GetCountOfItem(suit.present) > 0)
    {
        const int before = Story::FavorOf(suit.who);
        you.Give(suit.who, suit.present);
        if (Story::FavorOf(suit.who) <= before)
            throw Stuck(Named("no favour is won with", suit.who));
    }
}

} // namespace

void Court(Player& you, std::vector<Suit> suits)
{
    std::erase_if(suits, IsWon);
    while (!suits.empty())
    {
        BuyPresents(you, suits);
        for (const Suit& suit : suits)
            CallOn(you, suit);
        std::erase_if(suits, IsWon);
        if (!suits.empty())
            you.PassDays(1);
    }
}

void Invite(Player& you, CharacterIndex who)
{
    you.Approach(who, {"邀请"});
    you.Expect("with(" + std::string(NameOf(who)) + ")");
}
