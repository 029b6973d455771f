#include "tale/Reckoning.h"

#include "Account.h"
#include "config/names/AchievementID.h"
#include "config/names/GameTaskType.h"
#include "config/registries/ActorConfig.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "tale/OddJobs.h"
#include "tale/Player.h"

#include <gtest/gtest.h>

namespace
{

// The names without a row in the table are no tasks: nobody hands them out.
void ExpectEveryTaskDone()
{
    for (const GameTaskIndex task : Members<GameTaskIndex>())
        if (GameTask::GetTaskType(task) <= GameTaskType::Side && !GameTask(task).title.empty())
            EXPECT_EQ(std::ranges::count(GameParty::CompletedTasks(), task, &GameTask::taskIndex), 1)
                << NameOf(task);
}

void ExpectEverybodyWon()
{
    for (const auto& [who, actor] : ActorConfig::GetInstance().actorDic)
        EXPECT_TRUE(GameParty::IsCharacterInTeam(who)) << NameOf(who);
}

// True for what this run must have brought: not for full favour, the dice, or foes whom it hasn't beaten.
bool IsEarned(AchievementID achievement, const Player& you)
{
    constexpr std::string_view beat = "击败";
    const std::string_view name = NameOf(achievement);
    if (name.starts_with(beat))
        return std::ranges::any_of(you.battles, [&](const Player::Battle& battle)
                                   { return battle.won && NameOf(battle.foes) == name.substr(beat.size()); });
    if (name.ends_with("通关"))
        return achievement == AchievementID::简单通关; // that of the easiest road
    return !name.ends_with("好感度") && achievement != AchievementID::我是赌神;
}

void ExpectAchievements(const Player& you)
{
    const std::vector<std::string> given = stage::Account::Achievements();
    for (const AchievementID achievement : Members<AchievementID>())
        if (IsEarned(achievement, you))
            EXPECT_EQ(std::ranges::count(given, std::to_string(static_cast<int>(achievement))), 1)
                << NameOf(achievement);
}

} // namespace

void TakeStock(Player& you)
{
    DigUpTreasures(you);
    EXPECT_TRUE(GameParty::AcceptTasks().empty());
    ExpectEveryTaskDone();
    ExpectEverybodyWon();
    ExpectAchievements(you);
}
