#include "tasks/Errand.h"

#include "config/GameConfig.h"
#include "config/Names.h"
#include "config/Table.h"
#include "config/registries/CityConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/RandomSelectManager.h"
#include "npc/CharacterData.h"
#include "story/Wording.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/GameTask.h"

#include <map>

namespace
{

struct Row : Errand
{
    std::string name;
};

// All errands, and what is said of their clients and kinds.
struct Book
{
    std::map<GameTaskIndex, Errand> errands;
    std::map<CharacterIndex, Errand> clients;
};

// Fills what a row leaves open from another one.
void Inherit(Errand& errand, const Errand& from)
{
    for (std::string Errand::* text : {&Errand::title, &Errand::text, &Errand::back, &Errand::offer,
                                       &Errand::accept, &Errand::refuse, &Errand::there, &Errand::thanks})
        if ((errand.*text).empty())
            errand.*text = from.*text;
}

std::string Problem(const Row& row)
{
    if (Parse<ErrandKind>(row.name) || Parse<CharacterIndex>(row.name))
        return "";
    if (!Parse<GameTaskIndex>(row.name))
        return "nobody and nothing is called \"" + row.name + "\"";
    return row.wants.empty() ? "wants nothing" : "";
}

std::vector<Row> ReadRows()
{
    const auto surely = [](Row& row) -> Condition&
    {
        return row.surely.emplace();
    };
    return ReadTable<Row>("errands",
                          {{"name", &Row::name},
                           {"number"},
                           {"kind", &Row::kind},
                           {"city", &Row::city},
                           {"weight", &Row::weight},
                           {"when", &Row::when},
                           {"surely", surely},
                           {"wants", &Row::wants},
                           {"to", &Row::to},
                           {"title", &Row::title},
                           {"text", &Row::text},
                           {"back", &Row::back},
                           {"offer", &Row::offer},
                           {"accept", &Row::accept},
                           {"refuse", &Row::refuse},
                           {"there", &Row::there},
                           {"thanks", &Row::thanks}},
                          Problem);
}

Book MakeBook()
{
    Book book;
    std::map<ErrandKind, Errand> kinds;
    for (const Row& row : ReadRows())
    {
        if (const auto kind = Parse<ErrandKind>(row.name))
        {
            kinds[*kind] = row;
            continue;
        }
        if (const auto client = Parse<CharacterIndex>(row.name))
        {
            book.clients[*client] = row;
            continue;
        }
        const GameTaskIndex index = *Parse<GameTaskIndex>(row.name);
        Errand& errand = book.errands[index] = row;
        errand.taskIndex = index;
        errand.client = Errand::ClientOf(index);
        errand.city = book.clients[errand.client].city;
        Inherit(errand, book.clients[errand.client]);
        Inherit(errand, kinds[errand.kind]);
        // One thing may go to several people.
        while (errand.wants.size() < errand.to.size())
            errand.wants.push_back(errand.wants.back());
    }
    return book;
}

const Book& TheBook()
{
    static const Book book = MakeBook();
    return book;
}

const ReadAtStart atStart([] { TheBook(); });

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
bool AddChoices(std::vector<Errand::Choice>& choices, Errand::Choice choice, std::string_view counts)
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

} // namespace

bool ReadCell(std::string_view cell, std::vector<Errand::Choice>& choices)
{
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        Errand::Choice choice;
        const std::size_t star = word.find('*');
        if (star != word.npos && !ReadCell(word.substr(star + 1), choice.weight))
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
        if (!AddChoices(choices, choice, word.substr(std::min(slash + 1, word.size()))))
            return false;
    }
    return !choices.empty();
}

const Errand* Errand::Of(GameTaskIndex taskIndex)
{
    const auto found = TheBook().errands.find(taskIndex);
    return found == TheBook().errands.end() ? nullptr : &found->second;
}

std::vector<const Errand*> Errand::Of(CharacterIndex client)
{
    std::vector<const Errand*> errands;
    for (const auto& [index, errand] : TheBook().errands)
        if (errand.client == client)
            errands.push_back(&errand);
    return errands;
}

CharacterIndex Errand::ClientOf(GameTaskIndex taskIndex)
{
    const std::string_view name = NameOf(taskIndex);
    return Parse<CharacterIndex>(name.substr(0, name.find('_'))).value_or(CharacterIndex::Null);
}

