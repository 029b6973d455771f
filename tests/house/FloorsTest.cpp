#include "RunCMake.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace
{

// What the build says to a source folder with just two files, of which one includes the other.
Outcome Check(const std::string& file, const std::string& header)
{
    const fs::path sources = testing::TempDir() + "sources";
    fs::remove_all(sources);
    fs::create_directories((sources / file).parent_path());
    fs::create_directories((sources / header).parent_path());
    std::ofstream(sources / file) << "#include \"" << header << "\"\n";
    std::ofstream(sources / header) << "#pragma once\n";
    return RunCMake("'-DSOURCES=" + sources.string() + "' -P '" SOURCE_FOLDER "/src/Floors.cmake'");
}

} // namespace

TEST(Floors, AnIncludeMayRunDownButNotUp)
{
    const std::pair<std::string, std::string> lowAndHigh[] = {
        {"foundation/views/Low.h", "config/registries/High.h"},
        {"model/Low.h", "ui/items/High.h"},
        {"battle/Low.h", "battle/screens/High.h"},
        {"ui/items/Low.h", "story/places/High.h"},
        {"skills/party/Low.h", "High.h"},
    };
    for (const auto& [low, high] : lowAndHigh)
    {
        SCOPED_TRACE(low + " lies below " + high);
        const Outcome down = Check(high, low), up = Check(low, high);
        EXPECT_TRUE(down.succeeded) << down.said;
        EXPECT_FALSE(up.succeeded);
        EXPECT_TRUE(up.said.find(low) != up.said.npos && up.said.find(high) != up.said.npos) << up.said;
    }
}
