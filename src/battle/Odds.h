#pragma once

#include <span>
#include <string>

struct EnemyGroup;

namespace Odds
{

// What a fight promises those whom the party fields now, in coloured words: an estimate from the attributes
// of both sides. Of several line-ups the hardest counts; without any it is empty.
std::string Tell(std::span<const EnemyGroup> lineUps);

} // namespace Odds
