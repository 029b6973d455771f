#include "state/StoryGains.h"

#include "Random.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/registries/CharacterConfig.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/CommonTools.h"
#include "foundation/views/ToastManager.h"
#include "model/GameActor.h"
#include "state/GamePartyData.h"
#include "state/PartyMembers.h"
#include "state/PartyPlace.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <utility>

namespace
{

std::string subject, told;
std::optional<GridPos> steppedFrom;

std::vector<StoryGain>& All()
{
    return GameParty::partyData->storyGains;
}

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

StoryGains::Subject::Subject(std::string whose, std::optional<GridPos> from)
    : former(std::exchange(subject, std::move(whose))), formerFrom(std::exchange(steppedFrom, from))
{
}

StoryGains::Subject::Subject(GridPos tile, std::optional<GridPos> from)
    : Subject(CommonTools::GetKeyWithPos(tile), from)
{
}

StoryGains::Subject::~Subject()
{
    subject = std::move(former);
    steppedFrom = formerFrom;
}

GridPos StoryGains::Begin()
{
    End();
    told = PlaceName() + " " + subject;
    return steppedFrom.value_or(GameParty::Pos());
}

void StoryGains::End()
{
    std::erase_if(All(), std::mem_fn(&StoryGain::isTheirs));
    told.clear();
}

void StoryGains::Keep(StoryGain gain)
{
    if (told.empty())
        return;
    gain.story = told;
    gain.isTheirs = true;
    All().push_back(std::move(gain));
}

std::optional<StoryGain> StoryGains::Take(FunctionRef<bool(const StoryGain&)> isMeant)
{
    for (StoryGain& gain : All())
        if (!gain.isTheirs && (gain.story.empty() || gain.story == told) && isMeant(gain))
        {
            gain.isTheirs = true;
            return gain;
        }
    return std::nullopt;
}

void StoryGains::HandOut(const StoryGain& gain)
{
    std::vector<GameActor*> fighters = GameParty::GameBattlers();
    std::erase_if(fighters, [&](const GameActor* actor)
                  { return std::ranges::find(gain.fighters, actor->index) == gain.fighters.end(); });
    GameParty::GainRewards(gain.rewards, fighters, 1);
    for (const auto& [fighter, change] : gain.favor)
        if (GameCharacter* character = CharacterConfig::GetGameCharacter(fighter))
            character->ChangeFavorability(change, false);
}

std::vector<StoryGain> StoryGains::ForRetelling()
{
    std::vector<StoryGain> gains = All();
    for (StoryGain& gain : gains)
        gain.isTheirs = false;
    return gains;
}

GameRewards StoryGains::GiftAsBefore(GameRewards gift)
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
    else
        Keep({.kind = StoryGain::Kind::Gift, .rewards = gift});
    return gift;
}

int StoryGains::NumberAsBefore(int event)
{
    if (const auto before = Take([](const StoryGain& gain) { return gain.kind == StoryGain::Kind::Event; }))
        return before->subType;
    Keep({.kind = StoryGain::Kind::Event, .subType = event, .byChance = true});
    return event;
}

void StoryGains::DrawAsBefore()
{
    const int seed = stage::Random::Int(std::numeric_limits<int>::max());
    stage::Random::Seed(static_cast<std::uint64_t>(NumberAsBefore(seed)));
}

void StoryGains::LeaveDungeon(SecretPlaceIndex dungeon)
{
    const std::string here = std::string(NameOf(dungeon)) + " ";
    bool any = false;
    for (StoryGain& gain : All())
        if (gain.byChance && (gain.story.empty() || gain.story.starts_with(here)) &&
            !std::exchange(gain.isTheirs, true))
        {
            HandOut(gain);
            any |= gain.rewards.IsNotEmpty();
        }
    if (any)
        ToastManager::ShowOnceBack("先前一战所得，都带出来了！");
}
