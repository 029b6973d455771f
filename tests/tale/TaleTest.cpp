// One run from the title to the settlement, and the first morning of the next. See docs/tale.md.

#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "foundation/ThreadManager.h"
#include "model/GameActor.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyMembers.h"
#include "state/PartyRecord.h"
#include "state/Playing.h"
#include "state/saves/GlobalDataManager.h"
#include "tale/Chapters.h"
#include "tale/Haste.h"
#include "tale/Player.h"

#include <filesystem>

namespace fs = std::filesystem;

namespace
{

std::string Setting(const char* name, const char* otherwise = "")
{
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

class Tale : public Playing
{
protected:
    Tale() : Playing(std::getenv("TALE_FROM"), {960, 540})
    {
        SpendMemoryToSaveTime();
        you.traces = std::getenv("TALE_TRACE") != nullptr;
        you.watches = [this, number = 10000]() mutable
        {
            KeepPicture(std::to_string(++number) + " " + you.Whereabouts());
        };
    }

    void Play()
    {
        try
        {
            if (PlayChapters())
                BeginAgainInHell();
        }
        catch (const std::exception& stuck)
        {
            const std::string picture = testing::TempDir() + "stuck.png";
            driver.TakePicture(picture);
            ADD_FAILURE() << you.Whereabouts() << "\n" << stuck.what() << "\nas " << picture << " shows";
        }
        EXPECT_EQ(you.faults, std::vector<std::string>{});
    }

    Player you{driver};

private:
    // False if it was told to stop before the end.
    bool PlayChapters()
    {
        for (const Chapter& chapter : SetOut())
        {
            Keep(chapter);
            PlayChapter(you, chapter);
            if (chapter.name == Setting("TALE_UNTIL") && &chapter != &Chapters().back())
                return Keep((&chapter)[1]), false;
        }
        return true;
    }

    // Gives the chapters that are still to be played.
    std::span<const Chapter> SetOut()
    {
        const std::string from = fs::path(Setting("TALE_FROM")).filename();
        if (from.empty())
            return BeginTheTale(you), Chapters();
        you.BeginChapter("the title");
        you.Load();
        return {std::ranges::find(Chapters(), from, &Chapter::name), Chapters().end()};
    }

    void Keep(const Chapter& next) const
    {
        if (Setting("TALE_KEEP").empty())
            return;
        const fs::path kept = fs::path(Setting("TALE_KEEP")) / next.name;
        ThreadManager::Wait();
        fs::remove_all(kept);
        fs::create_directories(kept);
        fs::copy(folder, kept, fs::copy_options::recursive);
    }

    void BeginAgainInHell()
    {
        you.BeginChapter("the second run");
        EXPECT_GT(GlobalDataManager::GetGameScore(), 0);
        you.QuitToTitle();
        you.BeginRun("地狱", {"紫夜", "500继承点"});
        you.TalkTo(CharacterIndex::萧凌云);
        you.LeavePlace();
        you.Expect("with(紫夜) task(前往永安城) !最终决战");
        EXPECT_EQ(GameParty::partyData->level, 3);
        EXPECT_EQ(GameParty::GetCountOfItem(ItemIndex::凝血丹), 10);
        EXPECT_EQ(GameParty::GameBattlers().front()->level, 1);
    }
};

} // namespace

TEST_F(Tale, Watched)
{
    Play();
}

TEST_F(Tale, Skipped)
{
    you.skips = true;
    Play();
}
