#pragma once

#include "state/saves/SaveDataPreview.h"

#include <memory>
#include <optional>
#include <string>

struct SaveData;

// What is written of a save: a copy, which may wait or go to another thread while the game goes on.
struct PreparedSave
{
    explicit PreparedSave(const SaveData& saveData);

    std::string text;
    SaveDataPreview preview;
};

// A save on the disk, and beside it a small preview for the lists. The preview counts only while the save is
// as it was written, and if it has all the fields that previews have by now.
class StoredSave
{
public:
    // The path of the save itself, below the data folder.
    explicit StoredSave(std::string path);

    bool Exists() const;
    // If this fails, the old save stays. May be done on another thread.
    bool Write(PreparedSave save) const;
    // Nullptr if it can't be loaded. `wasRead` tells whether at least the file could be read.
    std::unique_ptr<SaveData> Read(bool* wasRead = nullptr) const;
    // Whether the file can be read, but not loaded. One that can't be read just now, because of a failing
    // disk or missing rights, may be whole.
    bool IsBroken() const;
    // If none counts, makes it from the save and stores it for the next time, since reading the save takes a
    // hundred times as long. Nothing if the save can't be loaded.
    std::optional<SaveDataPreview> Preview() const;
    void Delete() const;

private:
    std::string path, previewPath;
};
