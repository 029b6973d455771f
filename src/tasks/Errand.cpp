#include "tasks/Errand.h"

#include "config/GameConfig.h"
#include "config/Names.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ErrandKind.h"
#include "foundation/RandomSelectManager.h"
#include "npc/CharacterData.h"
#include "story/Wording.h"
#include "tasks/EquipmentOrder.h"
#include "tasks/GameTask.h"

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
    return AtOrLast(wants, static_cast<std::size_t>(std::max(task.subType, 0)));
}

CharacterIndex Errand::RecipientOf(const GameTask& task) const
{
    return to.empty() ? client : AtOrLast(to, static_cast<std::size_t>(std::max(task.subType, 0)));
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

// By "狼皮", any number of pelts; by "狼皮x8", just so many.
static bool IsMeant(const ItemCount& wanted, std::string_view thing)
{
    const std::string name(NameOf(wanted.index));
    return thing == name || thing == name + "x" + std::to_string(wanted.count);
}

// Picks the words that apply: "狼皮 碎布?件御寒的衣服|把打猎用的长枪".
std::string Errand::Chosen(std::string_view options, const GameTask& task) const
{
    const auto isWanted = [&](std::string_view things)
    {
        for (std::string_view thing = NextWord(things); !thing.empty(); thing = NextWord(things))
            for (const ItemCount& wanted : ChoiceOf(task).items)
                if (IsMeant(wanted, thing))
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
        return ::Worded(Mark{NameOf(CityOf(recipient)), colored});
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

// Whether only items stand before each "?", as in "狼皮 碎布?件御寒的衣服|把打猎用的长枪".
static bool AsksForThings(std::string_view options)
{
    for (std::size_t question; (question = options.find('?')) != options.npos;)
    {
        std::vector<ItemCount> things;
        if (!ReadCell(options.substr(0, question), things) || things.empty())
            return false;
        options.remove_prefix(std::min(options.find('|', question), options.size() - 1) + 1);
    }
    return true;
}

static bool IsOwnMark(const Mark& mark)
{
    constexpr std::string_view own[] = {"client", "to", "city", "sir", "want", "wants", "type"};
    if (mark.words.find('?') == mark.words.npos)
        return std::ranges::count(own, mark.words) > 0;
    return AsksForThings(mark.words) && Errand::MarkProblem(mark.words).empty();
}

std::string Errand::MarkProblem(std::string_view told)
{
    return ::MarkProblem(told, [](const Mark& mark) { return IsOwnMark(mark); });
}
