#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace stage
{

// Where the game's files lie: in the folders for the running program, unless others are
// named. The first folder that has a file wins. Pictures lie in "pictures", sounds in
// "sounds", layouts in "layouts", tables in "tables", an installed game's fonts in "fonts".
class Resources
{
public:
    // "../share/games/dengying" beside a program in this folder, if that is there; otherwise the
    // rendered assets and their sources in the checkout that it was built from.
    static std::vector<std::string> FoldersFor(std::string_view programFolder);
    static void SetFolders(const std::vector<std::string>& folders);
    static std::vector<std::string> Folders();
    // The file of this path below one of the folders; "" if there is none.
    static std::string Find(std::string_view path);
    // All files of this folder with this ending, without it, sorted: In("tables", ".tsv") finds "tables/x".
    static std::vector<std::string> In(std::string_view folder, std::string_view ending);
    // Those of its subfolders too.
    static std::vector<std::string> Below(std::string_view folder, std::string_view ending);
    // The whole text; "" (and logged) if it can't be read.
    static std::string Text(std::string_view path);
};

} // namespace stage
