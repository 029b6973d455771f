#include "LayoutFile.h"

#include "Log.h"
#include "Resources.h"

#include <algorithm>
#include <filesystem>
#include <map>

namespace stage
{

std::shared_ptr<LayoutFile> LayoutFile::Open(std::string_view path)
{
    struct Known
    {
        std::string file;
        std::filesystem::file_time_type written;
        std::shared_ptr<LayoutFile> layout;
    };
    static std::map<std::string, Known, std::less<>> known;

    const std::string resource = "layouts/" + std::string(path) + ".xml", file = Resources::Find(resource);
    if (file.empty())
    {
        Log::Error("layout is missing: ", resource);
        return nullptr;
    }
    std::error_code ignored;
    const auto written = std::filesystem::last_write_time(file, ignored);
    Known& one = known[resource];
    if (one.file == file && one.written == written)
        return one.layout;
    auto layout = std::make_shared<LayoutFile>();
    layout->path = resource;
    layout->text = Resources::Text(resource);
    const pugi::xml_parse_result result = layout->document.load_string(layout->text.c_str());
    if (!result)
        Log::Error(resource, layout->Line(result.offset), ": ", result.description());
    one = {file, written, result ? layout : nullptr};
    return one.layout;
}

std::string LayoutFile::Line(std::ptrdiff_t offset) const
{
    const auto until = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return ", line " + std::to_string(std::count(text.begin(), until, '\n') + 1);
}

void LayoutFile::Complain(const pugi::xml_node& where, const std::string& what)
{
    std::string complaint = path + Line(where.offset_debug()) + ": " + what;
    if (complaints.contains(complaint))
        return;
    Log::Error(complaint);
    complaints.insert(std::move(complaint));
}

} // namespace stage
