#include "Clips.h"

#include "Log.h"
#include "Resources.h"

#include <sndfile.h>

#include <set>
#include <unordered_map>

namespace stage
{

namespace
{

constexpr std::string_view top = "sounds/", ending = ".ogg";

float Measure(const std::string& file, std::string_view path)
{
    SF_INFO info{};
    SNDFILE* sound = sf_open(file.c_str(), SFM_READ, &info);
    if (!sound || info.frames <= 0)
        Log::Error("sound can't be read: ", path, " (", sf_strerror(sound), ")");
    sf_close(sound);
    return sound && info.frames > 0 ? float(double(info.frames) / info.samplerate) : 0;
}

} // namespace

std::string Clips::File(std::string_view path)
{
    return Resources::Find(std::string(top).append(path).append(ending));
}

float Clips::Length(std::string_view path)
{
    const std::string file = File(path);
    if (file.empty())
    {
        static std::set<std::string, std::less<>> missing;
        if (missing.emplace(path).second)
            Log::Warning("sound is missing: ", path);
        return 0;
    }
    static std::unordered_map<std::string, float> lengths;
    const auto [known, isNew] = lengths.try_emplace(file);
    if (isNew)
        known->second = Measure(file, path);
    return known->second;
}

std::vector<std::string> Clips::In(std::string_view folder)
{
    std::vector<std::string> paths = Resources::In(std::string(top).append(folder), ending);
    for (std::string& path : paths)
        path.erase(0, top.size());
    return paths;
}

} // namespace stage
