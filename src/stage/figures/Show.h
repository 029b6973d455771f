#pragma once

#include "Swarm.h"

#include <map>
#include <string>

namespace stage
{

// What an effect is made of: a show of figures/shows/shows.txt in the size and dyes that its row of
// effects.tsv gives it.
struct Show
{
    struct Event
    {
        float time;
        int value;
        std::string sound; // instead of a value
    };

    float seconds = 1;
    std::vector<Event> events; // by time
    std::vector<Swarm> swarms; // the farthest first

    // The same show with other random numbers, so that many of them side by side don't look alike.
    Show Varied(unsigned lot) const;

    // Every effect by its name; read on first use.
    static const std::map<std::string, Show>& All();
    // For a name without a row it is a short show of nothing, and an error is logged once.
    static const Show& Named(const std::string& name);
};

} // namespace stage
