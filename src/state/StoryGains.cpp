#include "state/StoryGains.h"

#include "config/names/CityIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/CommonTools.h"
#include "model/GameItem.h"
#include "state/GamePartyData.h"
#include "state/PartyPlace.h"
#include "state/PartyRecord.h"

#include <algorithm>
#include <utility>

namespace
{

std::string subject, told;
bool comesAgain = false; // the story has come to something that it brought before

std::string PlaceName()
{
    return std::string(GameParty::InSecretPlace() ? NameOf(GameParty::SecretPlaceData()->index)
                                                  : NameOf(GameParty::CityIndex()));
}

bool AreOfOneKind(const GameItemPtr& a, const GameItemPtr& b)
{
    return a->itemIndex == b->itemIndex && a->count == b->count;
}

} // namespace

StoryGains::Of::Of(std::string whose) : former(std::exchange(subject, std::move(whose))) {}

StoryGains::Of::Of(GridPos tile) : Of(CommonTools::GetKeyWithPos(tile)) {}

StoryGains::Of::~Of()
{
    subject = std::move(former);
}

void StoryGains::Begin()
{
    if (told.empty())
        told = PlaceName() + " " + subject;
}

void StoryGains::End()
{
    GamePartyData& party = *GameParty::partyData;
    party.storyGains.clear();
    if (std::exchange(comesAgain, false))
        std::erase_if(party.wonBattles, [](const StoryGain& gain) { return gain.story == told; });
    told.clear();
}

void StoryGains::Keep(StoryGain gain)
{
    if (told.empty())
        return;
    gain.story = told;
    GameParty::partyData->storyGains.push_back(std::move(gain));
}

bool StoryGains::Any()
{
    return std::ranges::any_of(GameParty::partyData->storyGains,
                               [](const StoryGain& gain) { return gain.kind != StoryGain::Kind::Event; });
}

std::optional<StoryGain> StoryGains::Take(FunctionRef<bool(const StoryGain&)> isMeant)
{
    std::vector<StoryGain>& before = GameParty::partyData->wonBattles;
    const auto found =
        std::ranges::find_if(before, [&](const StoryGain& gain)
                             { return (gain.story.empty() || gain.story == told) && isMeant(gain); });
    if (found == before.end())
        return std::nullopt;
    comesAgain = true;
    StoryGain gain = std::move(*found);
    before.erase(found);
    return gain;
}

GameRewards StoryGains::AsSeen(GameRewards gift)
{
    if (std::ranges::none_of(gift.items, &GameItem::isUnique))
        return gift;
    const auto seen = Take(
        [&](const StoryGain& gain)
        {
            return gain.kind == StoryGain::Kind::Gift &&
                   std::ranges::equal(gain.rewards.items, gift.items, AreOfOneKind);
        });
    if (seen)
        gift.items = seen->rewards.items;
    Keep({.kind = StoryGain::Kind::Gift, .rewards = gift + GameRewards{}});
    return gift;
}

int StoryGains::AsDrawn(int event)
{
    const auto before = Take([](const StoryGain& gain) { return gain.kind == StoryGain::Kind::Event; });
    Keep({.kind = StoryGain::Kind::Event, .subType = before ? before->subType : event, .byChance = true});
    return before ? before->subType : event;
}

void StoryGains::ForgetChance()
{
    std::erase_if(GameParty::partyData->wonBattles, &StoryGain::byChance);
}
