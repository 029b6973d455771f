#pragma once

#include "config/Names.h"
#include "config/names/SecretPlaceRewardType.h"
#include "foundation/GridPos.h"
#include "foundation/telling/GameRewards.h"
#include "foundation/telling/Script.h"

#include <string>
#include <vector>

struct SecretPlaceInfo;

// A dungeon or a rift, and what it has to give. It is a plain value: a script may keep it across a battle or
// a checkpoint.
class SecretPlace
{
public:
    explicit SecretPlace(SecretPlaceIndex index_) : index(index_), level(GetSecretPlaceLevel(index_)) {}

    SecretPlaceIndex index;
    int level; // 1 to 5

    static constexpr int stepTime = 5;        // steps of game time, for each new lot
    static constexpr int refreshInterval = 5; // days
    static constexpr const char* themes = "副本音乐";

    static int GetSecretPlaceLevel(SecretPlaceIndex index);
    bool IsRift() const;
    bool IsAmong(const std::vector<SecretPlaceIndex>& dungeons) const;
    // "" if dungeons.tsv has no name for it, as for rifts.
    static std::string GetName(SecretPlaceIndex index);
    // In the colour that stands out. Nobody calls it yet.
    static std::string GetConspicuousName(SecretPlaceIndex index);
    // Days until its extra rewards come again; 0 or less when they can be had. The game doesn't give any yet.
    static int CheckRefreshTime(const SecretPlaceInfo& placeInfo);
    // The tile of the world map to which the party returns from its present dungeon. May also turn the
    // party, as dungeon_exits.tsv says.
    static GridPos GetSecretPlacePos();

    // The run's record of it. Don't keep the reference across a wait. The scene follows the lots and
    // `rewardsProcess` by itself.
    SecretPlaceInfo& Info() const;
    // Draws the foes of a battle lot, anew with each call. Null if the dungeon has none of this grade; a
    // fight against Null counts as lost.
    GameEventType DrawFoes(EnemyGrade grade) const;
    // The reward progress for a victory, in hundredths of a card. UpdateRewardProcess adds it to the record.
    static int ProgressFor(EnemyGrade grade);
    void UpdateRewardProcess(EnemyGrade grade) const;

    // Each call draws a new bundle, and hands out nothing. Where there is nothing to draw it is empty. Nobody
    // calls the functions for gold, dust and breakthrough stones yet.
    GameRewards GetRewards(SecretPlaceRewardType type) const;
    GameRewards GetGoldRewards() const { return GetRewards(SecretPlaceRewardType::金钱); }
    GameRewards GetEquipmentRewards() const { return GetRewards(SecretPlaceRewardType::装备); }
    GameRewards GetSoulStoneRewards() const { return GetRewards(SecretPlaceRewardType::魂石); }
    GameRewards GetEquipmentFragmentRewards() const { return GetRewards(SecretPlaceRewardType::灵力粉尘); }
    GameRewards GetSoulStoneFragmentRewards() const { return GetRewards(SecretPlaceRewardType::魂石碎片); }
    GameRewards GetIronOreRewards() const { return GetRewards(SecretPlaceRewardType::强化石); }
    GameRewards GetExpPillRewards() const { return GetRewards(SecretPlaceRewardType::经验丹); }
    GameRewards GetSkillBookRewards() const { return GetRewards(SecretPlaceRewardType::技能书); }
    GameRewards GetBreakthroughStoneRewards() const { return GetRewards(SecretPlaceRewardType::突破石); }
    GameRewards GetGiftRewards() const { return GetRewards(SecretPlaceRewardType::礼物); }
    GameRewards GetRareRewards() const;
    // Shows a bundle and hands it out when the panel is closed. An empty one shows nothing.
    static Script ShowRewards(GameRewards rewards);

    // The equipment of this grade that the dungeon can give. An item that is listed twice is drawn twice as
    // often.
    std::vector<ItemIndex> GetEquipmentIndexList(int grade) const;
    // `weightList` has the weights of the grades from 1 on. If the dungeon has no equipment of the drawn
    // grade, they return Item_null, nullptr or a shorter list.
    ItemIndex GetRandomEquipmentIndex(const std::vector<int>& weightList) const;
    GameItemPtr GetRandomEquipment(const std::vector<int>& weightList) const;
    std::vector<ItemIndex> GetRandomEquipmentIndexList(const std::vector<int>& weightList, int count) const;

    // Draws what lies under each of the eight cards at the dungeon's end. Empty if dungeon_cards.tsv has no
    // row for the dungeon.
    std::vector<std::vector<GameItemPtr>> DrawCards() const;
    // How many of them may be turned for the progress made so far.
    int CardsEarned() const;
    // The end of a visit: the player turns the cards, then the party leaves, into its city if one is set.
    static Script ShowRewardList(SecretPlaceIndex placeIndex);
};

// Lets the player turn `count` of these cards, at least one, and hands out what lies under them. Answers with
// these rewards when the screen is closed. Without cards it answers at once, with none. Defined in
// dungeon/screens/CardTurnOverCanvas.cpp.
Reply<GameRewards> TurnCards(std::vector<std::vector<GameItemPtr>> cards, int count);
