#include "Driver.h"
#include "Errors.h"
#include "Files.h"
#include "Game.h"
#include "Resources.h"
#include "config/Names.h"
#include "config/registries/EnemyConfig.h"
#include "config/registries/ItemConfig.h"
#include "content/EnemyGroup.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace
{

// What a designer wrote last night, by table.
const std::map<std::string, std::string> newRows = {
    {"equipment", "秋水剑\t2014\t\t3\t\tAtkBase=40\tAtkSpd=0.08"},
    {"enemies", "白额虎\t8\t野猪\tElite\t刺客\t500/900\t80\t60\t50\t\t\t\t普攻通用1"},
    {"enemy_drops", "白额虎\t\t0.5 秋水剑"},
    {"enemy_groups", "野猪\t白额虎 白额虎_魔"},
    {"errands", "蒋三财_算盘\t5043\t\t\t\t\t\t木材x8 铁矿x8"},
};

// A folder with all tables, where somebody slipped on the keys at the end of each.
std::string Tables(const std::string& folder)
{
    fs::create_directories(folder + "/tables");
    for (const std::string& table : stage::Resources::In("tables", ".tsv"))
    {
        const std::string name = fs::path(table).filename();
        std::ofstream file(folder + "/" + table + ".tsv");
        file << stage::Resources::Text(table + ".tsv");
        if (const auto row = newRows.find(name); row != newRows.end())
            file << row->second << "\n";
        file << std::string(100, '\t') << "?\n";
    }
    return folder;
}

} // namespace

// In a program of its own: tables are read once.
TEST(Start, ReadsEveryTableAndNamesWhatIsWrong)
{
    auto folders = stage::Resources::Folders();
    const std::vector<std::string> tables = stage::Resources::In("tables", ".tsv");
    folders.insert(folders.begin(), Tables(testing::TempDir() + "assets"));
    stage::Resources::SetFolders(folders);
    stage::Files::SetDataFolder(testing::TempDir() + "data");
    Errors errors;

    Game::Start();
    stage::Driver driver({1280, 720});
    driver.Wait(1);
    EXPECT_FALSE(driver.Text("开始").empty());

    EXPECT_EQ(errors.said.size(), tables.size());
    for (const std::string& table : tables)
        EXPECT_EQ(
            std::ranges::count_if(
                errors.said, [&](const std::string& error)
                { return error.starts_with(table + ".tsv:") && error.ends_with("more cells than columns"); }),
            1)
            << table;

    const auto sword = Parse<ItemIndex>("秋水剑");
    ASSERT_TRUE(sword);
    EXPECT_EQ(ItemConfig::GetItemData(*sword)->price, 1000);
    EXPECT_EQ(std::ranges::count(ItemConfig::GetEquipmentIndexList(2, 3), *sword), 1);

    const EnemyGroup& pair = EnemyGroup::GetEnemyGroup(GameEventType::野猪, 99);
    ASSERT_EQ(pair.indexList.size(), 2u);
    const EnemyData &tiger = EnemyConfig::GetEnemyData(pair.indexList[0]),
                    &possessed = EnemyConfig::GetEnemyData(pair.indexList[1]);
    EXPECT_EQ(possessed.battlerName, "白额虎");
    EXPECT_EQ(possessed.battlerAttribute.hpBase, 900);
    EXPECT_EQ(possessed.originIndex, tiger.index);
    EXPECT_EQ(tiger.GetDorpItems().back().dropEntries.front().itemIndex, *sword);
    EXPECT_TRUE(Parse<GameTaskIndex>("蒋三财_算盘"));
}
