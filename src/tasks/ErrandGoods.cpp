#include "Find.h"
#include "config/Table.h"
#include "tasks/Errand.h"

#include <map>

// What errands can be about: the cells that say so, and the lists of errand_goods.tsv that they may name.

namespace
{

using Choices = std::vector<Errand::Choice>;
using Lists = std::map<std::string, Choices>;

bool ReadNumber(std::string_view word, int& number)
{
    if (const auto event = Parse<GameEventType>(word))
        number = static_cast<int>(*event);
    else if (const auto type = Parse<ItemType>(word))
        number = static_cast<int>(*type);
    else
        return ReadCell(word, number);
    return true;
}

// "木材x8+铁矿x8".
bool ReadItems(std::string_view word, std::vector<ItemCount>& items)
{
    for (std::size_t plus = 0; plus != word.npos; word.remove_prefix(plus == word.npos ? 0 : plus + 1))
    {
        plus = word.find('+');
        if (!ReadCell(word.substr(0, plus), items.emplace_back()))
            return false;
    }
    return true;
}

// "铁矿x8/15/30": a choice for each count.
bool AddChoices(Choices& choices, Errand::Choice choice, std::string_view counts)
{
    choices.push_back(choice);
    while (!counts.empty())
    {
        const std::size_t slash = std::min(counts.find('/'), counts.size());
        if (!ReadCell(counts.substr(0, slash), choice.items.front().count))
            return false;
        choices.push_back(choice);
        counts.remove_prefix(std::min(slash + 1, counts.size()));
    }
    return true;
}

// "铁矿x8/15/30*20", "34262*5", "强盗".
bool ReadWord(std::string_view word, Choices& choices)
{
    Errand::Choice choice;
    const std::size_t star = word.find('*');
    if (star != word.npos && (!ReadCell(word.substr(star + 1), choice.weight) || choice.weight < 1))
        return false;
    word = word.substr(0, star);
    const std::size_t slash = std::min(word.find('/'), word.size());
    if (!ReadItems(word.substr(0, slash), choice.items))
    {
        // A number has no counts behind it, so the whole word must be one.
        choice.items.clear();
        if (!ReadNumber(word, choice.number))
            return false;
    }
    return AddChoices(choices, choice, word.substr(std::min(slash + 1, word.size())));
}

// Adds the choices of a named list, written "@江南材料". False if there is no such list.
bool AddList(std::string_view word, const Lists& lists, Choices& choices)
{
    const Choices* list = stage::Find(lists, std::string(word.substr(1)));
    if (list)
        choices.insert(choices.end(), list->begin(), list->end());
    return list != nullptr;
}

bool ReadChoices(std::string_view cell, const Lists& lists, Choices& choices)
{
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
        if (!(word.starts_with('@') ? AddList(word, lists, choices) : ReadWord(word, choices)))
            return false;
    return !choices.empty();
}

// Its wants stay text until the lists above it are known.
struct ListRow
{
    std::string name, wants;
};

Lists ReadLists()
{
    Lists lists;
    const auto enter = [&](const ListRow& row) -> std::string
    {
        Choices choices;
        if (!ReadChoices(row.wants, lists, choices))
            return "wants: can't read \"" + row.wants + "\"";
        lists.emplace(row.name, std::move(choices));
        return "";
    };
    ReadTable<ListRow>("errand_goods", {{Key("list"), &ListRow::name}, {"wants", &ListRow::wants}}, enter);
    return lists;
}

const Lists& TheLists()
{
    static const Lists lists = ReadLists();
    return lists;
}

const ReadAtStart atStart([] { TheLists(); });

} // namespace

bool ReadCell(std::string_view cell, std::vector<Errand::Choice>& choices)
{
    return ReadChoices(cell, TheLists(), choices);
}
