#pragma once

#include "dungeon/SecretPlaceData.h"
#include "foundation/Listeners.h"
#include "model/GameItem.h"

#include <memory>

// The party's record: all that is saved of it besides its people.
struct GamePartyData
{
    int level = 0; // difficulty
    int gold = 0;
    int stamina = 100;
    int prestigeLevel = 1;
    GameItemList itemList;
    std::unique_ptr<SecretPlaceData> secretPlaceData;
};

// The party: its purse and its bag.
class GameParty
{
public:
    static inline std::unique_ptr<GamePartyData> partyData = std::make_unique<GamePartyData>();

    static bool InSecretPlace() { return partyData->secretPlaceData != nullptr; }

    static int Gold() { return partyData->gold; }
    // Pays with what is below 0.
    static void GainGold(int value);
    static float GetPrestigeDiscount();
    static int GetStamina() { return partyData->stamina; }
    static int GetMaxStamina() { return 100 + 10 * (partyData->prestigeLevel - 1); }
    static void GainStamina(int value);

    static GameItemList& ItemList() { return partyData->itemList; }
    static bool Has(const GameItem& item);
    static void GainItem(const GameItemPtr& item) { GainItemList({item}); }
    static void GainItemList(const GameItemList& items);
    static void LoseItem(const GameItemPtr& item) { LoseItemList({item}); }
    static void LoseItem(ItemIndex index, int count) { LoseItem(MakeItem(index, count)); }
    static void LoseItemList(const GameItemList& items);
    static int GetCountOfItem(ItemIndex index);
    static bool IsItemEnough(const GameItemList& items);
    static GameActor* GetEquipmentOwner(const GameItem& item);

    static inline Listeners<int> goldChangeActions;
    static inline Listeners<> itemChangeActions;
};
