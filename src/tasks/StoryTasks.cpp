#include "Find.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "story/Condition.h"
#include "story/Wording.h"
#include "tasks/GameTask.h"

#include <map>

// The tasks of the story, as tasks.tsv tells them.

namespace
{

// A row of the table. The first row of a task always holds; the next one whose `when` holds replaces parts
// of it.
struct Telling
{
    GameTaskIndex task{};
    Condition when;
    std::string title, tip, text;
    int difficulty = 0, steps = 1;
    std::vector<ItemCount> items;
    CharacterIndex who = CharacterIndex::Null;    // has the task's mark in town
    CharacterIndex client = CharacterIndex::Null; // wants it done
};

std::string Problem(const Telling& row, bool isFirst)
{
    if (isFirst && row.title.empty())
        return "title: the first row of a task needs one";
    if (row.difficulty < 0 || row.difficulty > 3)
        return "difficulty: must be 0 to 3";
    if (std::string problem = MarkProblem(row.title); !problem.empty())
        return "title: " + problem;
    if (std::string problem = MarkProblem(row.tip); !problem.empty())
        return "tip: " + problem;
    const std::string problem = MarkProblem(row.text, [](const Mark& mark) { return mark.words == "tip"; });
    return problem.empty() ? "" : "text: " + problem;
}

std::map<GameTaskIndex, std::vector<Telling>> ReadTellings()
{
    std::map<GameTaskIndex, std::vector<Telling>> tellings;
    const auto enter = [&](const Telling& row)
    {
        const std::string problem = Problem(row, !tellings.contains(row.task));
        if (problem.empty())
            tellings[row.task].push_back(row);
        return problem;
    };
    ReadTable<Telling>("tasks",
                       {{Key("name"), &Telling::task},
                        {Key("when"), &Telling::when},
                        {"title", &Telling::title},
                        {"tip", &Telling::tip},
                        {"text", &Telling::text},
                        {"difficulty", &Telling::difficulty},
                        {"steps", &Telling::steps},
                        {"items", &Telling::items},
                        {"who", &Telling::who},
                        {"client", &Telling::client}},
                       enter);
    return tellings;
}

const std::vector<Telling>* TellingsOf(GameTaskIndex task)
{
    static const auto tellings = ReadTellings();
    return stage::Find(tellings, task);
}

const ReadAtStart atStart([] { TellingsOf({}); });

} // namespace

void GameTask::ReloadMainAndSideTask()
{
    const std::vector<Telling>* tellings = TellingsOf(taskIndex);
    if (!tellings)
        return;
    const Telling& first = tellings->front();
    const auto now = std::find_if(tellings->begin() + 1, tellings->end(),
                                  [](const Telling& telling) { return telling.when.Holds(); });
    const Telling& present = now == tellings->end() ? first : *now;

    title = Worded(first.title);
    difficulty = first.difficulty;
    stepCount = first.steps;
    client = first.client;
    eventCharacter.reset();
    if (const CharacterIndex who = present.who == CharacterIndex::Null ? first.who : present.who;
        who != CharacterIndex::Null)
        eventCharacter = EventCharacter{who, {}};
    taskItems = MakeItemList(present.items.empty() ? first.items : present.items);

    // An old tip stays until there is a new one.
    if (const std::string& tip = present.tip.empty() ? first.tip : present.tip; !tip.empty())
        tipText = Worded(tip);
    std::string text = present.text.empty() ? first.text : present.text;
    if (text.starts_with('+'))
        text.replace(0, 1, first.text);
    else if (text.ends_with('+'))
        text.replace(text.size() - 1, 1, first.text);
    discription = Worded(text,
                         [this](const Mark& mark) -> std::optional<std::string>
                         {
                             if (mark.words != "tip")
                                 return std::nullopt;
                             return mark.standsOut ? GameConfig::GetConspicuousText(tipText) : tipText;
                         });
}
