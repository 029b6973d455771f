#include "story/SpecialEvent.h"

#include "foundation/telling/Story.h"
#include "state/GameParty.h"
#include "state/StoreTools.h"

static Script Farewell()
{
    co_await SpecialEvent::ShowSettlement();
    co_await Story::Say(CharacterIndex::zud, "恭喜你游戏已通关！通关后你仍可以在游戏内自由活动，["
                                             "如果你觉得游戏还不错的话，可以将其推荐给身边的朋友]。");
    const int level = GameParty::partyData->level;
    constexpr AchievementID laurels[] = {AchievementID::简单通关, AchievementID::普通通关,
                                         AchievementID::困难通关, AchievementID::地狱通关};
    for (int i = 0; i <= std::min(level, 3); i++)
        StoreTools::UnlockAchievement(laurels[i]);
}

void SpecialEvent::ShowGamePassEvent()
{
    Farewell().Start();
}
