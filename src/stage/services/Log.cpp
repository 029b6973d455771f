#include "Log.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>

namespace stage
{

namespace
{

struct Sinks
{
    std::mutex lock;
    std::ofstream file;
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
    if (sinks.file.is_open())
        sinks.file << name << ": " << line << std::endl;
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
        TheSinks().file = std::ofstream(path);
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
