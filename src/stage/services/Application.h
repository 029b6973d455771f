#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace stage
{

// What the machine around the game offers.
class Application
{
public:
    // Whether this is a phone or tablet, played by touch. Tests may pretend that it is, or isn't.
    static bool IsMobile();
    static void PretendMobile(bool mobile);
    // In the system's browser; only http and https addresses.
    static void OpenPage(const std::string& address);
    // What was copied last, here or in another program.
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    // Local time in ticks of 100 ns since the first of January of the year 1.
    static std::int64_t Ticks();
    // Tests set the clock; an empty function gives the machine's back.
    static void SetClock(std::function<std::int64_t()> clock);

    static constexpr std::int64_t ticksPerSecond = 10'000'000;
};

} // namespace stage
