#pragma once

#include "foundation/Listeners.h"

#include <string>

namespace GameParty
{

// Time, in steps, and what is renewed as it passes.
inline constexpr int stepPerHour = 50, hourPerDay = 12, stepPerDay = stepPerHour * hourPerDay;
int Time();
// How much of the day is over. It begins at sunrise, so noon is at a quarter and sunset at a half.
float ShareOfDay();
void TimeElapse(int value);
std::string GetCurrentTimeString();
std::string GetCurrentTimeString(int time, bool showHour);
int GetStamina();
// A negative value spends. Capped at the maximum; it may fall below 0.
void GainStamina(int value);
inline constexpr int MaxStaminaDefault = 100;
// At a level of prestige; by default the party's.
int GetMaxStamina();
int GetMaxStamina(int level);
int DailyStaminaRecover();
int DailyStaminaRecover(int level);

void RefreshAllShopItems();
void RefreshAllPrestigeItems();
// In days.
inline constexpr int ShopItemRefreshInterval = 10, PrestigeItemRefreshInterval = 10;
inline constexpr int rewardTaskRefreshInterval = 5, carryItemsRefreshInterval = 5;
// Days until the boards, the shops and the prestige shops are renewed; at least 1.
int GetRewardTaskRefreshDays();
int GetShopRefreshDays();
int GetPrestigeShopRefreshDays();

// Each hears the new amount.
extern Listeners<int> staminaChangeActions, timeChangeActions;

} // namespace GameParty
