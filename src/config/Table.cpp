#include "config/Table.h"

#include <charconv>

template <class Number>
static bool ReadNumber(std::string_view cell, Number& value)
{
    const char* end = cell.data() + cell.size();
    Number number{};
    const auto [stop, error] = std::from_chars(cell.data(), end, number);
    const bool good = error == std::errc() && stop == end;
    if (good)
        value = number;
    return good;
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
    const bool good = cell == "yes" || cell == "no";
    if (good)
        value = cell == "yes";
    return good;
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

Table::Table(std::string_view name) : TabbedText("tables/" + std::string(name) + ".tsv")
{
    if (NextRow())
        columns = Cells();
}

std::size_t Table::Place(std::string_view title) const
{
    return static_cast<std::size_t>(std::ranges::find(columns, title) - columns.begin());
}

std::set<std::string> Table::Names(const std::vector<std::string_view>& keys) const
{
    std::string rest;
    for (const std::string_view column : keys.empty() ? columns : keys)
        if (keys.empty() || column != keys.front())
            rest.append(" ").append(Cell(Place(column)));
    std::set<std::string> names;
    std::string_view things = keys.empty() ? "" : Cell(Place(keys.front()));
    for (std::string_view thing = NextWord(things); !thing.empty(); thing = NextWord(things))
        names.insert(std::string(thing) + rest);
    if (names.empty())
        names.insert(rest);
    return names;
}

std::string Table::Twin(const std::vector<std::string_view>& keys) const
{
    for (const std::string& name : Names(keys))
        if (kept.contains(name))
            return keys.empty() ? "a copy of a row above" : "there is a row already for " + name;
    return {};
}

void NameMissingNumbers(std::string_view name, std::string_view column)
{
    Table table(name);
    const std::size_t text = table.Place("text");
    while (table.NextRow())
        for (const std::string_view number : {"V1", "V2", "V3", "V4", "V5", "V6"})
        {
            const std::string_view cell = column.empty() ? number : column;
            const bool isTold = table.Cell(text).find(std::string(number) + "]") != std::string_view::npos;
            if (isTold && table.Cell(table.Place(cell)).empty())
                table.Refuse(cell, "the text tells this number, but the cell is empty");
        }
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
