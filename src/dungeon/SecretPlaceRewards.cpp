#include "config/names/ItemIndex.h"
#include "dungeon/Loot.h"
#include "dungeon/SecretPlaceData.h"
#include "foundation/telling/Story.h"
#include "model/GameItem.h"
#include "model/MutantAtrribute.h"
#include "state/PartyPurse.h"
#include "state/PartyRecord.h"
#include "state/PartyScenes.h"
#include "state/StoryGains.h"
#include "state/progress/StatisticsData.h"

using stage::Random;

namespace
{

struct Reward
{
    SecretPlaceRewardType kind{};
    int level = 0;
    std::vector<Weighted<Loot>> loot;
};

struct Rarities
{
    int level = 0;
    std::vector<SecretPlaceIndex> dungeons; // empty for all others of the level
    Loot equipment, stones;
    std::vector<Weighted<Loot>> others;
};

struct Recipe
{
    std::vector<SecretPlaceIndex> dungeons;
    std::vector<int> grades;
    std::vector<Weighted<Loot>> prizes;
};

struct Tables
{
    std::vector<Reward> rewards = ReadTable<Reward>(
        "dungeon_rewards",
        {{Key("kind"), &Reward::kind}, {Key("level"), &Reward::level}, {"loot", &Reward::loot}});
    std::vector<Rarities> rarities =
        ReadTable<Rarities>("dungeon_rarities", {{Key("level"), &Rarities::level},
                                                 {Key("dungeons"), &Rarities::dungeons},
                                                 {"equipment", &Rarities::equipment},
                                                 {"stones", &Rarities::stones},
                                                 {"others", &Rarities::others}});
    std::vector<Recipe> recipes = ReadTable<Recipe>(
        "dungeon_cards",
        {{Key("dungeons"), &Recipe::dungeons}, {"grades", &Recipe::grades}, {"prizes", &Recipe::prizes}});
};

const Tables& All()
{
    static const Tables tables;
    return tables;
}

const ReadAtStart atStart([] { All(); });

constexpr int cardCount = 8;

GameRewards BundleOf(const GameItemPtr& item)
{
    if (!item)
        return {};
    return item->itemIndex == ItemIndex::金钱 ? GameRewards{.gold = item->count}
                                              : GameRewards{.items = {item}};
}

GameItemList DrawCard(const Recipe& recipe, SecretPlace place)
{
    constexpr float mutantRate = 0.35f;
    const GameItemPtr piece = place.GetRandomEquipment(recipe.grades);
    if (piece && place.IsRift() && Random::Float() < mutantRate)
        piece->mutantAtrribute = MutantAtrribute::GetRandomMutantAttribute();
    GameItemList card{piece, DrawLoot(recipe.prizes, place)};
    std::erase(card, nullptr);
    return card;
}

} // namespace

GameRewards SecretPlace::GetRewards(SecretPlaceRewardType type) const
{
    for (const Reward& reward : All().rewards)
        if (reward.kind == type && reward.level == level)
            return BundleOf(DrawLoot(reward.loot, *this));
    return {};
}

GameRewards SecretPlace::GetRareRewards() const
{
    const int roll = Random::Int(100);
    for (const Rarities& row : All().rarities)
        if (row.level == level && (row.dungeons.empty() || IsAmong(row.dungeons)))
            return BundleOf(roll < 30   ? row.equipment.Draw(*this)
                            : roll < 60 ? row.stones.Draw(*this)
                                        : DrawLoot(row.others, *this));
    return {};
}

Script SecretPlace::ShowRewards(GameRewards rewards)
{
    if (!rewards.IsNotEmpty())
        co_return;
    co_await Story::Show({.title = "恭喜获得！", .gameRewards = rewards});
    GameParty::GainRewards(rewards);
}

std::vector<GameItemList> SecretPlace::DrawCards() const
{
    std::vector<GameItemList> cards;
    for (const Recipe& recipe : All().recipes)
        while (IsAmong(recipe.dungeons) && cards.size() < cardCount)
            cards.push_back(DrawCard(recipe, *this));
    return cards;
}

// If the window closed on this story after cards had been turned, hands out their rewards first, and lets
// the player turn only the rest.
static Script HandOutCards(SecretPlace place, int allowance)
{
    using enum StoryGain::Kind;
    GameRewards seen;
    while (const auto before = StoryGains::Take([](const StoryGain& gain) { return gain.kind == Cards; }))
    {
        seen = seen + before->rewards;
        allowance -= before->subType;
    }
    co_await SecretPlace::ShowRewards(seen);
    if (allowance <= 0)
        co_return;
    const GameRewards turned = co_await TurnCards(place.DrawCards(), allowance);
    StoryGains::Keep({.kind = Cards, .subType = allowance, .byChance = true, .rewards = turned});
}

int SecretPlace::CardsEarned() const
{
    return std::min(Info().rewardsProcess / 100, cardCount);
}

Script SecretPlace::ShowRewardList(SecretPlaceIndex placeIndex)
{
    const SecretPlace place(placeIndex);
    const int allowance = place.CardsEarned();
    co_await HandOutCards(place, allowance);
    ++GameParty::StatisticsData().SPCompleteCount;
    GameParty::StatisticsData().SPRewardCount += allowance;
    GameParty::LeaveSecretPlace(placeIndex);
}
