#include "state/PartyPurse.h"

#include "Log.h"
#include "config/GameConfig.h"
#include "foundation/Numbers.h"
#include "model/GameActor.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"

#include <algorithm>
#include <limits>

Listeners<int> GameParty::goldChangeActions, GameParty::prestigeChangeActions;

static int Sum(int amount, int change, int least)
{
    const std::int64_t sum = std::int64_t{amount} + change;
    return static_cast<int>(std::clamp<std::int64_t>(sum, least, GameConfig::IntMax));
}

int GameParty::Gold()
{
    return partyData->gold;
}

int GameParty::Prestige()
{
    return partyData->prestige;
}

int GameParty::PrestigeLevel()
{
    return partyData->prestigeLevel;
}

int GameParty::TotalPrestige()
{
    return partyData->totalPrestige;
}

void GameParty::GainGold(int value)
{
    if (value < 0 && std::int64_t{partyData->gold} + value < 0)
        stage::Log::Error("the party pays ", -value, " and has only ", partyData->gold);
    partyData->gold = Sum(partyData->gold, value, 0);
    goldChangeActions.Call(partyData->gold);
}

void GameParty::GainPrestige(int value)
{
    partyData->prestige = Sum(partyData->prestige, value, -GameConfig::IntMax);
    if (value > 0)
        partyData->totalPrestige = std::min<std::int64_t>(std::int64_t{partyData->totalPrestige} + value,
                                                          std::numeric_limits<int>::max());
    prestigeChangeActions.Call(partyData->prestige);
}

int GameParty::GetPrestigeLevelUpValue()
{
    constexpr int first[] = {500, 1000, 2000, 3000, 4000, 6000};
    const int level = PrestigeLevel();
    if (level >= MaxPrestigeLevel)
        return std::numeric_limits<int>::max();
    return level <= static_cast<int>(std::size(first)) ? first[std::max(level, 1) - 1] : 3000 * level - 12000;
}

float GameParty::GetPrestigeDiscount()
{
    return 1 - PrestigeDiscountRate * static_cast<float>(PrestigeLevel() - 1);
}

float GameParty::GetPrestigeExpAddtion()
{
    return PrestigeExpAddtion * static_cast<float>(PrestigeLevel() - 1);
}

void GameParty::GainRewards(const GameRewards& rewards)
{
    GainRewards(rewards, GameBattlers(), 1);
}

void GameParty::GainRewards(const GameRewards& rewards, const std::vector<GameActor*>& gameActors,
                            float expRate)
{
    GainGold(rewards.gold);
    GainItemList(rewards.items);
    GainPrestige(rewards.prestige);
    for (GameActor* actor : gameActors)
        if (actor)
            actor->GainExp(Round((actor->GetExpAddition() + expRate) * static_cast<float>(rewards.exp)));
}
