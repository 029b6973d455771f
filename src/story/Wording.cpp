#include "story/Wording.h"

#include "Log.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/registries/CityConfig.h"
#include "config/registries/DungeonName.h"
#include "config/registries/ItemConfig.h"
#include "npc/GameCharacter.h"
#include "state/GameData.h"
#include "state/PartyTime.h"

#include <algorithm>

// "抚远镇时间+3": the variable and the days.
static std::optional<std::pair<VariableIndex, int>> ReadDay(std::string_view words)
{
    const std::size_t plus = words.find('+');
    VariableIndex variable{};
    int days = 0;
    if (plus == words.npos || !ReadCell(words.substr(0, plus), variable) ||
        !ReadCell(words.substr(plus + 1), days))
        return std::nullopt;
    return std::pair(variable, days);
}

static std::optional<std::string> DayOf(std::string_view words)
{
    const auto day = ReadDay(words);
    if (!day)
        return std::nullopt;
    const auto [variable, days] = *day;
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
    // The lines of scripts can't be checked before they are said.
    if (const std::string problem = MarkProblem(text); !problem.empty())
        stage::Log::Error(problem, " in ", text);
    return Worded(text, [](const Mark&) -> std::optional<std::string> { return std::nullopt; });
}

static bool NamesSomething(std::string_view words)
{
    return Parse<ItemIndex>(words) || Parse<CharacterIndex>(words) || Parse<CityIndex>(words) ||
           Parse<SecretPlaceIndex>(words) || ReadDay(words);
}

// Only Chinese and digits: such words may stand in brackets without naming anything.
static bool IsProse(std::string_view words)
{
    const auto belongs = [](unsigned char byte)
    {
        return byte >= 0x80 || (byte >= '0' && byte <= '9');
    };
    return !words.empty() && std::ranges::all_of(words, belongs);
}

// A line that begins with Latin letters says who speaks it: "hero: 好。"
static std::string SpeakerProblem(std::string_view line, FunctionRef<bool(const Mark&)> isOwn)
{
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    line.remove_prefix(line.starts_with("+ ") ? 2 : 0);
    const std::string speaker(line.substr(0, line.find_first_not_of(letters)));
    if (speaker.empty())
        return "";
    if (speaker != "hero" && !(speaker == "to" && isOwn({speaker, true})))
        return "nobody speaks as \"" + speaker + "\"";
    return line.substr(speaker.size()).starts_with(": ") ? ""
                                                         : "\": \" is missing behind \"" + speaker + "\"";
}

std::string MarkProblem(std::string_view text, FunctionRef<bool(const Mark&)> isOwn)
{
    using std::ranges::count;
    if (count(text, '[') != count(text, ']') || count(text, '{') != count(text, '}'))
        return "a mark lacks one of its ends";
    std::string problem;
    for (const std::string_view line : LinesOf(text))
        if (const std::string of = SpeakerProblem(line, isOwn); !of.empty())
            problem = of;
    Worded(text,
           [&](const Mark& mark) -> std::optional<std::string>
           {
               if (!isOwn(mark) && !NamesSomething(mark.words) && !(mark.standsOut && IsProse(mark.words)))
                   problem = "the mark \"" + std::string(mark.words) + "\" names nothing";
               return "";
           });
    return problem;
}

std::string MarkProblem(std::string_view text)
{
    return MarkProblem(text, [](const Mark&) { return false; });
}

std::vector<std::string_view> LinesOf(std::string_view text)
{
    constexpr std::string_view end = " / ";
    std::vector<std::string_view> lines;
    for (std::size_t at = 0; !text.empty(); text.remove_prefix(std::min(at + end.size(), text.size())))
    {
        at = std::min(text.find(end), text.size());
        lines.push_back(text.substr(0, at));
    }
    return lines;
}
