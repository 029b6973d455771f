#include "state/saves/AutoSaves.h"

#include "Application.h"
#include "foundation/ThreadManager.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveFiles.h"

#include <algorithm>
#include <charconv>
#include <set>

using SaveFiles::autoSaveDirPath;
using SaveFiles::saveFileSuffix;
using stage::Files;

namespace
{

const std::string autoSaveFile = "archive_auto_"; // how their names begin

// 0 for a copy: its name has no number, or one that is too small or too large for a time.
std::int64_t TimeOf(const std::string& file)
{
    constexpr std::int64_t earliest = 100'000'000'000'000'000, latest = 30 * earliest; // years 317 and 9507
    std::int64_t time = 0;
    const char* rest =
        std::from_chars(file.c_str() + autoSaveFile.size(), file.c_str() + file.size(), time).ptr;
    return rest == saveFileSuffix && time >= earliest && time < latest ? time : 0;
}

StoredSave At(std::int64_t time)
{
    return AutoSaves::Named(autoSaveFile + std::to_string(time) + saveFileSuffix);
}

// The autosaves found so far, the newest first. A save is read in full before an older one is deleted for it,
// or it is marked as the way back. If it can't be loaded, it leaves the list.
class Found
{
public:
    explicit Found(std::size_t kept_) : kept(kept_) {}

    std::vector<SaveDataPreview> list;

    bool IsFull() const { return list.size() >= kept; }
    // Whether an older save has to stay: none replaces it, or too many newer ones have left the list.
    bool Needs(const SaveDataPreview& older)
    {
        return !Newest(older.uuid, !older.inRift, older.gameDuration) || !IsFull();
    }
    // Marks the newest save from outside a rift: for the present run if it is in a rift, and for each run
    // whose newest save is in one.
    void MarkWaysBack()
    {
        std::set<std::string> seen, locked;
        if (GameParty::partyData->IsInRift())
            locked.insert(GameParty::partyData->uuid);
        for (const SaveDataPreview& save : list)
            if (seen.insert(save.uuid).second && save.inRift)
                locked.insert(save.uuid);
        for (const std::string& run : locked)
            if (SaveDataPreview* wayBack = Newest(run, true))
                wayBack->isWayBack = true;
    }

private:
    // The newest of a run with at least so many seconds of play.
    SaveDataPreview* Newest(const std::string& run, bool fromOutside, int duration = 0)
    {
        for (auto save = list.begin(); save != list.end();)
            if (save->uuid != run || (fromOutside && save->inRift) || save->gameDuration < duration)
                ++save;
            else if (CanBeLoaded(save->saveFileName))
                return &*save;
            else
                save = list.erase(save);
        return nullptr;
    }
    bool CanBeLoaded(const std::string& file)
    {
        if (!loadable.contains(file) && AutoSaves::Named(file).Read())
            loadable.insert(file);
        return loadable.contains(file);
    }

    std::set<std::string> loadable;
    const std::size_t kept;
};

} // namespace

AutoSaves::Place::Place() : time(stage::Application::Ticks())
{
    for (const std::string& file : Files::List(autoSaveDirPath, autoSaveFile, saveFileSuffix))
        time = std::max(time, TimeOf(file) + 1);
}

bool AutoSaves::Place::Store(PreparedSave save)
{
    bool stored = false;
    Files::WhileLocked(
        [&]
        {
            while (!isMine && At(time).Exists())
                time++;
            stored = At(time).Write(std::move(save));
        });
    isMine |= stored;
    return stored;
}

StoredSave AutoSaves::Named(const std::string& file)
{
    return StoredSave(autoSaveDirPath + file);
}

std::vector<SaveDataPreview> AutoSaves::List(std::size_t kept)
{
    // Waits for an autosave that is still being written, and deletes what a crash has left half written.
    ThreadManager::Wait();
    for (const std::string& file : Files::List(autoSaveDirPath, autoSaveFile, ".new"))
        Files::Delete(autoSaveDirPath + file);
    std::vector<std::string> files = Files::List(autoSaveDirPath, autoSaveFile, saveFileSuffix);
    std::ranges::sort(files, std::greater(), TimeOf);
    Found found(kept);
    for (const std::string& file : files)
    {
        const StoredSave save = Named(file);
        const std::int64_t time = TimeOf(file);
        const bool isOld = time > 0 && found.IsFull();
        auto preview = save.Preview();
        if (isOld && (preview ? !found.Needs(*preview) : save.IsBroken()))
            save.Delete();
        else if (preview)
        {
            preview->saveTime = time;
            found.list.push_back(std::move(*preview));
        }
    }
    found.MarkWaysBack();
    return std::move(found.list);
}
