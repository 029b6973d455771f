#pragma once

#include "story/Deeds.h"

// The verbs of stories that are told on the world map.
namespace Story
{

// Who walks in front: the first of the party.
CharacterIndex Leader();
// The party walks so many tiles, on which nothing happens to it; false if the way was barred. Defined beside
// the avatar.
Reply<bool> Walk(Direction direction, int steps = 1);
// Hands it out at once, and says so in lines that come and go by themselves. Defined beside RewardShowCanvas.
void Gather(const GameRewards& rewards);

} // namespace Story
