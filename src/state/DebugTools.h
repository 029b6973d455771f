#pragma once

#include <string>
#include <string_view>

// What the developer menu does to the running game; tests call the same. Numbers are held to what the game
// can have. Nothing is announced or recomputed, unless it says so.
namespace DebugTools
{

// An item or, for a name ending in "套", every piece of a set; by name or number. A toast tells how it went.
// Nothing happens for a count below 1.
void GiveItem(std::string_view name, int count);
// With all that the days bring.
void TimeElapse(int steps);
// By name or number; a toast if there is no such task.
void AcceptTask(std::string_view task);
void CompleteTask(std::string_view task);

// For every member. The first two only raise.
void SetBreachCount(int count);
void SetLevel(int level);
// Of their arts. It raises the members to that level too.
void SetSkillLevel(int level);
void SetFavorabilityValue(int value);
// For all that the members wear.
void ClaspMaster();
void SetStrengthenLevel(int level);

// By tile: "3_-7".
void SetFixedEventValue(const std::string& key, int value);
void SetDifficult(int level);
// Everybody's own story begins anew.
void RefreshCharacterData();
void RefreshShopItems();

} // namespace DebugTools
