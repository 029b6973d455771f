#include "story/Wording.h"

#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/registries/CityConfig.h"
#include "config/registries/DungeonName.h"
#include "config/registries/ItemConfig.h"
#include "npc/GameCharacter.h"
#include "state/GameData.h"
#include "state/GameParty.h"

static std::optional<std::string> DayOf(std::string_view words)
{
    const std::size_t plus = words.find('+');
    VariableIndex variable{};
    int days = 0;
    if (plus == words.npos || !ReadCell(words.substr(0, plus), variable) ||
        !ReadCell(words.substr(plus + 1), days))
        return std::nullopt;
    return GameParty::GetCurrentTimeString(GameData::GetVariable(variable) + days * GameParty::stepPerDay,
                                           false);
}

static std::string NameAsRead(std::string_view words)
{
    if (const auto person = Parse<CharacterIndex>(words))
        return GameCharacter::GetName(*person);
    if (const auto city = Parse<CityIndex>(words))
        return CityConfig::GetCityName(*city);
    if (const auto dungeon = Parse<SecretPlaceIndex>(words))
        return std::string(DungeonName(*dungeon));
    return DayOf(words).value_or(std::string(words));
}

std::string Worded(const Mark& mark)
{
    if (const auto item = Parse<ItemIndex>(mark.words); item && ItemConfig::GetItemData(*item))
        return mark.standsOut ? ItemConfig::GetColorName(*item) : ItemConfig::GetItemData(*item)->Name();
    const std::string name = NameAsRead(mark.words);
    return mark.standsOut ? GameConfig::GetConspicuousText(name) : name;
}

std::string Worded(std::string_view text, FunctionRef<std::optional<std::string>(const Mark&)> own)
{
    std::string worded;
    while (!text.empty())
    {
        const std::size_t open = text.find_first_of("[{");
        worded += text.substr(0, open);
        if (open == text.npos)
            break;
        text.remove_prefix(open);
        const std::size_t close = text.find(text.front() == '[' ? ']' : '}');
        const Mark mark{text.substr(1, close - 1), text.front() == '['};
        const std::optional<std::string> answer = own(mark);
        worded += answer ? *answer : Worded(mark);
        text.remove_prefix(close == text.npos ? text.size() : close + 1);
    }
    return worded;
}

std::string Worded(std::string_view text)
{
    return Worded(text, [](const Mark&) -> std::optional<std::string> { return std::nullopt; });
}
