#pragma once

#include "foundation/GridPos.h"
#include "story/Deeds.h"

#include <string>

// The verbs of stories that are told on the world map.
namespace Story
{

// Who walks in front: the first of the party.
CharacterIndex Leader();
// The picture of a place under the open sky as it looks at this hour: by night "山道-夜晚", if there is one.
std::string ByTheHour(const std::string& picture);
// The party walks so many tiles, the other way for a negative number, without triggering any event. The first
// tile is taken even if it is barred; false if a later one was. Defined in world/screens/ActorController.cpp.
Reply<bool> Walk(Direction direction, int steps = 1);
// Both put the party on this tile, without triggering its event. GlideTo lets the camera glide there, and
// answers when it has arrived. Defined in world/screens/ActorController.cpp.
void PutOn(GridPos pos, Direction facing);
Reply<bool> GlideTo(GridPos pos);
// For an event on which the party stands: a lost fight leads back to the tile that lies this step away, not
// onto the event. Call Win with BackTo::Earlier after it.
void CheckpointBeside(GridPos step);
// After a lost fight: the party turns from the foe, so that a key pressed too late doesn't begin it again,
// and is told what went wrong.
void Withdraw();
// Hands it out at once, and says so in lines that come and go by themselves. Defined beside RewardShowCanvas.
void Gather(const GameRewards& rewards);

} // namespace Story
