#pragma once

#include "state/progress/SettlementData.h"

#include <optional>

// What outlives every run: the record of finished runs, in a file beside the saves and in a copy of it.
class GlobalDataManager
{
public:
    // The record as it was last read, or with `regetFlag` read anew. The reference is valid until the next
    // reading, which most functions below do.
    static GlobalData& GetGlobalData(bool regetFlag = false);
    // A copy of that run's record; nothing if there is none, or it is somebody else's.
    static std::optional<SettlementData> GetSettlementData(const std::string& saveID);
    // All that the trials of this player's runs have left.
    static GameItemList GetTrialItems();
    // The highest score among this account's runs; 0 without any.
    static int GetGameScore();
    // Stores the record of the running game, unless a better one of it is stored. Pieces of trials that only
    // the stored record has are kept.
    static void SettleSaveData(SettlementData settlementData);
    static bool Save(const GlobalData& globalData);
    // The account that the files here belong to: `present` if any of them may be its own, else that of the
    // best run, else that of the newest save; empty without any. If `present` is empty and an account is
    // found, a toast tells that the account file was lost.
    static std::string FindOwner(const std::string& present);
    // Whether any run was finished, by whichever account.
    static bool DidPassGame() { return !GetGlobalData().dataDic.empty(); }

private:
    static inline std::unique_ptr<GlobalData> currentGlobalData;
};
