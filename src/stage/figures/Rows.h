#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// Parts of a text between separators; empty ones count.
std::vector<std::string> Split(std::string_view text, char separator);

// All rows of a TabbedText, the header first, each as long as that and no shorter than `columns`.
std::vector<std::vector<std::string>> Rows(const std::string& path, std::size_t columns = 1);

// What isn't a number to its last letter is logged with its place, and read as far as it goes. "" is 0.
float NumberIn(const std::string& text, std::string_view where);

} // namespace stage
