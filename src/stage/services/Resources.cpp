#include "Resources.h"

#include "Log.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <set>

namespace stage
{

namespace fs = std::filesystem;

namespace
{

std::string ProgramFolder()
{
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetBasePath(), SDL_free);
    return folder ? folder.get() : "";
}

std::vector<std::string>& Places()
{
    static std::vector<std::string> folders = Resources::FoldersFor(ProgramFolder());
    return folders;
}

} // namespace

std::vector<std::string> Resources::FoldersFor(std::string_view programFolder)
{
    const fs::path installed = (fs::path(programFolder) / "../share/games/dengying").lexically_normal();
    if (std::error_code ignored; fs::is_directory(installed, ignored))
        return {installed.string()};
    return {RENDERED_ASSETS, SOURCE_ASSETS};
}

void Resources::SetFolders(const std::vector<std::string>& folders)
{
    Places() = folders;
}

std::vector<std::string> Resources::Folders()
{
    return Places();
}

std::string Resources::Find(std::string_view path)
{
    std::error_code ignored;
    for (const fs::path folder : Places())
        if (const fs::path file = folder / path; fs::is_regular_file(file, ignored))
            return file.string();
    return {};
}

std::vector<std::string> Resources::In(std::string_view folder, std::string_view ending)
{
    std::set<std::string> found;
    std::error_code ignored;
    for (const fs::path top : Places())
        for (const auto& entry : fs::directory_iterator(top / folder, ignored))
            if (entry.path().extension() == ending)
                found.insert(std::string(folder) + "/" + entry.path().stem().string());
    return {found.begin(), found.end()};
}

std::vector<std::string> Resources::Below(std::string_view folder, std::string_view ending)
{
    std::set<std::string> found;
    std::error_code ignored;
    for (const fs::path top : Places())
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