const Errand::Choice& Errand::ChoiceOf(const GameTask& task) const
{
    const auto ordered = std::ranges::find(wants, task.subType, &Choice::number);
    if (kind == ErrandKind::order && ordered != wants.end())
        return *ordered;
    return ValueAt(wants, static_cast<std::size_t>(std::max(task.subType, 0)));
}

CharacterIndex Errand::RecipientOf(const GameTask& task) const
{
    return to.empty() ? client : ValueAt(to, static_cast<std::size_t>(std::max(task.subType, 0)));
}

std::string Errand::WantOf(const GameTask& task, bool colored) const
{
    const Choice& choice = ChoiceOf(task);
    if (kind == ErrandKind::order)
        return EquipmentOrder(task.subType).GetEquipmentString();
    if (kind == ErrandKind::hunt)
    {
        const std::string_view outlaws = NameOf(GameEventType{choice.number});
        return colored ? GameConfig::GetConspicuousText(outlaws) : std::string(outlaws);
    }
    if (task.taskItems.empty() && choice.items.empty())
        return TypeOf(task, colored);
    const ItemIndex item =
        task.taskItems.empty() ? choice.items.front().index : task.taskItems.front()->itemIndex;
    return ::Worded(Mark{NameOf(item), colored});
}

std::string Errand::TypeOf(const GameTask& task, bool colored) const
{
    if (kind == ErrandKind::order)
        return EquipmentOrder(task.subType).GetEquipmentTypeString(colored);
    if (kind == ErrandKind::wish)
    {
        const std::string_view type = NameOf(ItemType{ChoiceOf(task).number});
        return colored ? GameConfig::GetConspicuousText(type) : std::string(type);
    }
    if (task.taskItems.empty())
        return "";
    const GameItem& item = *task.taskItems.front();
    return colored ? item.GetColorTypeString() : std::string(NameOf(item.itemType()));
}

static CityIndex HomeOf(CharacterIndex person)
{
    const auto home = TheBook().clients.find(person);
    return home == TheBook().clients.end() ? CityIndex::Null : home->second.city;
}

// "狼皮 碎布?件御寒的衣服|把打猎用的长枪".
std::string Errand::Chosen(std::string_view options, const GameTask& task) const
{
    const auto isWanted = [&](std::string_view things)
    {
        for (std::string_view thing = NextWord(things); !thing.empty(); thing = NextWord(things))
            for (const ItemCount& wanted : ChoiceOf(task).items)
                if (NameOf(wanted.index) == thing)
                    return true;
        return false;
    };
    for (;;)
    {
        const std::size_t bar = options.find('|');
        const std::string_view option = options.substr(0, bar);
        const std::size_t question = option.find('?');
        if (question == option.npos || isWanted(option.substr(0, question)))
            return Worded(question == option.npos ? option : option.substr(question + 1), task);
        if (bar == options.npos)
            return "";
        options.remove_prefix(bar + 1);
    }
}

std::optional<std::string> Errand::Answer(const Mark& mark, const GameTask& task) const
{
    const auto& [words, colored] = mark;
    const CharacterIndex recipient = RecipientOf(task);
    if (words == "client")
        return ::Worded(Mark{NameOf(client), colored});
    if (words == "to")
        return ::Worded(Mark{NameOf(recipient), colored});
    if (words == "city")
        return ::Worded(Mark{NameOf(HomeOf(recipient)), colored});
    if (words == "sir")
    {
        const CharacterData* data = CharacterData::Of(recipient);
        return data && data->sex == Sex::female ? "小姐" : "老板";
    }
    if (words == "want")
        return WantOf(task, colored);
    if (words == "wants")
        return GameItem::GetItemsString(task.taskItems);
    if (words == "type")
        return TypeOf(task, colored);
    if (words.find('?') != words.npos)
        return colored ? GameConfig::GetConspicuousText(Chosen(words, task)) : Chosen(words, task);
    return std::nullopt;
}

std::string Errand::Worded(std::string_view told, const GameTask& task) const
{
    return ::Worded(told, [&](const Mark& mark) { return Answer(mark, task); });
}
