#pragma once

#include "config/Names.h"

#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// How the text of a table's cell becomes a value; false refuses it. An own type joins in with
// an overload beside its declaration. An empty cell is never read: its field keeps its default.
bool ReadCell(std::string_view cell, int& value);
bool ReadCell(std::string_view cell, float& value);
// "yes" or "no".
bool ReadCell(std::string_view cell, bool& value);
// "\n" in the text breaks the line.
bool ReadCell(std::string_view cell, std::string& value);

// The next word of a cell, cut off its front; "" at the end.
std::string_view NextWord(std::string_view& cell);

template <class Enum>
requires std::is_enum_v<Enum>
bool ReadCell(std::string_view cell, Enum& value)
{
    const std::optional<Enum> member = Parse<Enum>(cell);
    if (member)
        value = *member;
    return member.has_value();
}

// A list: its parts stand apart by blanks.
template <class Part>
bool ReadCell(std::string_view cell, std::vector<Part>& value)
{
    value.clear();
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        Part part{};
        if (!ReadCell(word, part))
            return false;
        value.push_back(std::move(part));
    }
    return true;
}

// A column of a table and the field it fills: {"price", &Ware::price}, or a function that finds
// the field in the row.
template <class Row>
struct Column
{
    template <class Field>
    Column(std::string_view title, Field field)
        : name(title),
          read([field](std::string_view cell, Row& row) { return ReadCell(cell, std::invoke(field, row)); })
    {
    }

    std::string_view name;
    std::function<bool(std::string_view cell, Row& row)> read;
};

// The cells of a file in assets/tables. ReadTable makes rows of them.
class Table
{
public:
    // Without folder and ending.
    explicit Table(std::string_view name);
    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;

    const std::vector<std::string_view>& Columns() const { return columns; }
    bool NextRow();
    // "" where the row ends before the column.
    std::string_view Cell(std::size_t column) const;
    // Logs what is wrong here.
    void Refuse(std::string_view column, std::string_view problem) const;

private:
    bool NextLine();

    std::string file;
    std::string text;
    std::size_t position = 0;
    int line = 0;
    std::vector<std::string_view> columns;
    std::vector<std::string_view> cells;
};

// The rows of a table: cells parted by tabs, the names of the columns in the first line, remarks
// behind "#". A row that can't be understood is logged with its place and left out. The check
// says what is wrong with a row as a whole, or "".
template <class Row>
std::vector<Row> ReadTable(std::string_view name, const std::vector<Column<Row>>& columns,
                           const std::function<std::string(const Row&)>& check = {})
{
    Table table(name);
    std::vector<const Column<Row>*> present;
    for (const std::string_view title : table.Columns())
    {
        const auto known = std::ranges::find(columns, title, &Column<Row>::name);
        present.push_back(known == columns.end() ? nullptr : &*known);
        if (!present.back())
            table.Refuse(title, "no such column");
    }

    const auto fill = [&](Row& row)
    {
        for (std::size_t i = 0; i < present.size(); i++)
        {
            const std::string_view cell = table.Cell(i);
            if (!present[i] || cell.empty() || present[i]->read(cell, row))
                continue;
            table.Refuse(present[i]->name, "can't read \"" + std::string(cell) + "\"");
            return false;
        }
        const std::string problem = check ? check(row) : "";
        if (!problem.empty())
            table.Refuse("", problem);
        return problem.empty();
    };

    std::vector<Row> rows;
    while (table.NextRow())
    {
        Row row{};
        if (fill(row))
            rows.push_back(std::move(row));
    }
    return rows;
}
