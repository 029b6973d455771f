#pragma once

#include "config/ItemCount.h"
#include "config/Names.h"
#include "story/Condition.h"

#include <optional>
#include <string>
#include <vector>

class GameTask;
struct Mark;

// Something that people of the towns ask of the party, again and again, as errands.tsv tells it. What
// a row there leaves out, the row of its client says, or that of its kind.
struct Errand
{
    // What it can turn out to be about.
    struct Choice
    {
        std::vector<ItemCount> items;
        int number = 0; // instead: an order of equipment, an event with outlaws, a sort of presents
        int weight = 10;
    };

    GameTaskIndex taskIndex{};
    CharacterIndex client = none<CharacterIndex>;
    ErrandKind kind{};
    CityIndex city = none<CityIndex>; // in a person's row: where they live, or went while `when` holds
    int weight = 10;                  // among the errands of its client
    Condition when;
    std::optional<Condition> surely; // so long they ask for this, and nothing else
    std::vector<Choice> wants;
    std::vector<CharacterIndex> to; // where it leads, for each choice
    // The log's words before and after its first half; one without a second half is paid at once.
    std::string title, text, back;
    // What is said, with " / " between the lines: "hero: " and "to: " speak for the hero and for whom it
    // leads to, everything else is the client's. Of refusals one is drawn.
    std::string offer, accept, refuse, there, thanks;

    // nullptr for one that nobody wrote.
    static const Errand* Of(GameTaskIndex taskIndex);
    // All errands of a client; none while the `when` of the client's own row doesn't hold.
    static std::vector<const Errand*> Of(CharacterIndex client);
    // By the name of the task.
    static CharacterIndex ClientOf(GameTaskIndex taskIndex);
    // Where somebody lives, or where the story has taken them by now; Null if no row tells.
    static CityIndex CityOf(CharacterIndex person);

    // As it was drawn for a task.
    const Choice& ChoiceOf(const GameTask& task) const;
    CharacterIndex RecipientOf(const GameTask& task) const;
    // One of its texts as players read it. Beside the marks of all texts it knows [client], [to] and their
    // [city], what they [want], a list of [wants], of which [type] it is, {sir} for the recipient, and
    // {狼皮?暖和的衣服|打猎的长枪}, which asks whether it wants a thing, or so many of it: 狼皮x8.
    std::string Worded(std::string_view told, const GameTask& task) const;
    // What is wrong with the marks of such a text, or "".
    static std::string MarkProblem(std::string_view told);

private:
    std::optional<std::string> Answer(const Mark& mark, const GameTask& task) const;
    std::string WantOf(const GameTask& task, bool colored) const;
    std::string TypeOf(const GameTask& task, bool colored) const;
    std::string Chosen(std::string_view options, const GameTask& task) const;
};

// "木材x8+铁矿x8*20 碎布x8/15/30": a set at weight 20, three stacks to choose from. "@江南材料" takes in a
// list of errand_goods.tsv.
bool ReadCell(std::string_view cell, std::vector<Errand::Choice>& choices);
