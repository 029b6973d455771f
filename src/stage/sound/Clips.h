#pragma once

#include <string>
#include <string_view>

namespace stage
{

// The game's sounds and music, by path without ending: "Audio/BGM/城镇音乐/山泉".
class Clips
{
public:
    // A missing or broken clip doesn't exist; the log names it once.
    static bool Exists(std::string_view path) { return Length(path) > 0; }
    // In seconds; 0 if it doesn't exist.
    static float Length(std::string_view path);
    // The clip's path on the disk; "" if there is none.
    static std::string File(std::string_view path);
};

} // namespace stage
