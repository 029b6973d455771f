#pragma once

#include "Files.h"
#include "foundation/Action.h"
#include "foundation/GridPos.h"
#include "state/saves/EncryptTool.h"
#include "state/saves/SaveDataPreview.h"
#include "state/saves/SaveFields.h"

#include <optional>
#include <vector>

struct SaveData;

// The game's files: numbered slots, the newest autosaves, and beside each a preview for the lists. A
// file is either whole or not there; what fails, or is asked without an account or a party, leaves the old
// one and is told by the answer.
class SaveManager
{
public:
    // Slots, and the autosaves that are kept whosever they are.
    static constexpr int maxSaveCount = 30;
    static constexpr const char* rootDirPath = "UserData";
    // Ticks of the last autosave, or of when play began.
    static inline std::int64_t autoSaveTicks = 0;

    // The running game, as it is.
    static SaveData CreateSaveData();

    // Saves into a slot, 0 to 29. If that succeeds, quick saves go there from now on.
    static bool SaveGame(int index);
    static bool AutoSaveData();
    // For a run that is left at any moment. In the middle of a story it is saved as it was before the step
    // that led into it, so that the story's end can still be reached, together with what the story has
    // brought by then (state/StoryGains.h). What a panel shows as won, found or bought is taken as read. Each
    // script calls KeepForClosing as it begins or goes on (Script::BeforeTelling). What was kept holds until
    // StoryIsOver, when the player is free again, has won, or begins another run; going back to a checkpoint
    // is a part of the story.
    static bool SaveForClosing();
    static void KeepForClosing();
    static void StoryIsOver();
    // Leaves the running game for another one, the title or the desktop, once it is saved. If that fails it
    // asks, in these words, whether to leave all the same.
    static void SaveAndLeave(const std::string& question, Action<> leave);
    static void SaveAndGoToTitle();
    // Set while a step on the map is being played out: the tile from which it led.
    static inline std::optional<GridPos> steppedFrom;
    // To be called in every frame in which the game may be saved. Saves every five minutes. Only the text is
    // made here; cipher and disk don't hold up the game.
    static void CheckAutoSave();
    // Into the run's slot, or the first free one, and tells the player.
    static void QuicklySeve();

    // Whether a slot holds a file, also one that can't be read.
    static bool IsTaken(int index);
    // Nullptr if there is none that can be read.
    static std::unique_ptr<SaveData> GetSaveData(int index);
    static std::unique_ptr<SaveData> GetAutoSaveData(const SaveDataPreview& saveDataPreview);
    // All slots, read in full; nullptr for each that is empty or can't be read.
    static std::vector<std::unique_ptr<SaveData>> GetAllSaveDatas();
    // Whether any slot can be read, or any autosave is listed.
    static bool CheckSaveFileExsit();
    // By slot; nothing for an empty one, or one that can't be read.
    static std::vector<std::optional<SaveDataPreview>> GetAllSaveDataPreviews();
    // The newest first. Once there are maxSaveCount whole ones it deletes those beyond, but for two of each
    // run: the newest that can be loaded, and the newest such from outside a rift, which is the way back for
    // who is stuck in one. What can't be read just now stays, and so does a copy that a player
    // has made; copies come last.
    static std::vector<SaveDataPreview> GetAutoSaveDataPreivews();

    template <class Record>
    static bool SaveObjectToFile(const Record& record, const std::string& filePath)
    {
        const auto secret = EncryptTool::EncrytString(SerializeObject(record));
        return secret && stage::Files::Write(filePath, *secret);
    }
    // `wasRead` tells a file that makes no sense from one that can't be read just now.
    template <class Record>
    static std::unique_ptr<Record> GetOjectFromFile(const std::string& filePath, bool* wasRead = nullptr)
    {
        auto secret = stage::Files::Read(filePath);
        if (wasRead)
            *wasRead = secret.has_value();
        if (!secret)
            return nullptr;
        auto text = EncryptTool::DecryptString(std::move(*secret));
        auto record = text ? DeserializeObject<Record>(std::move(*text)) : nullptr;
        if (!record)
            stage::Log::Error("读取失败", filePath);
        return record;
    }
};
