#pragma once

#include <functional>
#include <sstream>
#include <string>
#include <string_view>

namespace stage
{

enum class LogLevel
{
    Debug,
    Info,
    Warning,
    Error
};

// What the game notes of itself: to the console (from Info up) and, once a file
// is named, to that file. Callable from every thread.
class Log
{
public:
    template <class... Parts>
    static void Debug(const Parts&... parts)
    {
        Write(LogLevel::Debug, Text(parts...));
    }
    template <class... Parts>
    static void Info(const Parts&... parts)
    {
        Write(LogLevel::Info, Text(parts...));
    }
    template <class... Parts>
    static void Warning(const Parts&... parts)
    {
        Write(LogLevel::Warning, Text(parts...));
    }
    template <class... Parts>
    static void Error(const Parts&... parts)
    {
        Write(LogLevel::Error, Text(parts...));
    }

    static void Write(LogLevel level, const std::string& line);
    // Starts the file anew, unless another game is writing it: then both add to it. One that can't be written
    // is mentioned on the console.
    static void ToFile(const std::string& path);
    // Passes every line on to this listener as well; it replaces the one before. The log is locked meanwhile,
    // so the listener mustn't log.
    static void Listen(std::function<void(LogLevel, const std::string&)> listener);

private:
    template <class... Parts>
    static std::string Text(const Parts&... parts)
    {
        std::ostringstream text;
        (text << ... << parts);
        return text.str();
    }
};

} // namespace stage
