#include "Rows.h"

#include "Log.h"
#include "TabbedText.h"

#include <algorithm>
#include <cstdlib>

namespace stage
{

std::vector<std::string> Split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}

std::vector<std::vector<std::string>> Rows(const std::string& path, std::size_t columns)
{
    std::vector<std::vector<std::string>> rows;
    for (TabbedText text(path); text.NextRow();)
    {
        rows.emplace_back(text.Cells().begin(), text.Cells().end());
        rows.back().resize(std::max(columns, rows.front().size()));
    }
    return rows;
}

float NumberIn(const std::string& text, std::string_view where)
{
    char* end = nullptr;
    const float number = std::strtof(text.c_str(), &end);
    if (end != text.c_str() + text.size())
        Log::Error(where, ": this is no number: ", text);
    return number;
}

} // namespace stage
