#include "Settings.h"

#include "Files.h"
#include "Log.h"
#include "Time.h"

#include <charconv>
#include <cmath>
#include <map>
#include <optional>
#include <sstream>
#include <string>

namespace stage
{

namespace
{

constexpr const char* file = "settings.txt";

using Values = std::map<std::string, std::string, std::less<>>;

// One "key value" a line. A damaged line loses its own key and no other.
Values ReadFile()
{
    Values values;
    std::istringstream lines(Files::Read(file).value_or(""));
    for (std::string line; std::getline(lines, line);)
    {
        const std::size_t space = line.find(' ');
        if (space != std::string::npos && space > 0 && space + 1 < line.size())
            values[line.substr(0, space)] = line.substr(space + 1);
        else if (!line.empty())
            Log::Warning("settings: a line can't be read: ", line);
    }
    return values;
}

Values& TheValues()
{
    static Values values = ReadFile();
    return values;
}

template <class Number>
Number Get(std::string_view key, Number otherwise)
{
    const auto found = TheValues().find(key);
    if (found == TheValues().end())
        return otherwise;
    const std::string& text = found->second;
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc{} && end == text.data() + text.size() ? number : otherwise;
}

std::string Text()
{
    std::string text;
    for (const auto& [key, value] : TheValues())
        text += key + " " + value + "\n";
    return text;
}

// When the last change was stored; empty once it is safe from a power cut.
std::optional<double> changed;

// Doesn't wait for the disk: while a slider is dragged this may run in every frame.
void Store()
{
    Files::WriteCache(file, Text());
    changed = Time::Now();
}

template <class Number>
void Set(std::string_view key, Number number)
{
    char text[32];
    const auto [end, error] = std::to_chars(text, text + sizeof text, number);
    std::string& value = TheValues()[std::string(key)];
    if (value == std::string_view(text, end))
        return;
    value.assign(text, end);
    Store();
}

} // namespace

int Settings::GetInt(std::string_view key, int otherwise)
{
    return Get(key, otherwise);
}

float Settings::GetFloat(std::string_view key, float otherwise)
{
    const float value = Get(key, otherwise);
    return std::isfinite(value) ? value : otherwise;
}

void Settings::SetInt(std::string_view key, int value)
{
    Set(key, value);
}

void Settings::SetFloat(std::string_view key, float value)
{
    Set(key, value);
}

void Settings::Delete(std::string_view key)
{
    const auto found = TheValues().find(key);
    if (found == TheValues().end())
        return;
    TheValues().erase(found);
    Store();
}

void Settings::Reload()
{
    TheValues() = ReadFile();
    changed.reset();
}

void Settings::EndFrame()
{
    if (!changed || Time::Now() < *changed + 1)
        return;
    changed.reset();
    Files::Write(file, Text());
}

} // namespace stage
