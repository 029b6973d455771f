#include "battle/Fighting.h"

#include "Files.h"
#include "Settings.h"
#include "config/names/CharacterIndex.h"

#include <filesystem>

OwnDataFolder::OwnDataFolder()
{
    const std::string folder = testing::TempDir() + "arena";
    std::filesystem::remove_all(folder);
    stage::Files::SetDataFolder(folder);
    stage::Settings::Reload();
}

Fighting::Fighting() : hero(Join(CharacterIndex::zud, 10)) {}

Fighting::~Fighting()
{
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}
