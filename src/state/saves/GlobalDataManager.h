#pragma once

#include "state/progress/SettlementData.h"

// What outlives every run: the record of those that were finished, in a file beside the saves.
class GlobalDataManager
{
public:
    // As it was last read, or read anew.
    static GlobalData& GetGlobalData(bool regetFlag = false);
    // Nullptr if there is none, or it is somebody else's.
    static const SettlementData* GetSettlementData(const std::string& saveID);
    // All that the trials of this player's runs have left.
    static GameItemList GetTrialItems();
    // The best of this player's runs.
    static int GetGameScore();
    // Keeps the better of two records of the running game, and every trial's piece.
    static void SettleSaveData(SettlementData settlementData);
    static bool Save(const GlobalData& globalData);
    // Any run, whoever played it.
    static bool DidPassGame() { return !GetGlobalData().dataDic.empty(); }

private:
    static inline std::unique_ptr<GlobalData> currentGlobalData;
};
