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
    return Resources::Find("sounds/" + std::string(path) + ".ogg");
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

} // namespace stage
