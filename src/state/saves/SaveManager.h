#pragma once

#include "foundation/Action.h"
#include "state/saves/SaveDataPreview.h"
#include "state/saves/SaveFiles.h"

#include <optional>
#include <vector>

struct SaveData;

// The game's files: numbered slots, the newest autosaves, and beside each a preview for the lists. A save is
// either whole or not there. If saving fails, or there is no account or no party, the old file stays and the
// function returns false.
class SaveManager
{
public:
    // The number of slots, and of the newest autosaves that are kept whichever run they belong to.
    static constexpr int maxSaveCount = 30;
    static constexpr const char* rootDirPath = SaveFiles::rootDirPath;
    // Ticks of the last autosave, or of when play began.
    static inline std::int64_t autoSaveTicks = 0;

    // The running game, to be written at once: it is no copy, but shares the live stores.
    static SaveData CreateSaveData();

    // Saves into a slot, 0 to 29. If that succeeds, quick saves go there from now on.
    static bool SaveGame(int index);
    static bool AutoSaveData();
    // Saves a run that is left at any moment. In the middle of a story, it saves the run as it was before
    // the step that led into the story, with the story's gains so far (state/StoryGains.h), so that the
    // story can be told again to its end. Panels that show gains count as read (GainPanel).
    // KeepForClosing records the run before a story; a script calls it when it begins or goes on while no
    // other runs (Script::BeforeTelling). ForgetStory drops that record when the player is free again, has
    // won, or leaves the run. Going back to a checkpoint doesn't end the story.
    static bool SaveForClosing();
    static void KeepForClosing();
    static void ForgetStory();
    // Leaves the running game for another one, the title or the desktop, once it is saved. If saving fails,
    // it asks `question`, whether to leave all the same. A second call meanwhile leaves without asking.
    static void SaveAndLeave(const std::string& question, Action<> leave);
    static void SaveAndGoToTitle();
    // To be called in every frame in which the game may be saved. Saves every five minutes. Only the text is
    // made at once; a background thread enciphers and writes it.
    static void CheckAutoSave();
    // Saves into the run's slot, or the first free one, or else as an autosave. A toast tells the result.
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
    // The newest first. Deletes those that nobody needs any more (AutoSaves::List).
    static std::vector<SaveDataPreview> GetAutoSaveDataPreivews();

    // As SaveFiles::Write and Read.
    template <class Record>
    static bool SaveObjectToFile(const Record& record, const std::string& filePath)
    {
        return SaveFiles::Write(record, filePath);
    }
    template <class Record>
    static std::unique_ptr<Record> GetOjectFromFile(const std::string& filePath)
    {
        return SaveFiles::Read<Record>(filePath);
    }
};
