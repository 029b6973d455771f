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

} // namespace stage
