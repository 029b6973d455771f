#include "config/names/CharacterIndex.h"
#include "state/GameParty.h"
#include "state/GamePartyData.h"
#include "state/Playing.h"
#include "state/saves/GlobalDataManager.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"

#include <atomic>
#include <csignal>
#include <random>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace stage;

namespace
{

// What the killed process had finished, seen from outside. Every save tells by its gold which one it is.
struct Finished
{
    static constexpr int slots = 3;
    int slot[slots] = {}, autosave = 0, run = 0;
    std::atomic<int> last = 0;
};

class KilledTest : public Playing
{
protected:
    // Writes slots, autosaves and the record of finished runs, until it dies.
    [[noreturn]] void SaveForEver(int from)
    {
        for (int i = from;; i++)
        {
            GameParty::partyData->gold = i;
            switch (i % 5)
            {
            case 3:
                SaveManager::AutoSaveData();
                finished->autosave = i;
                break;
            case 4:
                GlobalDataManager::SettleSaveData({.userId = GameParty::CurrentUserId(), .totalScore = i});
                finished->run = i;
                break;
            default:
                SaveManager::SaveGame(i % 5);
                finished->slot[i % 5] = i;
            }
            finished->last = i;
        }
    }
    // With `patient`, it waits for one whole save first: on a slow machine none might ever be finished.
    void KillAfter(std::chrono::microseconds time, bool patient)
    {
        const int from = finished->last + 1;
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0)
            SaveForEver(from);
        while (patient && finished->last < from)
        {
            ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "it died by itself";
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::this_thread::sleep_for(time);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
    }
    void Check()
    {
        const auto listed = SaveManager::GetAllSaveDataPreviews();
        for (int i = 0; i < Finished::slots; i++)
        {
            const auto save = SaveManager::GetSaveData(i);
            const auto& preview = listed[static_cast<std::size_t>(i)];
            ASSERT_EQ(save != nullptr, preview.has_value());
            if (!save)
                ASSERT_EQ(finished->slot[i], 0);
            else
            {
                ASSERT_GE(save->partyData->gold, finished->slot[i]);
                ASSERT_EQ(save->partyData->gold, preview->gold);
            }
        }
        const auto autosaves = SaveManager::GetAutoSaveDataPreivews();
        ASSERT_EQ(autosaves.size(), Files::List("UserData/AutoSave", "", ".sav").size());
        if (finished->autosave > 0)
            ASSERT_GE(SaveManager::GetAutoSaveData(autosaves.front())->partyData->gold, finished->autosave);
        ASSERT_GE(GlobalDataManager::GetGameScore(), finished->run);
        ASSERT_EQ(errors.said, std::vector<std::string>{});
    }

    Finished* finished =
        new (mmap(nullptr, sizeof(Finished), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
            Finished;
};

TEST_F(KilledTest, AtAnyMomentEverySaveIsStillThere)
{
    GameParty::RecruitCharacter(CharacterIndex::zud, false);
    GameParty::partyData->uuid = "run";
    ASSERT_TRUE(SaveManager::AutoSaveData()); // makes tables and cipher ready for the children
    std::mt19937 chance(7);
    for (int kill = 0; kill < 300 && !HasFailure(); kill++)
    {
        KillAfter(std::chrono::microseconds(chance() % 30'000), kill % 10 == 0);
        Check();
    }
    EXPECT_GE(finished->last.load(), 30);
}

} // namespace
