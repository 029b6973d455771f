#include "config/Table.h"

#include "Log.h"
#include "Resources.h"

#include <charconv>

template <class Number>
static bool ReadNumber(std::string_view cell, Number& value)
{
    const char* end = cell.data() + cell.size();
    const auto [stop, error] = std::from_chars(cell.data(), end, value);
    return error == std::errc() && stop == end;
}

bool ReadCell(std::string_view cell, int& value)
{
    return ReadNumber(cell, value);
}

bool ReadCell(std::string_view cell, float& value)
{
    return ReadNumber(cell, value);
}

bool ReadCell(std::string_view cell, bool& value)
{
    value = cell == "yes";
    return value || cell == "no";
}

bool ReadCell(std::string_view cell, std::string& value)
{
    value = cell;
    for (std::size_t at = 0; (at = value.find("\\n", at)) != std::string::npos; at++)
        value.replace(at, 2, "\n");
    return true;
}

std::string_view NextWord(std::string_view& cell)
{
    cell.remove_prefix(std::min(cell.find_first_not_of(' '), cell.size()));
    const std::string_view word = cell.substr(0, cell.find(' '));
    cell.remove_prefix(word.size());
    return word;
}

// Spreadsheets put some cells in quotes when they save them.
static std::string_view Unquoted(std::string_view cell)
{
    const bool quoted = cell.size() > 1 && cell.front() == '"' && cell.back() == '"';
    return quoted ? cell.substr(1, cell.size() - 2) : cell;
}

Table::Table(std::string_view name)
    : file("tables/" + std::string(name) + ".tsv"), text(stage::Resources::Text(file))
{
    // And some begin the file with a mark of their own.
    if (text.starts_with("\xEF\xBB\xBF"))
        position = 3;
    if (NextRow())
        columns = cells;
}

std::size_t Table::Place(std::string_view title) const
{
    return static_cast<std::size_t>(std::ranges::find(columns, title) - columns.begin());
}

std::string_view Table::Cell(std::size_t column) const
{
    return column < cells.size() ? cells[column] : std::string_view();
}

void Table::Refuse(std::string_view column, std::string_view problem) const
{
    stage::Log::Error(file, ":", line, ": ", column, column.empty() ? "" : ": ", problem);
}

// Cuts the next line that says something into its cells.
bool Table::NextRow()
{
    while (position < text.size())
    {
        std::string_view rest = std::string_view(text).substr(position);
        rest = rest.substr(0, rest.find('\n'));
        position += rest.size() + 1;
        line++;
        if (rest.ends_with('\r'))
            rest.remove_suffix(1);
        if (rest.find_first_not_of("\t ") == rest.npos || rest.front() == '#')
            continue;

        cells.clear();
        for (std::size_t tab = 0; tab != rest.npos; rest.remove_prefix(tab == rest.npos ? 0 : tab + 1))
        {
            tab = rest.find('\t');
            cells.push_back(Unquoted(rest.substr(0, tab)));
        }
        return true;
    }
    return false;
}

std::vector<void (*)()>& ReadAtStart::Readers()
{
    static std::vector<void (*)()> readers;
    return readers;
}

void ReadAtStart::All()
{
    for (const auto read : Readers())
        read();
}
