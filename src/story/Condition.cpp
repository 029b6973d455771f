#include "story/Condition.h"

#include "config/Table.h"
#include "config/registries/CharacterConfig.h"
#include "state/GameData.h"
#include "state/GameParty.h"
#include "tasks/GameTask.h"

#include <limits>

namespace
{

constexpr int IntMin = std::numeric_limits<int>::min(), IntMax = std::numeric_limits<int>::max();

template <class Enum>
bool ReadIndex(std::string_view name, int& index)
{
    Enum member{};
    const bool known = ReadCell(name, member);
    index = static_cast<int>(member);
    return known;
}

bool ReadNothing(std::string_view name, int&)
{
    return name.empty();
}

int DayOf(int time)
{
    return time / GameParty::stepPerDay;
}

struct Question
{
    std::string_view name;
    bool (*readIndex)(std::string_view name, int& index);
    int (*number)(int of);
};

constexpr Question questions[] = {
    // The party runs this task: 1, else 0.
    {"task", ReadIndex<GameTaskIndex>,
     [](int of)
     {
         return GameParty::GetAcceptTask(GameTaskIndex{of}) ? 1 : 0;
     }},
    // How many of its steps are done; -1 if the party doesn't run it.
    {"step", ReadIndex<GameTaskIndex>,
     [](int of)
     {
         const GameTaskPtr task = GameParty::GetAcceptTask(GameTaskIndex{of});
         return task ? task->stepIndex : -1;
     }},
    // A task of the story is completed: 1, else 0. Errands aren't remembered.
    {"done", ReadIndex<GameTaskIndex>,
     [](int of)
     {
         const GameTaskList& tasks = GameParty::CompletedTasks();
         return std::ranges::count(tasks, GameTaskIndex{of}, &GameTask::taskIndex) ? 1 : 0;
     }},
    // How many are in the bag.
    {"has", ReadIndex<ItemIndex>,
     [](int of)
     {
         return GameParty::GetCountOfItem(ItemIndex{of});
     }},
    {"with", ReadIndex<CharacterIndex>,
     [](int of)
     {
         return GameParty::IsCharacterInTeam(CharacterIndex{of}) ? 1 : 0;
     }},
    {"favor", ReadIndex<CharacterIndex>,
     [](int of)
     {
         const GameCharacter* character = CharacterConfig::GetGameCharacter(CharacterIndex{of});
         return character ? character->favorability : 0;
     }},
    // How far somebody's own story has come.
    {"own", ReadIndex<CharacterIndex>,
     [](int of)
     {
         const GameCharacter* character = CharacterConfig::GetGameCharacter(CharacterIndex{of});
         return character ? character->dataValue1 : 0;
     }},
    // Sunrises since the time that a variable keeps.
    {"days", ReadIndex<VariableIndex>,
     [](int of)
     {
         return DayOf(GameParty::Time()) - DayOf(GameData::GetVariable(VariableIndex{of}));
     }},
    {"in", ReadIndex<CityIndex>,
     [](int of)
     {
         return GameParty::CityIndex() == CityIndex{of} ? 1 : 0;
     }},
    {"region", ReadNothing,
     [](int)
     {
         return GameParty::RegionIndex();
     }},
    {"never", ReadNothing,
     [](int)
     {
         return 0;
     }},
};

constexpr Question variable{"", ReadIndex<VariableIndex>, [](int of)
                            {
                                return GameData::GetVariable(VariableIndex{of});
                            }};

// What `word` asks: "task(前往漠北)", "region", or else the value of a variable. Leaves in `word` only the
// name that the question is about.
const Question& QuestionOf(std::string_view& word)
{
    const std::size_t bracket = word.find('(');
    for (const Question& question : questions)
        if (word.substr(0, bracket) == question.name)
        {
            word.remove_prefix(bracket == word.npos ? word.size() : bracket + 1);
            if (word.ends_with(')'))
                word.remove_suffix(1);
            return question;
        }
    return variable;
}

// "=3", "=3-6", "!=0", "<2", "<=2", ">2", ">=2".
bool ReadBounds(std::string_view text, int& least, int& most, bool& outside)
{
    const auto cut = [&](char sign)
    {
        const bool found = text.starts_with(sign);
        text.remove_prefix(found ? 1 : 0);
        return found;
    };
    outside = cut('!');
    if (cut('='))
    {
        const std::size_t dash = text.find('-', 1); // beyond a minus sign, as in "=-1"
        const bool known = ReadCell(text.substr(0, dash), least);
        most = least;
        return known && (dash == text.npos || ReadCell(text.substr(dash + 1), most));
    }
    const bool below = cut('<'), above = !below && cut('>'), beside = !cut('=');
    int bound = 0;
    if (outside || below == above || !ReadCell(text, bound))
        return false;
    least = above ? bound + beside : IntMin;
    most = below ? bound - beside : IntMax;
    return true;
}

} // namespace

bool Condition::Test::Holds() const
{
    const int value = number(of);
    return (value >= least && value <= most) != outside;
}

bool Condition::Holds() const
{
    const auto allHold = [](const std::vector<Test>& tests)
    {
        return std::ranges::all_of(tests, &Test::Holds);
    };
    return ways.empty() || std::ranges::any_of(ways, allHold);
}

bool Condition::ReadTest(std::string_view word, Test& test)
{
    const std::size_t sign = word.find_first_of("=<>!", 1);
    if (sign == word.npos)
    {
        // Without a comparison, "task(前往漠北)" asks for any number but 0, and "!task(前往漠北)" for 0.
        test.outside = !word.starts_with('!');
        word.remove_prefix(test.outside ? 0 : 1);
    }
    else if (!ReadBounds(word.substr(sign), test.least, test.most, test.outside))
        return false;
    std::string_view subject = word.substr(0, sign);
    const Question& question = QuestionOf(subject);
    test.number = question.number;
    return question.readIndex(subject, test.of);
}

bool ReadCell(std::string_view cell, Condition& value)
{
    value.ways.assign(1, {});
    for (std::string_view word = NextWord(cell); !word.empty(); word = NextWord(cell))
    {
        if (word == "|")
            value.ways.emplace_back();
        else if (!Condition::ReadTest(word, value.ways.back().emplace_back()))
            return false;
    }
    return std::ranges::none_of(value.ways, &std::vector<Condition::Test>::empty);
}
