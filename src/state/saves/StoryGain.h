#pragma once

#include "config/Names.h"
#include "foundation/telling/GameRewards.h"

#include <map>
#include <string>
#include <vector>

// Something that a story has given to the party. If the game is closed before the story ends, the run keeps
// it. When the story is told again, the party gets it at the same point, and needn't win its battles twice.
struct StoryGain
{
    enum class Kind
    {
        Spoils,
        Gift,
        Cards, // those turned at a dungeon's end; subType is their number
        Event, // a random event, or a random seed: subType
    };

    Kind kind = Kind::Spoils;
    std::string story; // its place and subject (StoryGains::Subject); "" in early saves
    GameEventType enemies{};
    int subType = 0;
    std::string ground; // the map that the story asked for by name; "" in early saves
    // Won in a chance battle, or drawn. When its story is told again, it stands for the first such battle or
    // draw. LeaveDungeon hands out those that are left.
    bool byChance = false;
    bool isTheirs = false; // handed out since the story was begun
    GameRewards rewards;
    std::vector<CharacterIndex> fighters; // who get the experience
    std::map<CharacterIndex, int> favor;  // by how much the battle changed the favour of each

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
