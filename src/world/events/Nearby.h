#pragma once

#include <string>
#include <vector>

// What a story on the road may point at: whatever is to be seen about the party, as the story goes on.
struct Nearby
{
    static constexpr float ofLand = 96, ofEvents = 128; // pixels a tile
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
    // Who bars the next tile in a turn of the story: a row of dresses.tsv, or "".
    static std::string Figure();
};
