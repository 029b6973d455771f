#pragma once

#include "foundation/FunctionRef.h"
#include "foundation/GridPos.h"
#include "state/saves/StoryGain.h"

#include <optional>

// What the party gets in the story that is being told, and what it got when a story was told before and the
// window closed on it.
namespace StoryGains
{

// While it stands, a story that begins is that of this tile, lot, task or person. By that and by the party's
// place it is known again.
class Of
{
public:
    explicit Of(std::string whose);
    explicit Of(GridPos tile);
    Of(const Of&) = delete;
    Of& operator=(const Of&) = delete;
    ~Of();

private:
    std::string former;
};

// A story begins. What any other has handed out is part of the run from here on.
void Begin();
// The player is free again, and what the story has brought is theirs for good.
void End();

// Outside a story it does nothing.
void Keep(StoryGain gain);
// The first that the same story brought before and that answers to this. It is the caller's to hand out.
std::optional<StoryGain> Take(FunctionRef<bool(const StoryGain&)> isMeant);
// To the party, and what was learned only to those who fought.
void HandOut(const StoryGain& gain);
// All of them, for a run that goes back to before the story.
std::vector<StoryGain> Untold();

// The same gift as when it was seen before, if it was. Only single pieces differ from one time to the next.
GameRewards AsSeen(GameRewards gift);
// The same event of a lot as the last time.
int AsDrawn(int event);
// What is drawn right after this is the same as the last time.
void DrawAsBefore();
// Whoever leaves a dungeon finds other lots in it the next time. They get what they won there.
void LeaveDungeon(SecretPlaceIndex dungeon);

} // namespace StoryGains
