#pragma once

#include "TabbedText.h"
#include "config/Names.h"

#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Reads a table's cell into a value; false if the text doesn't fit. Other types have an overload beside
// their declaration.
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

// A list whose parts are separated by blanks. If a part is refused, the list still has the others.
template <class Part>
bool ReadCell(std::string_view cell, std::vector<Part>& value)
{
    value.clear();
    bool good = true;
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        Part part{};
        if (ReadCell(word, part))
            value.push_back(std::move(part));
        else
            good = false;
    }
    return good;
}

// Follows members, or functions that find them, from a row to one of its fields.
template <class Value>
Value& FieldOf(Value& value)
{
    return value;
}

template <class Value, class Next, class... Path>
auto& FieldOf(Value& value, Next next, Path... path)
{
    return FieldOf(std::invoke(next, value), path...);
}

// The title of a key column. No two rows may have the same cells in all key columns.
struct Key
{
    std::string_view title;
};

// A column of a table and the way to the field it fills: {"price", &Ware::price}, {Key("name"), &Ware::name}.
template <class Row>
struct Column
{
    template <class... Path>
    Column(Key key, Path... path) : Column(key.title, path...)
    {
        isKey = true;
    }
    // A column without a field is allowed in the file, but read elsewhere.
    template <class... Path>
    Column(std::string_view title, Path... path)
        : name(title), read(
                           [path...](std::string_view cell, Row& row)
                           {
                               if constexpr (sizeof...(path) == 0)
                                   return true;
                               else
                                   return ReadCell(cell, FieldOf(row, path...));
                           })
    {
    }

    std::string_view name;
    bool isKey = false;
    std::function<bool(std::string_view cell, Row& row)> read;
};

// A column that refuses a cell if `isThere` is false for any of its words.
template <class Row>
Column<Row> Checked(Column<Row> column, std::function<bool(std::string_view word)> isThere)
{
    column.read =
        [isThere = std::move(isThere), fill = std::move(column.read)](std::string_view cell, Row& row)
    {
        std::string_view rest = cell;
        for (std::string_view word = NextWord(rest); !word.empty(); word = NextWord(rest))
            if (!isThere(word))
                return false;
        return fill(cell, row);
    };
    return column;
}

// A file in assets/tables, whose first row names the columns. ReadTable makes records of the others.
class Table : public stage::TabbedText
{
public:
    // Without folder and ending.
    explicit Table(std::string_view name);

    const std::vector<std::string_view>& Columns() const { return columns; }
    // The position of a column; Columns().size() if there is none of this title.
    std::size_t Place(std::string_view title) const;
    bool IsTooLong() const { return Cells().size() > columns.size(); }
    // An error text if a kept row above has the same cells in these columns; else "". A row that lists
    // several things in the first of them counts as a row for each. Without keys, all columns are compared.
    std::string Twin(const std::vector<std::string_view>& keys) const;
    void Keep(const std::vector<std::string_view>& keys) { kept.merge(Names(keys)); }

private:
    std::set<std::string> Names(const std::vector<std::string_view>& keys) const;

    std::vector<std::string_view> columns;
    std::set<std::string> kept;
};

// For each column of the file its entry in `columns`; nullptr, with a line in the log, if it has none.
template <class Row>
std::vector<const Column<Row>*> KnownColumns(const Table& table, const std::vector<Column<Row>>& columns)
{
    std::vector<const Column<Row>*> known;
    for (const std::string_view title : table.Columns())
    {
        const auto column = std::ranges::find(columns, title, &Column<Row>::name);
        known.push_back(column == columns.end() ? nullptr : &*column);
        if (!known.back())
            table.Refuse(title, "no such column");
    }
    return known;
}

// Logs each row whose column "text" tells a number that the row lacks. "[V1]" and "[PV1]" in it tell what
// column V1 says, and so on to V6. If `column` is given, that one column holds all of these numbers.
void NameMissingNumbers(std::string_view table, std::string_view column = {});

// What happens to a row with a wrong cell. A rule is left out, since it would mean something else without
// the cell. A thing has to exist, so it only loses the cell, unless that is its name.
enum class RowsAre
{
    Rules,
    Things
};

// The part of a refused cell to name in the log: the one word without which the cell could be read, or else
// all of it.
template <class Row>
std::string_view Misread(const Column<Row>& column, std::string_view cell)
{
    std::string_view rest = cell;
    for (std::string_view word = NextWord(rest); !word.empty(); word = NextWord(rest))
    {
        std::string others(cell.substr(0, cell.size() - rest.size() - word.size()));
        if (Row row{}; column.read(others.append(rest), row))
            return word;
    }
    return cell;
}

// Where a cell is empty, the field keeps its default. Only the subject's cell is read even if it is empty.
template <class Row>
bool ReadRow(const Table& table, const std::vector<const Column<Row>*>& columns, const Column<Row>& subject,
             RowsAre rows, Row& row)
{
    if (table.IsTooLong())
    {
        table.Refuse("", "more cells than columns");
        return false;
    }
    for (std::size_t i = 0; i < columns.size(); i++)
    {
        const std::string_view cell = table.Cell(i);
        const bool open = cell.empty() && columns[i] != &subject;
        if (!columns[i] || open || columns[i]->read(cell, row))
            continue;
        table.Refuse(columns[i]->name, "can't read \"" + std::string(Misread(*columns[i], cell)) + "\"");
        if (rows == RowsAre::Rules || columns[i] == &subject)
            return false;
    }
    return true;
}

// Reads the rows of a table: cells separated by tabs, the names of the columns in the first line, remarks
// behind "#". The first of `columns` is the subject, which a row is about. What can't be read is logged with
// its place and left out, and so is a second row with the same keys. `check` returns what is wrong with a
// row as a whole, or "".
template <class Row>
std::vector<Row> ReadTable(std::string_view name, const std::vector<Column<Row>>& columns,
                           const std::function<std::string(const Row&)>& check = {},
                           RowsAre kind = RowsAre::Rules)
{
    Table table(name);
    const Column<Row>& subject = columns.front();
    const auto known = KnownColumns(table, columns);
    if (std::ranges::find(known, &subject) == known.end())
    {
        table.Refuse(subject.name, "this column is missing");
        return {};
    }

    std::vector<std::string_view> keys;
    for (const Column<Row>& column : columns)
        if (column.isKey)
            keys.push_back(column.name);

    std::vector<Row> rows;
    while (table.NextRow())
    {
        Row row{};
        if (!ReadRow(table, known, subject, kind, row))
            continue;
        std::string problem = table.Twin(keys);
        if (problem.empty() && check)
            problem = check(row);
        if (!problem.empty())
        {
            table.Refuse("", problem);
            continue;
        }
        table.Keep(keys);
        rows.push_back(std::move(row));
    }
    return rows;
}

template <class Row>
std::vector<Row> ReadThings(std::string_view name, const std::vector<Column<Row>>& columns,
                            const std::function<std::string(const Row&)>& check = {})
{
    return ReadTable(name, columns, check, RowsAre::Things);
}

// A table is read when it is first needed. A ReadAtStart beside its reader has it read when the game starts,
// so that wrong rows are logged before anybody plays.
class ReadAtStart
{
public:
    explicit ReadAtStart(void (*read)()) { Readers().push_back(read); }
    static void All();

private:
    static std::vector<void (*)()>& Readers();
};
