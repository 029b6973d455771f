#pragma once

#include <cstddef>

class GameCharacter;

// How the player arranges the party. Every change takes effect at once. If one is refused, a toast says why
// and nothing changes.
namespace LineUp
{

// Whoever stands in that slot takes the member's old one, or stops fighting if the member had none.
// Refused for an empty slot when the line-up is full.
void Place(const GameCharacter& member, std::size_t slot);
// False for the last fighter, who stays. True for a member who doesn't fight.
bool Withdraw(const GameCharacter& member);

enum class Side
{
    Before,
    Instead, // the two trade places
    After
};
// Moves a member beside another in the party's list, whose first is the leader.
void Reorder(GameCharacter& member, GameCharacter& target, Side side);

} // namespace LineUp
