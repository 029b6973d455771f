#include "Clips.h"
#include "Log.h"
#include "Resources.h"
#include "Scenes.h"
#include "SoundSource.h"
#include "Stage.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <filesystem>
#include <fstream>

using namespace stage;
namespace fs = std::filesystem;

namespace
{

class SoundTest : public testing::Test
{
protected:
    void SetUp() override
    {
        fs::create_directories(folder / "sounds/Audio/SE");
        Resources::SetFolders({folder.string()});
        Write("锣", 2);
        Write("鼓", 0.5f);
        Log::Listen([this](LogLevel level, const std::string& line)
                    { complaints += level >= LogLevel::Warning ? line + "\n" : ""; });
        ASSERT_TRUE(Stage::Open({.title = "test", .withWindow = false}));
        source = &Scenes::Root().AddChild("player").Add<SoundSource>();
    }
    void TearDown() override
    {
        Stage::Close();
        Log::Listen({});
        Resources::SetFolders(usualFolders);
        fs::remove_all(folder);
    }

    // Silence in the plainest format there is; the reader looks at what a file holds, not
    // at its ending.
    void Write(const std::string& name, float seconds) const
    {
        constexpr std::uint32_t rate = 8000;
        const auto bytes = std::uint32_t(seconds * rate);
        std::ofstream file(folder / "sounds/Audio/SE" / (name + ".ogg"), std::ios::binary);
        const auto number = [&](std::uint32_t value, int size)
        {
            file.write(reinterpret_cast<const char*>(&value), size);
        };
        file << "RIFF";
        number(36 + bytes, 4);
        file << "WAVEfmt ";
        number(16, 4);
        number(1, 2);
        number(1, 2);
        number(rate, 4);
        number(rate, 4);
        number(1, 2);
        number(8, 2);
        file << "data";
        number(bytes, 4);
        file << std::string(bytes, '\x80');
    }
    static void Pass(float seconds)
    {
        for (int tenths = int(seconds * 10 + 0.5f); tenths > 0; --tenths)
            Stage::Frame(0.1f);
    }

    const std::vector<std::string> usualFolders = Resources::Folders();
    const fs::path folder = fs::temp_directory_path() / "SoundTest";
    std::string complaints;
    SoundSource* source = nullptr;
};

TEST_F(SoundTest, ASoundLastsAsLongAsItsClipInGameTime)
{
    source->Play("Audio/SE/锣");
    Pass(1);
    EXPECT_TRUE(source->Playing());
    EXPECT_NEAR(source->Position(), 1, 0.001f);
    source->SetPitch(2);
    Pass(0.4f);
    EXPECT_TRUE(source->Playing());
    Pass(0.2f);
    EXPECT_FALSE(source->Playing());
    EXPECT_FLOAT_EQ(source->Position(), 2);
}

TEST_F(SoundTest, ALoopBeginsWhereItIsToldAndNeverEnds)
{
    source->Play("Audio/SE/锣", true, 1.5f);
    EXPECT_FLOAT_EQ(source->Position(), 1.5f);
    Pass(10);
    EXPECT_TRUE(source->Playing());
    EXPECT_NEAR(source->Position(), 1.5f, 0.001f);
    source->Stop();
    EXPECT_FALSE(source->Playing());
}

TEST_F(SoundTest, ShortSoundsOverlapAndTheLongestEndsLast)
{
    source->PlayOnce("Audio/SE/锣");
    source->PlayOnce("Audio/SE/鼓");
    Pass(1);
    source->PlayOnce("Audio/SE/鼓");
    Pass(0.8f);
    EXPECT_TRUE(source->Playing());
    Pass(0.3f);
    EXPECT_FALSE(source->Playing());
}

TEST_F(SoundTest, APauseHoldsTheTimeOfTheSound)
{
    source->Play("Audio/SE/锣");
    Pass(0.5f);
    source->Pause();
    Pass(5);
    EXPECT_FALSE(source->Playing());
    EXPECT_NEAR(source->Position(), 0.5f, 0.001f);
    source->Resume();
    Pass(1);
    EXPECT_TRUE(source->Playing());
    Pass(0.6f);
    EXPECT_FALSE(source->Playing());
}

TEST_F(SoundTest, HidingTheObjectEndsItsSounds)
{
    source->Play("Audio/SE/锣", true);
    source->Owner().SetActive(false);
    source->Owner().SetActive(true);
    EXPECT_FALSE(source->Playing());
}

TEST_F(SoundTest, AMissingOrBrokenClipIsNamedOnceAndOverAtOnce)
{
    std::ofstream(folder / "sounds/Audio/SE/破锣.ogg") << "not a sound";
    for (const std::string clip : {"Audio/SE/破锣", "Audio/SE/无声"})
    {
        complaints.clear();
        source->Play(clip, true);
        EXPECT_FALSE(source->Playing()) << clip;
        EXPECT_FLOAT_EQ(source->Position(), 0) << clip;
        EXPECT_NE(complaints.find(clip), std::string::npos) << complaints;
        complaints.clear();
        source->PlayOnce(clip);
        EXPECT_FALSE(Clips::Exists(clip));
        EXPECT_EQ(complaints, "");
    }
}

TEST_F(SoundTest, ClipsTellTheirLength)
{
    EXPECT_FLOAT_EQ(Clips::Length("Audio/SE/鼓"), 0.5f);
}

} // namespace
