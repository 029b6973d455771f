// The way to 关中 on 普通, with nothing but what the game gives. See docs/balance.md.

#include "Random.h"
#include "config/SystemConfig.h"
#include "config/names/CityIndex.h"
#include "model/GameActor.h"
#include "state/PartyMembers.h"
#include "state/PartyTime.h"
#include "state/Playing.h"
#include "tale/Haste.h"
#include "tale/MainRoad.h"
#include "tale/Novice.h"

namespace
{

int Day()
{
    return GameParty::Time() / GameParty::stepPerDay;
}

class FirstChapter : public Playing
{
protected:
    FirstChapter() : Playing(nullptr, {960, 540})
    {
        SpendMemoryToSaveTime();
        you.traces = std::getenv("TALE_TRACE") != nullptr;
        const char* seed = std::getenv("TALE_SEED");
        stage::Random::Seed(seed ? std::stoull(seed) : 1);
    }

    void ExpectToBeWonWithin(float minutes, Novice::Habits habits)
    {
        Novice novice(you, habits, minutes);
        try
        {
            Play(novice);
        }
        catch (const Stuck& stuck)
        {
            ADD_FAILURE() << you.Whereabouts() << "\n" << stuck.what();
        }
        EXPECT_EQ(you.faults, std::vector<std::string>{});
        std::printf("%zu battles, %td of them lost, in %.0f minutes (%.0f of training) and %d days; the hero "
                    "is of level %d\n",
                    you.battles.size(), std::ranges::count(you.battles, false, &Player::Battle::won),
                    novice.Minutes(), novice.minutesOfTraining, Day(),
                    GameParty::GameBattlers().front()->level);
    }

private:
    // The story goes on after the brawl and the fight with the thief, however they end.
    void Play(Novice& novice)
    {
        you.BeginChapter("关外");
        you.BeginRun("普通");
        LeaveTheSect(you);
        novice.Persevere(PassTheRobbers);
        CornerTheThief(you);
        for (const int newsAreDue = Day() + 3; Day() < newsAreDue;)
            novice.Train();
        for (const auto stretch : {AskForNews, FreeTheVillage, RescueTheGirl})
            novice.Persevere(stretch);
        novice.HuntScorpions();
        for (const auto stretch : {BrewTheCure, StormTheRuin, BringBackTheToken})
            novice.Persevere(stretch);
        novice.Persevere([](Player& player) { player.GoTo(CityIndex::泾阳城); });
    }

    Player you{driver};
};

} // namespace

TEST_F(FirstChapter, IsWonByWearingEatingAndFighting)
{
    ExpectToBeWonWithin(160, {});
}

TEST_F(FirstChapter, IsWonSoonerWithForgeAndBounties)
{
    ExpectToBeWonWithin(130, {.chooses = true, .shops = true, .takesJobs = true});
}

TEST_F(FirstChapter, IsWonByOneWhoTriesEverythingWithTheMostGenerousSettings)
{
    SystemConfig::SetExp_Addtion(2);
    SystemConfig::SetDrop_Addtion(2);
    SystemConfig::SetGold_Addtion(2);
    ExpectToBeWonWithin(
        110, {.chooses = true, .hires = true, .shops = true, .takesJobs = true, .seeksDungeons = true});
}
