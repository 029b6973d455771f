#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// A tab-separated file of the resources, read row by row. Blank lines and those that begin with # are passed
// over; carriage returns, quotes around a cell and a byte-order mark, which spreadsheets add, are dropped.
class TabbedText
{
public:
    // A file that can't be read is logged and has no rows.
    explicit TabbedText(std::string path_);
    TabbedText(const TabbedText&) = delete;
    TabbedText& operator=(const TabbedText&) = delete;

    // False at the end of the file.
    bool NextRow();
    // Those of the present row. Their text lasts as long as this does.
    const std::vector<std::string_view>& Cells() const { return cells; }
    // "" where the row ends before the column.
    std::string_view Cell(std::size_t column) const;
    // Logs what is wrong with the present row, with file and line. The column may be "".
    void Refuse(std::string_view column, std::string_view problem) const;

private:
    std::string path;
    std::string text;
    std::size_t position = 0;
    int line = 0;
    std::vector<std::string_view> cells;
};

} // namespace stage
