#pragma once

#include "npc/CharacterBehavior.h"
#include "story/Condition.h"

#include <vector>

// The scripts that people have for one kind of occasion.
template <class Tell>
struct Hooks
{
    struct Hook
    {
        CharacterIndex first, last; // whom it is for: one person, or all of a place
        Tell* tell;
        Condition when;
        ItemIndex item = none<ItemIndex>; // what is given or asked for
        ItemType type = none<ItemType>;   // or anything of this type
    };
    std::vector<Hook> list;

    // The first script that applies now; nullptr if none does. Hooks for an item are found by `item` alone,
    // those for a type by `type` alone.
    Tell* For(CharacterIndex who, ItemIndex item = none<ItemIndex>, ItemType type = none<ItemType>) const
    {
        for (const Hook& hook : list)
            if (hook.first <= who && who <= hook.last && hook.item == item && hook.type == type &&
                hook.when.Holds())
                return hook.tell;
        return nullptr;
    }
};

// The scripts that Talks.inc lists. That file also says when each kind is told, what it takes and must do.
struct Talks
{
    using Talk = Script();
    using Question = Script(CharacterIndex asked);
    using Check = ScriptOf<Consent>();
    using Wish = Script(ItemIndex given);

    Hooks<Talk> talks, scenes;
    Hooks<Question> questions;
    Hooks<Check> gifts, requests;
    Hooks<Wish> wishes;

    // A condition that can't be read is logged when the game starts, and never holds.
    // Tests may add hooks of their own.
    static Talks& Listed();
};
