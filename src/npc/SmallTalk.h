#pragma once

#include "config/Amount.h"
#include "config/Names.h"
#include "foundation/telling/Script.h"
#include "story/Condition.h"

#include <optional>
#include <string>

// A talk that is only words, and perhaps some favour the first time: a row of small_talk.tsv.
struct SmallTalk
{
    CharacterIndex who{};
    Condition when;
    // " / " separates the lines. "hero: " begins a line of the hero, "+ " a row that is added to another.
    std::string says;
    std::optional<Amount> favor;
    bool atOnce = false; // the favour comes with the first line, not after the last

    // Their first row that applies now, with all that is added to it; nothing if none does.
    static std::optional<SmallTalk> Of(CharacterIndex who);
    // The row has to live until the script ends.
    Script Tell() const;
};

// How far somebody's own story has come: their dataValue1, which tables ask for as own(who).
int OwnStoryOf(CharacterIndex who);
void SetOwnStory(CharacterIndex who, int value);
// Takes a thing of this kind away from what they carry, if they have one. The party doesn't get it.
void PartWith(CharacterIndex who, ItemIndex item);
// For scripts, too: if their dataValue1 is still 0, it becomes 1 and they gain favour. Otherwise nothing.
void FirstTalkFavor(CharacterIndex who, Amount favor = {8, 12});
