#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// The player's own files, by paths below the data folder ("UserData/Save"). A file is
// read whole and written whole: after a crash or on a full disk the old one is still
// there, and two games that write at once take turns. Failures are logged with path and reason.
class Files
{
public:
    // By default the system's place for application data; tests name one of their own.
    static std::string DataFolder();
    static void SetDataFolder(const std::string& folder);

    static bool Exists(std::string_view path);
    // In bytes; -1 where there is no such file.
    static std::int64_t Size(std::string_view path);
    // Whether it was written after the other one.
    static bool IsNewer(std::string_view path, std::string_view other);
    // Nothing if it is missing or can't be read; only the latter is logged.
    static std::optional<std::string> Read(std::string_view path);
    // Makes the folders it needs. Safe on the disk when it returns true.
    static bool Write(std::string_view path, std::string_view content);
    // Several times as fast as Write, but after a power cut the file may be the old one or empty: for what
    // can be made again.
    static bool WriteCache(std::string_view path, std::string_view content);
    // Replaces a file that has the new name already.
    static bool Rename(std::string_view from, std::string_view to);
    // True also when it wasn't there.
    static bool Delete(std::string_view path);
    // Runs the work while no other thread or process of the game is inside WhileLocked: for files that are
    // read, changed and written back.
    static void WhileLocked(const std::function<void()>& work);
    // File names in this folder that begin and end so, sorted.
    static std::vector<std::string> List(std::string_view folder, std::string_view begin = {},
                                         std::string_view end = {});
};

} // namespace stage
