#include "Application.h"

#include "Log.h"

#include <SDL.h>
#include <chrono>
#include <ctime>
#include <memory>

namespace stage
{

namespace
{

#if defined(__ANDROID__)
bool mobileDevice = true;
#else
bool mobileDevice = false;
#endif
std::function<std::int64_t()> testClock;
// Without a window the game copies only for itself.
std::string ownClipboard;

} // namespace

bool Application::IsMobile()
{
    return mobileDevice;
}

void Application::PretendMobile(bool mobile)
{
    mobileDevice = mobile;
}

void Application::OpenPage(const std::string& address)
{
    const bool web = address.starts_with("https://") || address.starts_with("http://");
    if (!web || SDL_OpenURL(address.c_str()) != 0)
        Log::Warning("page can't be opened: ", address);
}

std::string Application::Clipboard()
{
    if (!SDL_WasInit(SDL_INIT_VIDEO))
        return ownClipboard;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Application::SetClipboard(const std::string& text)
{
    if (!SDL_WasInit(SDL_INIT_VIDEO))
        ownClipboard = text;
    else if (SDL_SetClipboardText(text.c_str()) != 0)
        Log::Warning("text can't be copied: ", SDL_GetError());
}

std::int64_t Application::Ticks()
{
    if (testClock)
        return testClock();
    using namespace std::chrono;
    using Tick = duration<std::int64_t, std::ratio<1, ticksPerSecond>>;
    const auto now = system_clock::now();
    const std::time_t seconds = system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&seconds, &local);
    constexpr std::int64_t daysToUnix = 719'162; // from the year 1 to 1970
    return duration_cast<Tick>(now.time_since_epoch()).count() +
           (daysToUnix * 86'400 + local.tm_gmtoff) * ticksPerSecond;
}

void Application::SetClock(std::function<std::int64_t()> clock)
{
    testClock = std::move(clock);
}

} // namespace stage
