#include "Resources.h"

#include "Log.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>

namespace stage
{

namespace fs = std::filesystem;

namespace
{

std::vector<fs::path>& Places()
{
    static std::vector<fs::path> folders{RENDERED_ASSETS, SOURCE_ASSETS};
    return folders;
}

} // namespace

void Resources::SetFolders(const std::vector<std::string>& folders)
{
    Places().assign(folders.begin(), folders.end());
}

std::vector<std::string> Resources::Folders()
{
    return {Places().begin(), Places().end()};
}

std::string Resources::Find(std::string_view path)
{
    std::error_code ignored;
    for (const fs::path& folder : Places())
        if (const fs::path file = folder / path; fs::is_regular_file(file, ignored))
            return file.string();
    return {};
}

std::vector<std::string> Resources::In(std::string_view folder, std::string_view ending)
{
    std::set<std::string> found;
    std::error_code ignored;
    for (const fs::path& top : Places())
        for (const auto& entry : fs::directory_iterator(top / folder, ignored))
            if (entry.path().extension() == ending)
                found.insert(std::string(folder) + "/" + entry.path().stem().string());
    return {found.begin(), found.end()};
}

std::vector<std::string> Resources::Below(std::string_view folder, std::string_view ending)
{
    std::set<std::string> found;
    std::error_code ignored;
    for (const fs::path& top : Places())
        for (const auto& entry : fs::recursive_directory_iterator(top / folder, ignored))
            if (entry.path().extension() == ending)
                found.insert(entry.path().lexically_relative(top).replace_extension().string());
    return {found.begin(), found.end()};
}

std::string Resources::Text(std::string_view path)
{
    const std::string file = Find(path);
    std::ifstream stream(file, std::ios::binary);
    if (file.empty() || !stream)
    {
        Log::Error("file can't be read: ", path);
        return {};
    }
    return {std::istreambuf_iterator<char>(stream), {}};
}

} // namespace stage
