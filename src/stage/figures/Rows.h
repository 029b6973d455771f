#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// Parts of a text between separators; empty ones count.
std::vector<std::string> Split(std::string_view text, char separator);

// All rows of a TabbedText, the header first. Each is cut or filled up to the header's length, or to
// `columns` if that is more.
std::vector<std::vector<std::string>> Rows(const std::string& path, std::size_t columns = 1);

// Text that isn't wholly a number is logged with `where`, and read as far as it is one. "" is 0.
float NumberIn(const std::string& text, std::string_view where);

} // namespace stage
