#pragma once

#include "Resources.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

// Tables that replace those of the game while this lives. What the game has read before doesn't change.
class OwnTables
{
public:
    OwnTables()
    {
        std::vector<std::string> withOwn = usual;
        withOwn.insert(withOwn.begin(), folder.string());
        stage::Resources::SetFolders(withOwn);
    }
    ~OwnTables()
    {
        stage::Resources::SetFolders(usual);
        std::filesystem::remove_all(folder);
    }
    OwnTables(const OwnTables&) = delete;
    OwnTables& operator=(const OwnTables&) = delete;

    void Write(const std::string& name, std::string_view content) const
    {
        WriteFile("tables/" + name + ".tsv", content);
    }
    // Any other asset, by its whole path.
    void WriteFile(const std::string& path, std::string_view content) const
    {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << content;
    }

private:
    const std::vector<std::string> usual = stage::Resources::Folders();
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "own";
};
