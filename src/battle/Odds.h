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

// The chances of the party's present line-up, in coloured words. Of several groups of foes the hardest
// counts; without any the text is empty.
std::string Tell(std::span<const EnemyGroup> lineUps);

using Foes = std::span<const EnemyIndex>;
// How many times longer the party lasts than the foes, times a fifth of its rounds: a party that lasts has
// time for its strongest arts. The computer wins about half of the fights at `even`.
float Of(const std::vector<GameActor*>& party, Foes foes);
constexpr float even = 0.35f;
// How many rounds the party would last, and how many the foes, if every unit struck once in each.
float RoundsOfParty(const std::vector<GameActor*>& party, Foes foes);
float RoundsOfFoes(const std::vector<GameActor*>& party, Foes foes);
// A companion's strength against these foes, to compare with that of others or to add to it.
float Worth(const GameActor& actor, Foes foes);

} // namespace Odds
