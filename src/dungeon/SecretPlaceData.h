#pragma once

#include "config/Names.h"
#include "foundation/GridPos.h"
#include "foundation/OrderedMap.h"
#include "model/GameItem.h"
#include "model/GameState.h"

#include <limits>
#include <map>
#include <optional>

class GameActor;
class SecretPlace;

// A boon picked up in a dungeon, held until the party leaves it.
struct SecretPlaceBuff
{
    SecretPlaceBuffIndex buffIndex{};
    std::shared_ptr<GameState> state; // that it lays on the party
    float value1 = 0, value2 = 0, value3 = 0;

    // Four of different kinds, each with its strength rolled.
    static std::vector<SecretPlaceBuff> DrawOffer(const SecretPlace& place);
    // Rolls its values for a dungeon of this level, and makes its state.
    void CreateState(int level);
    // "" without a state.
    std::string GetDescription() const;
    // The reward progress that picking it brings.
    int Progress() const;
    // Gives the state to those actors for whom it is meant. Call it when a battle begins.
    void BattlerStart(const std::vector<GameActor*>& actors) const;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"buffIndex", &SecretPlaceBuff::buffIndex},
                      Saved{"state", &SecretPlaceBuff::state}, Saved{"value1", &SecretPlaceBuff::value1},
                      Saved{"value2", &SecretPlaceBuff::value2}, Saved{"value3", &SecretPlaceBuff::value3});
    }
};

// The dungeon that the party is in.
struct SecretPlaceData
{
    // For a party that hasn't been placed yet.
    static constexpr int nowhere = std::numeric_limits<int>::max();

    SecretPlaceIndex index{};
    int subType = -1; // which layout of a rift
    GridPos currentLotPos{nowhere, nowhere};
    std::vector<SecretPlaceBuff> secretPlaceBuffs;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"index", &SecretPlaceData::index}, Saved{"subType", &SecretPlaceData::subType},
                      Saved{"currentLotPos", &SecretPlaceData::currentLotPos},
                      Saved{"secretPlaceBuffs", &SecretPlaceData::secretPlaceBuffs});
    }
};

struct BlindBoxData
{
    GameItemPtr gameItem; // none once it is open
    bool isOpen = false;

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"gameItem", &BlindBoxData::gameItem}, Saved{"isOpen", &BlindBoxData::isOpen});
    }
};

// What became of one lot during this visit.
struct SecretPlaceLotData
{
    SecretPlaceLotType type{};
    int exploreState = 0; // 1 revealed, 2 explored
    // `dataValue1` is the GameTaskIndex of 任务, the ItemIndex of 材料, and how often the party has used
    // 恢复 or a reforge station. Nobody uses `dataValue2` yet.
    int dataValue1 = 0, dataValue2 = 0;
    std::optional<std::vector<BlindBoxData>> blindBoxes;
    std::optional<GameItemList> gameItems; // wares of 黑市商人

    static constexpr auto SavedFields()
    {
        using Lot = SecretPlaceLotData;
        return Fields(Saved{"type", &Lot::type}, Saved{"exploreState", &Lot::exploreState},
                      Saved{"dataValue1", &Lot::dataValue1}, Saved{"dataValue2", &Lot::dataValue2},
                      Saved{"blindBoxes", &Lot::blindBoxes}, Saved{"gameItems", &Lot::gameItems});
    }
};

// The run's record of a dungeon. When the party leaves, all but `extraRewardTime` begins anew.
struct SecretPlaceInfo
{
    int extraRewardTime = 0;  // GameParty::Time() at the last extra rewards
    int rewardsProcess = 100; // a hundred for each card at its end
    int progressSeen = 100;   // what the player has seen of it; not saved
    OrderedMap<GridPos, SecretPlaceLotData> lotDatas;
    // Empty lots for the cells that the layout has gained since the visit was saved. They aren't saved.
    std::map<GridPos, SecretPlaceLotData> unsavedLots;

    bool HasLot(GridPos pos) const { return lotDatas.contains(pos) || unsavedLots.contains(pos); }

    void ClearLotDatas()
    {
        lotDatas.clear();
        unsavedLots.clear();
        rewardsProcess = progressSeen = 100;
    }

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"extraRewardTime", &SecretPlaceInfo::extraRewardTime},
                      Saved{"rewardsProcess", &SecretPlaceInfo::rewardsProcess},
                      Saved{"lotDatas", &SecretPlaceInfo::lotDatas});
    }
    void Loaded() { progressSeen = rewardsProcess; }
};
