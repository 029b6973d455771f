#include "Log.h"

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>
#include <sys/file.h>

namespace stage
{

namespace
{

struct Close
{
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, Close>;

// Every game holds a shared lock on its log; only one that finds itself alone empties it.
File Open(const std::string& path)
{
    File file(std::fopen(path.c_str(), "ae"));
    if (!file)
        return nullptr;
    const int descriptor = ::fileno(file.get());
    const bool shared = ::flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    std::error_code ignored;
    if (!shared)
        std::filesystem::resize_file(path, 0, ignored);
    ::flock(descriptor, LOCK_SH);
    return file;
}

struct Sinks
{
    std::mutex lock;
    File file;
    std::function<void(LogLevel, const std::string&)> listener;
};

Sinks& TheSinks()
{
    static Sinks sinks;
    return sinks;
}

} // namespace

void Log::Write(LogLevel level, const std::string& line)
{
    static const char* const names[] = {"debug", "info", "warning", "error"};
    const char* name = names[static_cast<int>(level)];
    Sinks& sinks = TheSinks();
    const std::lock_guard guard(sinks.lock);
    if (level >= LogLevel::Info)
        std::fprintf(stderr, "%s: %s\n", name, line.c_str());
    if (sinks.file)
    {
        std::fprintf(sinks.file.get(), "%s: %s\n", name, line.c_str());
        std::fflush(sinks.file.get());
    }
    if (sinks.listener)
        sinks.listener(level, line);
}

void Log::ToFile(const std::string& path)
{
    bool failed = false;
    {
        const std::lock_guard guard(TheSinks().lock);
        std::error_code ignored;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
        TheSinks().file.reset();
        TheSinks().file = Open(path);
        failed = !TheSinks().file;
    }
    if (failed)
        Warning("log file can't be written: ", path);
}

void Log::Listen(std::function<void(LogLevel, const std::string&)> listener)
{
    const std::lock_guard guard(TheSinks().lock);
    TheSinks().listener = std::move(listener);
}

} // namespace stage
