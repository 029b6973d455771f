#include "LayoutFile.h"

#include "Log.h"
#include "Resources.h"
#include "Time.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <map>

namespace stage
{

std::shared_ptr<LayoutFile> LayoutFile::Open(std::string_view path)
{
    using Clock = std::chrono::steady_clock;
    struct Known
    {
        std::shared_ptr<LayoutFile> layout;
        std::string file;
        std::filesystem::file_time_type written;
        Clock::time_point checked;
        double used = 0; // by Time::Now
    };
    static std::map<std::string, Known, std::less<>> known;
    // How long a file counts as unchanged without a look at the disk: a thousand cells may be made at once.
    constexpr auto fresh = std::chrono::milliseconds(10);

    auto found = known.find(path);
    const auto now = Clock::now();
    if (found != known.end() && now - found->second.checked < fresh)
        return found->second.layout;

    const std::string resource = "layouts/" + std::string(path) + ".xml", file = Resources::Find(resource);
    if (file.empty())
    {
        Log::Error("layout is missing: ", resource);
        return nullptr;
    }
    std::error_code ignored;
    const auto written = std::filesystem::last_write_time(file, ignored);
    if (found == known.end())
        found = known.emplace(path, Known{}).first;
    Known& one = found->second;
    one.checked = now;
    one.used = Time::Now();
    if (one.file != file || one.written != written)
    {
        one.layout = Read(resource);
        one.file = file;
        one.written = written;
        // The others take 32 KB or more each, and are quickly read again. One with faults stays, to name them
        // only once.
        constexpr double idle = 60;
        std::erase_if(known,
                      [](const auto& entry)
                      {
                          const Known& other = entry.second;
                          return Time::Now() - other.used > idle && other.layout.use_count() == 1 &&
                                 other.layout->complaints.empty();
                      });
    }
    return one.layout;
}

std::shared_ptr<LayoutFile> LayoutFile::Read(const std::string& resource)
{
    auto layout = std::make_shared<LayoutFile>();
    layout->path = resource;
    layout->text = Resources::Text(resource);
    // After a syntax error, the elements before it are still used.
    if (const auto result = layout->document.load_string(layout->text.c_str()); !result)
        layout->Complain(result.offset, result.description());
    return layout->Root() ? layout : nullptr;
}

std::string LayoutFile::Line(std::ptrdiff_t offset) const
{
    const auto until = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return ", line " + std::to_string(std::count(text.begin(), until, '\n') + 1);
}

void LayoutFile::Complain(const pugi::xml_node& where, const std::string& what)
{
    Complain(where.offset_debug(), what);
}

void LayoutFile::Complain(std::ptrdiff_t offset, const std::string& what)
{
    std::string complaint = path + Line(offset) + ": " + what;
    if (complaints.contains(complaint))
        return;
    Log::Error(complaint);
    complaints.insert(std::move(complaint));
}

} // namespace stage
