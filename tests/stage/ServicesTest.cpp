#include "Account.h"
#include "Application.h"
#include "Files.h"
#include "Log.h"
#include "Random.h"
#include "Settings.h"
#include "Stage.h"

#include <gtest/gtest.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <future>
#include <sys/wait.h>
#include <unistd.h>

using namespace stage;
namespace fs = std::filesystem;

namespace
{

// A data folder of its own, gone afterwards.
class ServicesTest : public testing::Test
{
protected:
    void SetUp() override
    {
        folder = fs::path(testing::TempDir()) / testing::UnitTest::GetInstance()->current_test_info()->name();
        fs::remove_all(folder);
        Files::SetDataFolder(folder.string());
        Settings::Reload();
        ASSERT_TRUE(Stage::Open({.title = "test", .withWindow = false}));
    }
    void TearDown() override
    {
        Account::SetFate({});
        Account::ListenToCompliance({});
        Account::ListenToAchievements({});
        Account::SignOut();
        Stage::Close();
        fs::remove_all(folder);
    }
    fs::path folder;
};

TEST_F(ServicesTest, AFileIsReplacedWholeOrNotAtAll)
{
    EXPECT_TRUE(Files::Write("a/b/story.txt", "first"));
    EXPECT_TRUE(Files::Write("a/b/story.txt", "second"));
    EXPECT_EQ(Files::Read("a/b/story.txt"), "second");
    EXPECT_EQ(Files::List("a/b"), std::vector<std::string>{"story.txt"});

    // If the new text can't be written, the old one stays.
    fs::create_directory(folder / "a/b/story.txt.new");
    EXPECT_FALSE(Files::Write("a/b/story.txt", "third"));
    EXPECT_EQ(Files::Read("a/b/story.txt"), "second");
    EXPECT_FALSE(Files::Write("a/b/story.txt/below", "x"));
    EXPECT_EQ(Files::Read("missing"), std::nullopt);
    EXPECT_TRUE(Files::Delete("missing"));
}

TEST_F(ServicesTest, TwoWhoWriteOneFileTakeTurns)
{
    const std::string first(200'000, 'a'), second(50'000, 'b');
    const auto mishaps = [&](const std::string& content)
    {
        int count = 0;
        for (int i = 0; i < 100; i++)
        {
            const bool written = Files::WriteCache("slot", content);
            const auto read = Files::Read("slot");
            count += !written || (read != first && read != second);
        }
        return count;
    };
    auto other = std::async(std::launch::async, mishaps, first);
    EXPECT_EQ(mishaps(second), 0);
    EXPECT_EQ(other.get(), 0);
}

TEST_F(ServicesTest, ASecondGameAddsToTheLogOfTheFirst)
{
    const std::string path = folder / "log.txt";
    Files::Write("log.txt", "of yesterday\n");
    Log::ToFile(path);
    Log::Debug("first");
    const pid_t second = fork();
    ASSERT_GE(second, 0);
    if (second == 0)
    {
        Log::ToFile(path);
        Log::Debug("second");
        _exit(0);
    }
    waitpid(second, nullptr, 0);
    Log::Debug("first again");
    EXPECT_EQ(Files::Read("log.txt"), "debug: first\ndebug: second\ndebug: first again\n");
}

TEST_F(ServicesTest, OnlyAWellFormedIdIsAnAccount)
{
    const auto signInWith = [](const std::string& stored)
    {
        Files::Write("account.txt", stored);
        std::string id;
        Account::SignIn([&](const Account::Answer& answer) { id = answer.unionId; });
        Stage::Frame(0);
        return id;
    };
    for (const std::string& broken : {std::string("ab\xff"), std::string("abc"), std::string(32, '\xff')})
    {
        const std::string id = signInWith(broken);
        EXPECT_EQ(id.size(), 32u);
        EXPECT_NE(id, broken);
        EXPECT_EQ(Files::Read("account.txt"), id);
        EXPECT_EQ(Files::Read("account.txt.broken"), broken);
    }
    EXPECT_EQ(signInWith(std::string(32, 'c') + "\n"), std::string(32, 'c'));
}

TEST_F(ServicesTest, SettingsOutliveTheProcessAndABrokenLine)
{
    Settings::SetInt("windowTypeKey", 3);
    Settings::SetFloat("bgmKey", 0.1f);
    Settings::SetInt("gone", 1);
    Settings::Delete("gone");
    {
        std::ofstream file(folder / "settings.txt", std::ios::app);
        file << "nonsense\nAccelerateKey two\nbgsKey nan\n";
    }
    Settings::Reload();
    EXPECT_EQ(Settings::GetInt("windowTypeKey"), 3);
    EXPECT_EQ(Settings::GetFloat("bgmKey"), 0.1f);
    EXPECT_EQ(Settings::GetInt("gone", 7), 7);
    EXPECT_EQ(Settings::GetInt("AccelerateKey", 1), 1);
    EXPECT_EQ(Settings::GetFloat("bgsKey", 0.2f), 0.2f);
}

TEST_F(ServicesTest, TheLocalAccountIsTheSameAtEverySignIn)
{
    std::vector<std::string> ids;
    int code = 0;
    Account::ListenToCompliance([&](int reported, const std::string&) { code = reported; });
    for (int i = 0; i < 2; ++i)
    {
        Account::SignIn(
            [&](const Account::Answer& answer)
            {
                ids.push_back(answer.unionId);
                Account::StartCompliance(answer.unionId);
            });
        EXPECT_EQ(ids.size(), i) << "answers come with the next frame";
        Stage::Frame(0);
        Stage::Frame(0);
        Account::SignOut();
    }
    ASSERT_EQ(ids.size(), 2u);
    EXPECT_EQ(ids[0], ids[1]);
    EXPECT_EQ(ids[0].size(), 32u);
    EXPECT_EQ(code, 500);

    Account::SetFate({.signIn = Account::Answer::Cancelled});
    Account::Answer::Kind kind = Account::Answer::SignedIn;
    Account::SignIn([&](const Account::Answer& answer) { kind = answer.kind; });
    Stage::Frame(0);
    EXPECT_EQ(kind, Account::Answer::Cancelled);
}

TEST_F(ServicesTest, AnAchievementIsAnnouncedOnce)
{
    std::vector<std::string> announced;
    Account::ListenToAchievements([&](const std::string& id) { announced.push_back(id); });
    for (const char* id : {"51", "7", "51"})
    {
        Account::UnlockAchievement(id);
        Stage::Frame(0);
    }
    EXPECT_EQ(announced, (std::vector<std::string>{"51", "7"}));
    EXPECT_EQ(Account::Achievements(), announced);
}

TEST_F(ServicesTest, TwoGamesThatUnlockAtOnceKeepAll)
{
    constexpr int each = 40;
    const pid_t other = fork();
    ASSERT_GE(other, 0);
    for (int i = 0; i < each; i++)
        Account::UnlockAchievement(std::to_string(other == 0 ? i : each + i));
    if (other == 0)
        _exit(0);
    waitpid(other, nullptr, 0);
    EXPECT_EQ(Account::Achievements().size(), 2u * each);
}

TEST_F(ServicesTest, ChanceKeepsItsBoundsAndRepeatsWithItsSeed)
{
    Random::Seed(7);
    const int first = Random::Int(1000);
    std::array<int, 3> hits{};
    for (int i = 0; i < 3000; ++i)
        ++hits.at(static_cast<std::size_t>(Random::Int(-1, 2) + 1));
    for (const int count : hits)
        EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(Random::Int(0), 0);
    EXPECT_EQ(Random::Int(5, 5), 5);
    Random::Seed(7);
    EXPECT_EQ(Random::Int(1000), first);
}

TEST(Application, CountsTicksFromTheYearOne)
{
    // 2020-01-01 is day 737,424.
    constexpr std::int64_t day = 86'400 * Application::ticksPerSecond;
    EXPECT_GT(Application::Ticks(), 737'424 * day);
    Application::SetClock([] { return std::int64_t{42}; });
    EXPECT_EQ(Application::Ticks(), 42);
    Application::SetClock({});
}

} // namespace
