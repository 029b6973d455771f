#include "Driver.h"
#include "Errors.h"
#include "Files.h"
#include "Game.h"
#include "Resources.h"
#include "RunCMake.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace fs = std::filesystem;
using stage::Resources;

namespace
{

// Without their endings. Of a picture that is there as JPEG the PNG isn't installed.
auto AllFiles()
{
    std::vector<std::string> pictures = Resources::Below("pictures", ".png");
    std::ranges::copy(Resources::Below("pictures", ".jpg"), std::back_inserter(pictures));
    std::ranges::sort(pictures);
    pictures.erase(std::ranges::unique(pictures).begin(), pictures.end());
    return std::vector{pictures, Resources::Below("sounds", ".ogg"), Resources::Below("layouts", ".xml"),
                       Resources::Below("tables", ".tsv"), Resources::Below("figures", ".svg")};
}

} // namespace

TEST(Install, TheGameStartsFromItsOwnFolderWhereverThatIsMoved)
{
    const std::string first = testing::TempDir() + "first", moved = testing::TempDir() + "搬 家";
    fs::remove_all(moved);
    const Outcome installing = RunCMake("--install '" BUILD_FOLDER "' --prefix '" + first + "'");
    ASSERT_TRUE(installing.succeeded) << installing.said;
    fs::rename(first, moved);
    for (const char* file : {"bin/dengying", "share/applications/dengying.desktop",
                             "share/icons/hicolor/scalable/apps/dengying.svg"})
        EXPECT_TRUE(fs::exists(moved + "/" + file)) << file;

    const auto inCheckout = AllFiles();
    Resources::SetFolders(Resources::FoldersFor(moved + "/bin"));
    ASSERT_EQ(Resources::Folders().size(), 1u);
    EXPECT_TRUE(fs::equivalent(Resources::Folders().front(), moved + "/share/games/dengying"));
    EXPECT_EQ(AllFiles(), inCheckout);
    EXPECT_NE(Resources::Find("fonts/LXGWWenKai-Regular.ttf"), "");

    stage::Files::SetDataFolder(testing::TempDir() + "data");
    Errors errors;
    Game::Start();
    stage::Driver driver({1280, 720});
    driver.Wait(1);
    EXPECT_FALSE(driver.Text("开始").empty());
    EXPECT_EQ(errors.said, std::vector<std::string>());
    fs::remove_all(moved); // some hundred megabytes
}
