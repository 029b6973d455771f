#include "state/StoreTools.h"

#include "state/StoreAccountManager.h"

void StoreTools::UnlockAchievement(AchievementID achievementId)
{
    StoreAccountManager::UnlockAchievement(std::to_string(static_cast<int>(achievementId)));
}

void StoreTools::UnlockAchievement(const std::string& name)
{
    if (const auto achievement = Parse<AchievementID>(name))
        UnlockAchievement(*achievement);
}
