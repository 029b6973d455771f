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

// How the text of a table's cell becomes a value; false refuses it. An own type joins in with
// an overload beside its declaration.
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

// A list: its parts stand apart by blanks. A refused one still has those that were understood.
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

// The title of a column that tells the rows apart, alone or with others of this kind.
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
    // One without a field is read elsewhere.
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

// A column whose words name things that must be there.
template <class Row>
Column<Row> Naming(Column<Row> column, std::function<bool(std::string_view word)> isThere)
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
    // Of a column; beyond the last one if there is none of this title.
    std::size_t Place(std::string_view title) const;
    bool IsTooLong() const { return Cells().size() > columns.size(); }
    // What is wrong with the present row if one above, which was kept, says what these columns do; else "".
    // The first may list several things, and none of them can have another row. Without any, all columns
    // count.
    std::string Twin(const std::vector<std::string_view>& keys) const;
    void Keep(const std::vector<std::string_view>& keys) { kept.merge(Names(keys)); }

private:
    std::set<std::string> Names(const std::vector<std::string_view>& keys) const;

    std::vector<std::string_view> columns;
    std::set<std::string> kept;
};

// What is known of each column in the file; nullptr, and logged, for those that aren't.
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

// Logs each row whose text tells a number that it doesn't have: "[V1]" or "[PV1]" stand for its cell V1, or
// for the one that `column` names.
void NameMissingNumbers(std::string_view table, std::string_view column = {});

// What a row is, and so what a wrong cell costs: a rule says something else without one of its cells and is
// left out; a thing has to be there, and loses only the cell.
enum class RowsAre
{
    Rules,
    Things
};

// The one word without which a refused cell could be read, or else all of it.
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

// Fields keep their defaults where the cell is empty; but the subject can't be.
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

// The rows of a table: cells parted by tabs, the names of the columns in the first line, remarks
// behind "#". The first of the columns given here is the subject, what a row is about. What can't be
// understood is logged with its place and left out, and so is a second row with the same keys, as a copy
// leaves it. The check says what is wrong with a row as a whole, or "".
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

// A table is read when somebody first needs it. With one of these beside its reader that is at the latest
// when the game starts, so that a wrong row is named before anybody plays.
class ReadAtStart
{
public:
    explicit ReadAtStart(void (*read)()) { Readers().push_back(read); }
    static void All();

private:
    static std::vector<void (*)()>& Readers();
};
