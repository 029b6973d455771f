#pragma once

#include <string>
#include <vector>

// What can be seen near the party, to be shown behind people who talk on the road. It may change while they
// talk.
struct Nearby
{
    static constexpr float landScale = 96, eventScale = 128; // pixels a tile
    struct Thing
    {
        std::string picture; // its whole path
        float pixelsPerTile = 0;
        int steps = 0; // from the party
        bool shines = false;

        friend bool operator==(const Thing&, const Thing&) = default;
    };
    // Towns, entrances, landmarks, vortexes, rifts and the turns of the story; the nearest first.
    static std::vector<Thing> Things();
    // The puppet of a turn of the story on the party's tile or next to it: a row of dresses.tsv, or "".
    static std::string Figure();
};
