#pragma once

#include "foundation/FunctionRef.h"
#include "foundation/GridPos.h"
#include "state/saves/StoryGain.h"

#include <optional>

// What stories have given to the party. If the game is closed during a story, the story is told again later,
// and the party then gets the same as before.
namespace StoryGains
{

// While a `Subject` exists, a story that begins belongs to its tile, lot, task or person. By that and the
// party's place, the story is recognised when it is told again. `from` is where the party stood before the
// step that has led it there, if one has.
class Subject
{
public:
    explicit Subject(std::string whose, std::optional<GridPos> from = {});
    explicit Subject(GridPos tile, std::optional<GridPos> from = {});
    Subject(const Subject&) = delete;
    Subject& operator=(const Subject&) = delete;
    ~Subject();

private:
    std::string former;
    std::optional<GridPos> formerFrom;
};

// Begins a story, and ends the one before. Returns where to put the party if it has to be told again.
GridPos Begin();
// Ends the story. What it has given belongs to the party for good, and is forgotten here.
void End();

// Records a gain of the present story. Does nothing outside a story.
void Keep(StoryGain gain);
// The first matching gain from when the same story was told before; nothing if there is none. The caller has
// to hand it out, since it isn't found a second time.
std::optional<StoryGain> Take(FunctionRef<bool(const StoryGain&)> isMeant);
// Gives the rewards to the party, but the experience only to those who fought, and changes their favour as
// the battle did.
void HandOut(const StoryGain& gain);
// All gains, marked as not handed out yet, for a save from before the story.
std::vector<StoryGain> ForRetelling();

// The gift as it was when the story was told before; else `gift`. A gift without unique items is neither
// recorded nor looked up.
GameRewards GiftAsBefore(GameRewards gift);
// The event that a lot had when its story was told before; else `event`, which is recorded.
int NumberAsBefore(int event);
// Seeds the random numbers, so that the next draws are the same as when the story was told before.
void DrawAsBefore();
// Hands out what the party won on lots whose story didn't end, since the dungeon has other lots on the next
// visit.
void LeaveDungeon(SecretPlaceIndex dungeon);

} // namespace StoryGains
