#pragma once

#include "config/Names.h"

#include <functional>
#include <string>
#include <vector>

namespace stage
{
class Driver;
}

// Plays whatever story is being told: reads its lines or skips them, gives the answers it was told to give,
// and wins its battles or loses them. The scenes change as in the game: a battle takes the place away, and
// the place starts anew after it, with whatever it has to tell. By default only the fighting is left out.
class StoryPlayer
{
public:
    std::vector<std::string> answers; // each Finish begins with the first
    bool skips = false;
    std::size_t reads = 0;     // so many lines before it skips
    int picks = 1;             // so many of the items that it may choose from
    bool decidesFights = true; // at once; otherwise they are real, and `interjects` must see to them
    bool wins = true;
    std::vector<std::size_t> loses;    // lost even if `wins`, by their places in `fights`
    std::function<void()> watches;     // at each new line
    std::function<bool()> interjects;  // before each response; true if it has made one itself
    std::vector<std::string> lines;    // that were said during the last Finish
    std::vector<GameEventType> fights; // that it has decided

    // Plays until the player would be free again. False if the story waits for an answer that it wasn't
    // given, or for a scene that doesn't come. `begins` is for what may lead to a battle at once.
    bool Finish(stage::Driver& driver, const std::function<void()>& begins = {});

private:
    bool Play(stage::Driver& driver);
    // False if it has no answer to a choice.
    bool Respond(stage::Driver& driver);
    // A battle scene that ends as soon as it stands.
    void Decide();

    std::size_t given = 0; // of the answers
};
