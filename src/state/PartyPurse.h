#pragma once

#include "foundation/Listeners.h"

#include <vector>

class GameActor;
struct GameRewards;

namespace GameParty
{

int Gold();
// A negative value pays. The purse never falls below 0, so ask before paying.
void GainGold(int value);
int Prestige();
int PrestigeLevel();
int TotalPrestige();
// A negative value pays, and leaves TotalPrestige as it is. Unlike gold, prestige may fall below 0.
void GainPrestige(int value);
// The prestige that the next level costs.
int GetPrestigeLevelUpValue();
// What prices in prestige are multiplied by.
float GetPrestigeDiscount();
float GetPrestigeExpAddtion();
inline constexpr int MaxPrestigeLevel = 16;
inline constexpr float PrestigeDiscountRate = 0.02f, PrestigeExpAddtion = 0.04f;

// Each of `gameActors`, by default the whole party, gets the full experience, times the sum of `expRate` and
// their own GetExpAddition.
void GainRewards(const GameRewards& rewards);
void GainRewards(const GameRewards& rewards, const std::vector<GameActor*>& gameActors, float expRate);

// Each hears the new amount.
extern Listeners<int> goldChangeActions, prestigeChangeActions;

} // namespace GameParty
