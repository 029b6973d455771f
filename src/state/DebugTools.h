#pragma once

#include <string>
#include <string_view>

// What the developer menu does to the running game; tests call the same. Most numbers are limited to what
// the game allows. Functions that set a value call no listener and recompute nothing.
namespace DebugTools
{

// An item by name or number; or every piece of a set, whose name ends in "套", but not in "手套". A toast
// tells how it went. Nothing happens for a count below 1.
void GiveItem(std::string_view name, int count);
// Lets time pass, with everything that happens as the days go by.
void TimeElapse(int steps);
// By name or number; a toast if there is no such task.
void AcceptTask(std::string_view task);
void CompleteTask(std::string_view task);

// For every member. These two never lower a value.
void SetBreachCount(int count);
void SetLevel(int level);
// The level of the members' active skills, except normal attacks. Raises the members to that level too.
void SetSkillLevel(int level);
void SetFavorabilityValue(int value);
// For all that the members wear. ClaspMaster binds each piece to its wearer.
void ClaspMaster();
void SetStrengthenLevel(int level);

// `key` is the event's tile, such as "3_-7". Any value is taken.
void SetFixedEventValue(const std::string& key, int value);
void SetDifficult(int level);
// Starts the personal story of every character anew.
void RefreshCharacterData();
void RefreshShopItems();

} // namespace DebugTools
