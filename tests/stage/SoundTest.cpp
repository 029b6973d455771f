#include "Clips.h"
#include "Log.h"
#include "Resources.h"
#include "Scenes.h"
#include "SoundSource.h"
#include "Speakers.h"
#include "Stage.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>
#include <utility>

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

    // Writes silence, or one other sample over and over, in the plainest format there is. The ending .ogg
    // doesn't matter: the reader looks at what a file holds.
    void Write(const std::string& name, float seconds, char sample = '\x80') const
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
        file << std::string(bytes, sample);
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

// Lets the device write into a pipe, so that it hangs while nobody listens.
int OpenPipe(const fs::path& folder)
{
    const std::string pipe = folder / "pipe", settings = folder / "openal.conf";
    mkfifo(pipe.c_str(), 0600);
    std::ofstream(settings) << "drivers = wave\nchannels = mono\nsample-type = int16\n[wave]\nfile = "
                            << pipe;
    const int end = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    fcntl(end, F_SETPIPE_SZ, 4096);
    setenv("ALSOFT_CONF", settings.c_str(), 1);
    Speakers::Open();
    pollfd heard{end, POLLIN, 0};
    poll(&heard, 1, 10'000);
    fcntl(end, F_SETFL, 0);
    return end;
}

// The loudest of the next samples; -1 when the device is closed.
int Loudest(int pipe, int samples)
{
    int loudest = -1;
    std::int16_t sample = 0;
    for (; samples > 0 && read(pipe, &sample, sizeof sample) == sizeof sample; --samples)
        loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

TEST_F(SoundTest, WhatAHangingDeviceHasMissedIsOver)
{
    const auto loudestAfterwards = [this]
    {
        Write("鼓", 0.5f, '\x90');
        Write("钟", 10, '\x90');
        const int pipe = OpenPipe(folder);
        for (int i = 0; i < 10; ++i)
            source->PlayOnce("Audio/SE/鼓");
        std::this_thread::sleep_for(std::chrono::seconds(2));
        source->PlayOnce("Audio/SE/钟");
        Loudest(pipe, 8192); // what was in its buffer when it began to hang
        int loudest = 0;
        while (loudest == 0)
            loudest = Loudest(pipe, 8192);
        return std::max(loudest, Loudest(pipe, 8192));
    };
    // OpenAL reads its settings once, so this takes a process of its own.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(
        {
            const int loudest = loudestAfterwards();
            std::fprintf(stderr, "%d\n", loudest);
            std::_Exit(loudest > 0 && loudest < 5000 ? 0 : 1);
        },
        testing::ExitedWithCode(0), "")
        << "a single one has 4096";
}

TEST_F(SoundTest, ManyAtOnceAreAsLoudAsOneAndNoneCracks)
{
    const auto isGentle = [this]
    {
        Write("钟", 10, '\x90');
        const int pipe = OpenPipe(folder);
        Loudest(pipe, 8192); // the file's head
        Object& band = Scenes::Root().AddChild("band");
        for (int i = 0; i < 7; ++i)
            band.AddChild("player").Add<SoundSource>().Play("Audio/SE/钟", false, 5);
        int loudest = 0, largestStep = 0;
        std::int16_t before = 0, sample = 0;
        for (int i = 0; i < 60'000 && read(pipe, &sample, sizeof sample) == sizeof sample; ++i)
        {
            loudest = std::max(loudest, std::abs(sample));
            largestStep = std::max(largestStep, std::abs(sample - std::exchange(before, sample)));
            if (i == 30'000)
                band.SetActive(false);
        }
        std::fprintf(stderr, "up to %d, in steps up to %d, down to %d\n", loudest, largestStep, sample);
        return loudest > 4000 && loudest < 5000 && largestStep < 100 && sample == 0;
    };
    // As above.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(std::_Exit(isGentle() ? 0 : 1), testing::ExitedWithCode(0), "") << "a single one has 4096";
}

} // namespace
