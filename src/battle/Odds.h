#pragma once

#include "config/Names.h"

#include <span>
#include <string>
#include <vector>

class GameActor;
struct EnemyGroup;

// Estimates from the attributes of both sides; arts, bonds and grounds don't count.
namespace Odds
{

// What a fight promises those whom the party fields now, in coloured words. Of several line-ups the hardest
// counts; without any it is empty.
std::string Tell(std::span<const EnemyGroup> lineUps);

using Foes = std::span<const EnemyIndex>;
// How much longer the party lasts than the foes, and the more the longer it stands: whoever does has time for
// arts that tell. The computer wins about half of the fights at `even`.
float Of(const std::vector<GameActor*>& party, Foes foes);
constexpr float even = 0.35f;
// For how many rounds a party stands if each of those foes strikes once in each, and they the same.
float RoundsOfParty(const std::vector<GameActor*>& party, Foes foes);
float RoundsOfFoes(const std::vector<GameActor*>& party, Foes foes);
// What one companion counts for against them, beside others.
float Worth(const GameActor& actor, Foes foes);

} // namespace Odds
