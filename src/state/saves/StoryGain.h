#pragma once

#include "config/Names.h"
#include "foundation/telling/GameRewards.h"

#include <map>
#include <string>
#include <vector>

// What a story has brought the party. If the window closes before the story's end, the run keeps it, and
// hands it out when the story is told again and comes to it: so no battle is fought twice, and nothing that
// was seen is drawn anew.
struct StoryGain
{
    enum class Kind
    {
        Spoils,
        Gift,
        Cards, // all that were turned at a dungeon's end: subType of them
        Event, // what chance had in store: subType
    };

    Kind kind = Kind::Spoils;
    std::string story; // whose it is; "" in early saves
    GameEventType enemies{};
    int subType = 0;
    std::string ground;    // the map that the story asked for by name; "" in early saves
    bool byChance = false; // whoever is met on a lot the next time will do, and only during this visit
    bool isTheirs = false; // handed out in this telling
    GameRewards rewards;
    std::vector<CharacterIndex> fighters; // who learned from the battle
    std::map<CharacterIndex, int> favor;  // and what they thought of it

    static constexpr auto SavedFields()
    {
        using Gain = StoryGain;
        return Fields(Saved{"kind", &Gain::kind}, Saved{"story", &Gain::story},
                      Saved{"enemies", &Gain::enemies}, Saved{"subType", &Gain::subType},
                      Saved{"ground", &Gain::ground}, Saved{"byChance", &Gain::byChance},
                      Saved{"isTheirs", &Gain::isTheirs}, Saved{"rewards", &Gain::rewards},
                      Saved{"fighters", &Gain::fighters}, Saved{"favor", &Gain::favor});
    }
};
