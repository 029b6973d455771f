#pragma once

#include "state/progress/SettlementData.h"

#include <optional>

// What outlives every run: the record of those that were finished, in a file beside the saves and in a copy
// of it.
class GlobalDataManager
{
public:
    // As it was last read, or read anew. It lasts until the next reading, which most calls below do.
    static GlobalData& GetGlobalData(bool regetFlag = false);
    // A copy of that run's record; nothing if there is none, or it is somebody else's.
    static std::optional<SettlementData> GetSettlementData(const std::string& saveID);
    // All that the trials of this player's runs have left.
    static GameItemList GetTrialItems();
    // The highest score among this account's runs; 0 without any.
    static int GetGameScore();
    // Keeps the better of two records of the running game, and every trial's piece.
    static void SettleSaveData(SettlementData settlementData);
    static bool Save(const GlobalData& globalData);
    // Whose the files here are: the present player's if any of them is, or else whoever has the best run, or
    // the newest save. Without a present player, whose account was lost, the next one is told.
    static std::string FindOwner(const std::string& present);
    // Whether any run was finished, by whichever account.
    static bool DidPassGame() { return !GetGlobalData().dataDic.empty(); }

private:
    static inline std::unique_ptr<GlobalData> currentGlobalData;
};
