#pragma once

#include "config/Names.h"

#include <string>

// Through this the whole game unlocks achievements.
class StoreTools
{
public:
    // Of whoever is signed in; empty without an account.
    static inline std::string userId;

    static void UnlockAchievement(AchievementID achievementId);
    // By name: "洛羽入队". Does nothing for a name that is no achievement.
    static void UnlockAchievement(const std::string& name);
    static int GetAchievementScore() { return 0; }
};
