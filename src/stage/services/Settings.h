#pragma once

#include <string_view>

namespace stage
{

// What the player chose, by key, kept from one start to the next. A key mustn't hold spaces. Reads come from
// memory. Every change is written at once, and made safe from a power cut a second after the last one, if the
// game still runs.
class Settings
{
public:
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void Delete(std::string_view key);
    // Reads the file of the data folder again.
    static void Reload();

private:
    friend class Stage;
    static void EndFrame();
};

} // namespace stage
