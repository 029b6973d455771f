#pragma once

#include "config/ItemCount.h"
#include "config/Names.h"
#include "story/Condition.h"

#include <optional>
#include <string>
#include <vector>

class GameTask;
struct Mark;

// Something that people of the towns ask of the party, again and again: a row of errands.tsv. Texts that the
// row leaves out come from the row of its client, or else from that of its kind.
struct Errand
{
    // One thing that the errand can be about. Each task draws one of them.
    struct Choice
    {
        std::vector<ItemCount> items;
        int number = 0; // in place of items: an EquipmentOrder, a GameEventType or an ItemType, by `kind`
        int weight = 10;
    };

    GameTaskIndex taskIndex{};
    CharacterIndex client = none<CharacterIndex>;
    ErrandKind kind{};
    // Only in a person's rows: in the first where they live, in others where they are while `when` holds.
    CityIndex city = none<CityIndex>;
    int weight = 10; // among the errands of its client
    Condition when;
    std::optional<Condition> surely; // while it holds, the client always asks for this, and for nothing else
    std::vector<Choice> wants;
    std::vector<CharacterIndex> to; // the recipient for each of `wants`; the client if empty
    // What the log says: `text` at first, `back` once only the way back to the client is left. An errand
    // without `back` has a single step.
    std::string title, text, back;
    // What is said, with " / " between the lines. Lines after "hero: " are the hero's, those after "to: "
    // the recipient's, all others the client's. `refuse` is a list of answers, of which one is drawn.
    std::string offer, accept, refuse, there, thanks;

    // nullptr if errands.tsv has no row for it.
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
    // One of its texts as players read it. It may hold the marks of Wording.h and these: [client]; [to], the
    // recipient; [city], where the recipient lives; [want], what is wanted; [wants], the same as a list;
    // [type], its type; {sir}, how to address the recipient; {狼皮?暖和的衣服|打猎的长枪}, the first words
    // if 狼皮 is wanted, else the second. 狼皮x8 asks for just this number.
    std::string Worded(std::string_view told, const GameTask& task) const;
    // What is wrong with the marks of such a text, or "".
    static std::string MarkProblem(std::string_view told);

private:
    std::optional<std::string> Answer(const Mark& mark, const GameTask& task) const;
    std::string WantOf(const GameTask& task, bool colored) const;
    std::string TypeOf(const GameTask& task, bool colored) const;
    std::string Chosen(std::string_view options, const GameTask& task) const;
};

// "木材x8+铁矿x8*20 碎布x8/15/30": a choice of two things together, of weight 20, then three choices of one
// thing in different numbers. "@江南材料" adds a list of errand_goods.tsv.
bool ReadCell(std::string_view cell, std::vector<Errand::Choice>& choices);
