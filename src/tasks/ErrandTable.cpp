#include "Find.h"
#include "config/Table.h"
#include "config/names/CityIndex.h"
#include "config/names/ErrandKind.h"
#include "content/EnemyGroup.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/Errand.h"

#include <map>

// Reads errands.tsv: a row tells of a kind of errands, of a person, or of one errand.

namespace
{

struct Row : Errand
{
    std::string name;
};

struct Book
{
    std::map<CharacterIndex, CityIndex> homes;
    std::map<ErrandKind, Errand> kinds;
    std::map<CharacterIndex, Errand> clients;
    std::vector<std::pair<CharacterIndex, Errand>> moves; // of clients who travel
    std::map<GameTaskIndex, Errand> errands;
};

constexpr std::pair<std::string_view, std::string Errand::*> texts[] = {
    {"title", &Errand::title}, {"text", &Errand::text},     {"back", &Errand::back},
    {"offer", &Errand::offer}, {"accept", &Errand::accept}, {"refuse", &Errand::refuse},
    {"there", &Errand::there}, {"thanks", &Errand::thanks}};

std::vector<Column<Row>> Columns()
{
    const auto surely = [](Row& row) -> Condition&
    {
        return row.surely.emplace();
    };
    std::vector<Column<Row>> columns{{Key("name"), &Row::name}, {"number"},
                                     {"kind", &Row::kind},      {"city", &Row::city},
                                     {"weight", &Row::weight},  {Key("when"), &Row::when},
                                     {"surely", surely},        {"wants", &Row::wants},
                                     {"to", &Row::to}};
    for (const auto& [title, text] : texts)
        columns.emplace_back(title, text);
    return columns;
}

// Read ahead, for an errand may lead to somebody whose row stands below it.
std::map<CharacterIndex, CityIndex> ReadHomes()
{
    std::map<CharacterIndex, CityIndex> homes;
    Table table("errands");
    while (table.NextRow())
    {
        const auto person = Parse<CharacterIndex>(table.Cell(table.Place("name")));
        const auto city = Parse<CityIndex>(table.Cell(table.Place("city")));
        if (person && city)
            homes.emplace(*person, *city);
    }
    return homes;
}

// Fills the texts that a row leaves open from another one, if there is one.
void Inherit(Errand& errand, const Errand* from)
{
    for (const auto& [title, text] : texts)
        if (from && (errand.*text).empty())
            errand.*text = from->*text;
}

Errand Completed(Errand errand, GameTaskIndex index, const Book& book)
{
    errand.taskIndex = index;
    errand.client = Errand::ClientOf(index);
    Inherit(errand, stage::Find(book.clients, errand.client));
    Inherit(errand, stage::Find(book.kinds, errand.kind));
    // One thing may go to several people.
    while (!errand.wants.empty() && errand.wants.size() < errand.to.size())
        errand.wants.push_back(errand.wants.back());
    return errand;
}

bool Suits(const Errand::Choice& choice, ErrandKind kind)
{
    switch (kind)
    {
    case ErrandKind::order:
    {
        const EquipmentOrder order(std::max(choice.number, 0));
        return order.level >= 1 && order.level <= 5 && order.grade <= 5 && order.difficulty <= 3;
    }
    case ErrandKind::wish:
        return choice.items.empty() && !NameOf(ItemType{choice.number}).empty();
    case ErrandKind::hunt:
        return choice.items.empty() && !EnemyGroup::GetEnemyGroups(GameEventType{choice.number}).empty();
    default:
        return !choice.items.empty();
    }
}

bool LeadsToSomebody(ErrandKind kind)
{
    return kind == ErrandKind::delivery || kind == ErrandKind::freight || kind == ErrandKind::fetch;
}

// What is wrong with a completed errand, or "".
std::string Problem(const Errand& errand, const Book& book)
{
    if (!book.clients.contains(errand.client))
        return "its client has no row above it";
    if (!book.homes.contains(errand.client))
        return "city: its client has none";
    if (errand.wants.empty())
        return "wants nothing";
    for (const Errand::Choice& choice : errand.wants)
        if (!Suits(choice, errand.kind))
            return "wants: not what the kind \"" + std::string(NameOf(errand.kind)) + "\" can want";
    if (errand.to.empty() && LeadsToSomebody(errand.kind))
        return "to: leads to nobody";
    for (const CharacterIndex recipient : errand.to)
        if (!book.homes.contains(recipient))
            return "to: no row tells the city of " + std::string(NameOf(recipient));
    return errand.title.empty() ? "title: neither it, its client nor its kind has one" : "";
}

// Takes a row into the book, or says why not.
std::string Enter(Book& book, const Row& row)
{
    for (const auto& [title, text] : texts)
        if (const std::string problem = Errand::MarkProblem(row.*text); !problem.empty())
            return std::string(title) + ": " + problem;
    if (const auto kind = Parse<ErrandKind>(row.name))
        return book.kinds.emplace(*kind, row), "";
    if (const auto client = Parse<CharacterIndex>(row.name))
    {
        if (row.surely || !row.wants.empty() || !row.to.empty())
            return "\"surely\", \"wants\" and \"to\" belong to an errand, not to its client";
        if (!book.clients.emplace(*client, row).second)
            book.moves.emplace_back(*client, row);
        return "";
    }
    const auto index = Parse<GameTaskIndex>(row.name);
    if (!index)
        return "nobody and nothing is called \"" + row.name + "\"";
    if (book.errands.contains(*index))
        return "there is a row already for " + row.name;
    const Errand errand = Completed(row, *index, book);
    const std::string problem = Problem(errand, book);
    if (problem.empty())
        book.errands.emplace(*index, errand);
    return problem;
}

Book ReadBook()
{
    Book book{.homes = ReadHomes()};
    ReadTable<Row>("errands", Columns(), [&](const Row& row) { return Enter(book, row); });
    return book;
}

const Book& TheBook()
{
    static const Book book = ReadBook();
    return book;
}

const ReadAtStart atStart([] { TheBook(); });

} // namespace

const Errand* Errand::Of(GameTaskIndex taskIndex)
{
    return stage::Find(TheBook().errands, taskIndex);
}

std::vector<const Errand*> Errand::Of(CharacterIndex client)
{
    const Errand* row = stage::Find(TheBook().clients, client);
    if (!row || !row->when.Holds())
        return {};
    std::vector<const Errand*> errands;
    for (const auto& [index, errand] : TheBook().errands)
        if (errand.client == client)
            errands.push_back(&errand);
    return errands;
}

CityIndex Errand::CityOf(CharacterIndex person)
{
    for (const auto& [client, move] : TheBook().moves)
        if (client == person && move.when.Holds())
            return move.city;
    const CityIndex* home = stage::Find(TheBook().homes, person);
    return home ? *home : CityIndex::Null;
}
