#pragma once

#include <cstddef>

class GameCharacter;

// How the player arranges the party. Every change takes effect at once. If one is refused, a toast says why
// and nothing changes.
namespace LineUp
{

// Whoever stands in that slot takes the member's old one, or stops fighting if the member had none.
// When the line-up is full, a member who doesn't fight yet is refused an empty slot.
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
