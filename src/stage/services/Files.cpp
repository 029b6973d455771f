#include "Files.h"

#include "FreshMemory.h"
#include "Log.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

namespace stage
{

namespace fs = std::filesystem;

namespace
{

// Without $HOME the system's user list is asked, since nobody would look for saves in the folder that the
// program was started in.
fs::path Home()
{
    const char* home = std::getenv("HOME");
    if (home && *home)
        return home;
    const passwd* user = ::getpwuid(::getuid());
    return user ? user->pw_dir : ".";
}

// A relative $XDG_DATA_HOME doesn't count, as its standard asks.
fs::path DefaultFolder()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    return data && *data == '/' ? fs::path(data) / "dengying" : Home() / ".local/share/dengying";
}

fs::path& Folder()
{
    static fs::path folder = DefaultFolder();
    return folder;
}

fs::path At(std::string_view path)
{
    return Folder() / fs::path(path);
}

bool Refuse(std::string_view what, const fs::path& file, std::string_view reason)
{
    Log::Error(what, " failed: ", file.string(), ": ", reason);
    return false;
}

// Everything written and, if it shall last, on the disk.
bool Store(const fs::path& file, std::string_view content, bool lasting)
{
    const int descriptor = ::open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (descriptor < 0)
        return false;
    bool good = true;
    while (good && !content.empty())
    {
        const ssize_t written = ::write(descriptor, content.data(), content.size());
        if (written >= 0)
            content.remove_prefix(static_cast<std::size_t>(written));
        else
            good = errno == EINTR;
    }
    good = good && (!lasting || ::fsync(descriptor) == 0);
    const int reason = errno;
    const bool closed = ::close(descriptor) == 0;
    if (!good)
        errno = reason;
    return good && closed;
}

// Locks a folder: another thread or process that locks it waits until this is destroyed or the process dies.
// A thread that holds the folder may lock it again.
class HeldFolder
{
public:
    explicit HeldFolder(const fs::path& folder)
        : descriptor(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC))
    {
        const bool isMine = std::ranges::any_of(held,
                                                [&](const fs::path& mine)
                                                {
                                                    std::error_code ignored;
                                                    return fs::equivalent(mine, folder, ignored);
                                                });
        held.push_back(folder);
        while (!isMine && descriptor >= 0 && ::flock(descriptor, LOCK_EX) != 0 && errno == EINTR)
            continue;
    }
    ~HeldFolder()
    {
        held.pop_back();
        if (descriptor >= 0)
            ::close(descriptor);
    }
    HeldFolder(const HeldFolder&) = delete;
    HeldFolder& operator=(const HeldFolder&) = delete;

    // A rename is lasting once the folder itself is on the disk.
    void Store() const
    {
        if (descriptor >= 0)
            ::fsync(descriptor);
    }

private:
    static inline thread_local std::vector<fs::path> held;
    const int descriptor;
};

bool Write(const fs::path& file, std::string_view content, bool lasting)
{
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    if (error)
        return Refuse("writing", file, error.message());
    const HeldFolder folder(file.parent_path());
    fs::path fresh = file;
    fresh += ".new";
    if (!Store(fresh, content, lasting))
    {
        const std::string reason = std::strerror(errno);
        fs::remove(fresh, error);
        return Refuse("writing", file, reason);
    }
    fs::rename(fresh, file, error);
    if (error)
    {
        const std::string reason = error.message();
        fs::remove(fresh, error);
        return Refuse("writing", file, reason);
    }
    if (lasting)
        folder.Store();
    return true;
}

} // namespace

std::string Files::DataFolder()
{
    return Folder().string();
}

void Files::SetDataFolder(const std::string& folder)
{
    Folder() = folder;
}

bool Files::Exists(std::string_view path)
{
    std::error_code ignored;
    return fs::exists(At(path), ignored);
}

std::int64_t Files::Size(std::string_view path)
{
    std::error_code ignored;
    return static_cast<std::int64_t>(fs::file_size(At(path), ignored));
}

bool Files::IsNewer(std::string_view path, std::string_view other)
{
    std::error_code ignored;
    return fs::last_write_time(At(path), ignored) > fs::last_write_time(At(other), ignored);
}

std::optional<std::string> Files::Read(std::string_view path)
{
    if (!Exists(path))
        return std::nullopt;
    std::ifstream stream(At(path), std::ios::binary | std::ios::ate);
    if (std::error_code ignored; stream && fs::is_regular_file(At(path), ignored))
    {
        const auto size = static_cast<std::size_t>(stream.tellg());
        std::string content;
        content.reserve(size);
        PrepareToFill(content.data(), size);
        content.resize(size);
        stream.seekg(0);
        if (stream.read(content.data(), static_cast<std::streamsize>(content.size())))
            return content;
    }
    Refuse("reading", At(path), std::strerror(errno));
    return std::nullopt;
}

bool Files::Write(std::string_view path, std::string_view content)
{
    return stage::Write(At(path), content, true);
}

bool Files::WriteCache(std::string_view path, std::string_view content)
{
    return stage::Write(At(path), content, false);
}

bool Files::Rename(std::string_view from, std::string_view to)
{
    std::error_code error;
    fs::create_directories(At(to).parent_path(), error);
    const HeldFolder folder(At(to).parent_path());
    fs::rename(At(from), At(to), error);
    if (error)
        return Refuse("renaming", At(from), error.message());
    folder.Store();
    return true;
}

bool Files::Delete(std::string_view path)
{
    const HeldFolder folder(At(path).parent_path());
    std::error_code error;
    fs::remove(At(path), error);
    return !error || Refuse("deleting", At(path), error.message());
}

void Files::WhileLocked(const std::function<void()>& work)
{
    std::error_code ignored;
    fs::create_directories(Folder(), ignored);
    const HeldFolder turn(Folder());
    work();
}

std::vector<std::string> Files::List(std::string_view folder, std::string_view begin, std::string_view end)
{
    std::vector<std::string> names;
    std::error_code ignored;
    for (const auto& entry : fs::directory_iterator(At(folder), ignored))
        if (const std::string name = entry.path().filename().string();
            name.starts_with(begin) && name.ends_with(end) && name.size() >= begin.size() + end.size())
            names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}

} // namespace stage
