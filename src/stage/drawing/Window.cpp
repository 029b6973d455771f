#include "Window.h"

#include "Guarded.h"
#include "Input.h"
#include "Log.h"
#include "PlayerEvents.h"
#include "Raster.h"
#include "Screen.h"
#include "Stage.h"
#include "Time.h"

#include <SDL.h>

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <optional>
#include <string_view>

namespace stage
{

namespace
{

using WindowPtr = std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)>;

using CursorPtr = std::unique_ptr<SDL_Cursor, decltype(&SDL_FreeCursor)>;

// Width and height.
using Extent = std::pair<int, int>;

struct State
{
    int width = 1280, height = 720;
    DisplayList frame{1280, 720};
    Raster raster{Screen::ground};

    // What follows is unused when the game plays without a window.
    WindowPtr window{nullptr, SDL_DestroyWindow};
    CursorPtr cursor{nullptr, SDL_FreeCursor};
    PicturePtr cursorPicture;
    Vec2 cursorTip;
    std::unique_ptr<Screen> screen;
    bool accelerated = false;
    // The hash of the frame that the window shows. `stale`: the window was covered or resized since.
    std::uint64_t shown = 0;
    bool stale = true;
    // What the last Resize was asked for (0, 0 if full screen), and what size it got. Before the first one:
    // 0, 0, and the size that Open wanted.
    Extent askedFor, given;
    int textsEnded = 0;
    SDL_Rect textInputNear{}; // in points
    double gapsGivenBack = 0; // when malloc_trim was last called, by Time::Now
};

std::unique_ptr<State> state = std::make_unique<State>();

// False: neither a driver nor the processor can draw to the window.
bool ChooseScreen()
{
    state->screen = Screen::Accelerated(state->window.get());
    state->accelerated = state->screen != nullptr;
    if (!state->accelerated)
        state->screen = Screen::Plain(state->window.get(), state->raster);
    return state->accelerated || SDL_GetWindowSurface(state->window.get());
}

void MeasureWindow()
{
    SDL_GetWindowSizeInPixels(state->window.get(), &state->width, &state->height);
    // On a display of double density, older versions of SDL take fewer pixels and enlarge them.
    if (state->screen && !state->accelerated)
        if (const SDL_Surface* surface = SDL_GetWindowSurface(state->window.get()))
        {
            state->width = surface->w;
            state->height = surface->h;
        }
    state->stale = true;
}

float PixelsPerPoint()
{
    int points = 0;
    SDL_GetWindowSize(state->window.get(), &points, nullptr);
    return points > 0 ? static_cast<float>(state->width) / static_cast<float>(points) : 1;
}

// Runs the system's input method while the game wants text, and places its suggestions beside the text.
void FollowTextInput()
{
    const bool isOver = !Input::TextInput() || state->textsEnded != Input::TextsEnded();
    state->textsEnded = Input::TextsEnded();
    // SDL starts with text input on. Some compositors ignore a stop before the window has keyboard focus.
    const bool endIsHeard = SDL_GetKeyboardFocus() || SDL_HasScreenKeyboardSupport();
    if (isOver && endIsHeard && SDL_IsTextInputActive())
        SDL_StopTextInput();
    if (!Input::TextInput())
        return;
    if (!SDL_IsTextInputActive())
        SDL_StartTextInput();
    const Rect& near = Input::TextInputNear();
    const float points = 1 / PixelsPerPoint();
    const SDL_Rect place{static_cast<int>(near.x * points), static_cast<int>(near.y * points),
                         static_cast<int>(near.width * points), static_cast<int>(near.height * points)};
    if (!SDL_RectEquals(&place, &state->textInputNear))
        SDL_SetTextInputRect(&place);
    state->textInputNear = place;
}

void FollowWindow(const SDL_WindowEvent& event)
{
    if (event.event == SDL_WINDOWEVENT_SIZE_CHANGED)
    {
        MeasureWindow();
        Window::SetCursor(state->cursorPicture, state->cursorTip);
    }
    else if (event.event == SDL_WINDOWEVENT_EXPOSED)
        state->stale = true;
    else if (event.event == SDL_WINDOWEVENT_FOCUS_LOST)
        Input::ReleaseAll();
}

std::string_view WindowSystem()
{
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver ? driver : "";
}

bool NobodySees()
{
    return WindowSystem() == "offscreen" || WindowSystem() == "dummy";
}

// Without a display SDL may fall back to an invisible one. That counts only if SDL_VIDEODRIVER asks for it.
bool HasDisplay()
{
    return SDL_GetHint(SDL_HINT_VIDEODRIVER) || !NobodySees();
}

// Decides how SDL sends pixels drawn by the processor. X11 takes them as they are, so no graphics driver
// need be loaded. To Wayland SDL can send them only through a driver, even if that has no device.
void ChooseWayOfPixels()
{
    const bool direct = WindowSystem() == "x11" || NobodySees();
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, direct ? "0" : "1");
}

// What the system's bars and the window's own frame leave of a display; nothing if the display has no
// limits, or they are unknown.
std::optional<SDL_Rect> RoomOn(int display)
{
    SDL_Rect usable{};
    if (WindowSystem() == "offscreen" || SDL_GetDisplayUsableBounds(display, &usable) != 0)
        return std::nullopt;
    // Wayland reports neither bars nor frames: a tenth of the height is left for them.
    if (WindowSystem() == "wayland")
        return SDL_Rect{usable.x, usable.y, usable.w, usable.h * 9 / 10};
    int top = 0, left = 0, bottom = 0, right = 0;
    if (state->window)
        SDL_GetWindowBordersSize(state->window.get(), &top, &left, &bottom, &right);
    return SDL_Rect{usable.x + left, usable.y + top, usable.w - left - right, usable.h - top - bottom};
}

// Position and size of a window on this display: the whole display if `fullScreen`, else the middle of the
// free room, in the wanted size or shrunk in proportion until it fits.
SDL_Rect PlaceOn(int display, int width, int height, bool fullScreen)
{
    // The screen is filled also where no window manager is there to do it.
    if (SDL_Rect all; fullScreen && SDL_GetDisplayBounds(display, &all) == 0)
        return all;
    const auto room = RoomOn(display);
    if (!room)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
    SDL_Point size{width, height};
    if (width > room->w || height > room->h)
        size = {std::min(room->w, room->h * width / height), std::min(room->h, room->w * height / width)};
    return {room->x + (room->w - size.x) / 2, room->y + (room->h - size.y) / 2, size.x, size.y};
}

Extent PresentSize()
{
    Extent size;
    SDL_GetWindowSize(state->window.get(), &size.first, &size.second);
    return size;
}

// Whether the window can stay as it is: the same size was asked for before, so it has that, or the player
// has resized it since. The exception is a window that turned out too large once it had its frame.
bool HasSize(int display, const Extent& asked)
{
    const Extent now = PresentSize();
    const SDL_Rect fitting = PlaceOn(display, asked.first, asked.second, false);
    return asked == state->askedFor && (now != state->given || now == Extent{fitting.w, fitting.h} ||
                                        SDL_GetWindowFlags(state->window.get()) & SDL_WINDOW_MAXIMIZED);
}

// Whether Open wanted this size and the window manager gave another, as tiling ones do, although it fits.
bool WasRefused(int display, const Extent& asked)
{
    const SDL_Rect fitting = PlaceOn(display, asked.first, asked.second, false);
    return state->askedFor == Extent{} && state->given == Extent{fitting.w, fitting.h} &&
           PresentSize() != state->given && !(SDL_GetWindowFlags(state->window.get()) & SDL_WINDOW_MAXIMIZED);
}

template <class Use>
void AsSurface(const PicturePtr& picture, Use use)
{
    const Pixels pixels = Pictures::Read(*picture);
    std::vector<std::uint32_t> plain = pixels.Plain();
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), pixels.width, pixels.height, 32, pixels.width * 4,
                                           SDL_PIXELFORMAT_ARGB8888),
        SDL_FreeSurface);
    use(surface.get());
}

// Turns a SIGHUP, which comes when the game's terminal closes, into a SIGTERM, which SDL takes for a closed
// window. If the game was started to ignore SIGHUP, as by nohup, it still does.
void HearTheTerminalClose()
{
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

// When the X11 display is lost, as at the end of a session, calls Stage::whenClosed and ends the program.
// Otherwise X11's library would end it without SDL reporting that. The window isn't destroyed, since SDL
// would wait for the display for ever.
void CloseWithTheDisplay()
{
    using Hearer = int (*)(void*);
    constexpr Hearer close = [](void*) -> int
    {
        Log::Warning("the display is gone");
        if (!Stage::Quitting())
            Guarded("closing", "the lost display", Stage::whenClosed);
        std::_Exit(EXIT_FAILURE);
    };
    // SDL has it open already.
    void* library = WindowSystem() == "x11" ? SDL_LoadObject("libX11.so.6") : nullptr;
    if (void* hear = library ? SDL_LoadFunction(library, "XSetIOErrorHandler") : nullptr)
        reinterpret_cast<Hearer (*)(Hearer)>(hear)(close);
}

// Large pictures come and go; without this their memory would stay with us.
void GiveMemoryBack()
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
    // Up to 2 MB are held back, as fresh memory for every small picture would be slow.
    mallopt(M_TRIM_THRESHOLD, 2 << 20);
    // What one worker has freed should serve the next.
    mallopt(M_ARENA_MAX, 2);
#endif
}

// Free memory between blocks in use returns to the system only on request, which takes 1 to 2 ms.
void GiveGapsBackNowAndThen()
{
#ifdef __GLIBC__
    constexpr double seconds = 5;
    if (Time::Now() < state->gapsGivenBack + seconds)
        return;
    state->gapsGivenBack = Time::Now();
    malloc_trim(0);
#endif
}

} // namespace

bool Window::Open(const StageSettings& settings)
{
    Close();
    state->width = settings.width;
    state->height = settings.height;
    GiveMemoryBack();
    if (!settings.withWindow)
        return true;
    const auto refuse = [](const auto&... why)
    {
        Log::Error(why...);
        Close();
        return false;
    };
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || !HasDisplay())
        return refuse("there is no display to open a window on");
    ChooseWayOfPixels();
    const SDL_Rect place = PlaceOn(0, settings.width, settings.height, settings.fullScreen);
    const unsigned flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                           (settings.fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    state->window.reset(SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED,
                                         SDL_WINDOWPOS_CENTERED, place.w, place.h, flags));
    if (!state->window)
        return refuse("no window can be opened: ", SDL_GetError());
    HearTheTerminalClose();
    CloseWithTheDisplay();
    SDL_SetWindowMinimumSize(state->window.get(), 640, 360);
    if (!ChooseScreen())
        return refuse("the window can't be drawn to: ", SDL_GetError());
    state->given = {place.w, place.h};
    MeasureWindow();
    return true;
}

void Window::Close()
{
    state = std::make_unique<State>();
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::Accelerated()
{
    return state->accelerated;
}

Vec2 Window::Size()
{
    return {static_cast<float>(state->width), static_cast<float>(state->height)};
}

Rect Window::View()
{
    const Vec2 size = Size();
    const float width = std::round(std::min(size.x, size.y * 16 / 9));
    const float height = std::round(std::min(size.y, size.x * 9 / 16));
    return {std::floor((size.x - width) / 2), std::floor((size.y - height) / 2), width, height};
}

void Window::Resize(int width, int height, bool fullScreen)
{
    SDL_Window* window = state->window.get();
    if (!window)
    {
        state->width = width;
        state->height = height;
        return;
    }
    const bool isFull = (SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN) != 0;
    const bool isMaximised = (SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED) != 0;
    const int display = SDL_GetWindowDisplayIndex(window);
    // It would be refused again, which SDL doesn't notice: the window stays as it is.
    if (!fullScreen && WasRefused(display, {width, height}))
        state->askedFor = {width, height};
    // Each of the steps below is slow: return early if none is needed.
    if (fullScreen == isFull && (fullScreen || HasSize(display, {width, height})))
        return;
    // A maximised window would keep its size, while SDL reports the new one.
    if (isMaximised)
        SDL_RestoreWindow(window);
    if (!fullScreen)
        SDL_SetWindowFullscreen(window, 0);
    // Its frame, which takes room too, comes back a moment later.
    if (!fullScreen && (isFull || isMaximised))
    {
        SDL_Delay(200);
        SDL_PumpEvents();
    }
    const SDL_Rect place = PlaceOn(display, width, height, fullScreen);
    // Not for full screen under Wayland: the frame's shadow would count and leave gaps at two screen edges.
    if (!fullScreen || WindowSystem() != "wayland")
        SDL_SetWindowSize(window, place.w, place.h);
    SDL_SetWindowPosition(window, place.x, place.y);
    if (fullScreen)
        SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
    state->askedFor = fullScreen ? Extent{} : Extent{width, height};
    state->given = PresentSize();
    MeasureWindow();
}

void Window::SetIcon(const PicturePtr& picture)
{
    if (state->window)
        AsSurface(picture, [](SDL_Surface* surface) { SDL_SetWindowIcon(state->window.get(), surface); });
}

void Window::SetCursor(const PicturePtr& picture, Vec2 tip)
{
    if (!state->window || !picture)
        return;
    state->cursorPicture = picture;
    state->cursorTip = tip;
    // The system enlarges it with the display's density.
    const float scale = View().height / 1440 / PixelsPerPoint();
    const auto width = static_cast<float>(picture->Width()) * scale;
    const auto height = static_cast<float>(picture->Height()) * scale;
    const PicturePtr fitting =
        Pictures::Painted(static_cast<int>(width), static_cast<int>(height), [&](Painter& painter)
                          { painter.Draw(picture, {1, 0, 0, -1, 0, height}, {0, 0, width, height}); });
    const auto x = static_cast<int>(tip.x * scale), y = static_cast<int>(tip.y * scale);
    AsSurface(fitting,
              [&](SDL_Surface* surface)
              {
                  CursorPtr cursor(SDL_CreateColorCursor(surface, x, y), SDL_FreeCursor);
                  SDL_SetCursor(cursor.get());
                  state->cursor = std::move(cursor);
              });
}

bool Window::ReadEvents()
{
    if (!state->window)
        return true;
    FollowTextInput();
    bool open = true;
    SDL_Event event;
    while (SDL_PollEvent(&event))
        if (event.type == SDL_QUIT)
            open = false;
        else if (event.type == SDL_WINDOWEVENT)
            FollowWindow(event.window);
        else
            PlayerEvents::Feed(event, PixelsPerPoint());
    return open;
}

Painter& Window::Begin()
{
    const Rect view = View();
    state->frame.Clear(static_cast<int>(view.width), static_cast<int>(view.height));
    return state->frame;
}

void Window::Show()
{
    if (!state->screen || SDL_GetWindowFlags(state->window.get()) & SDL_WINDOW_MINIMIZED)
        return;
    const std::uint64_t hash = state->frame.Hash();
    if (!state->stale && hash == state->shown)
        return;
    const Rect view = View();
    const auto left = static_cast<int>(view.x), top = static_cast<int>(view.y);
    const Area part{left, top, left + state->frame.Width(), top + state->frame.Height()};
    if (!state->screen->Show(state->frame, part, state->stale) && state->accelerated)
    {
        Log::Warning("drawing goes on without the graphics driver");
        state->accelerated = false;
        state->screen.reset();
        state->screen = Screen::Plain(state->window.get(), state->raster);
        state->screen->Show(state->frame, part, true);
    }
    state->shown = hash;
    state->stale = false;
    GiveGapsBackNowAndThen();
}

Pixels Window::Snapshot()
{
    Pixels seen = state->screen ? state->screen->Snapshot(state->frame) : Pixels();
    if (!seen.Empty())
        return seen;
    state->raster.Draw(state->frame);
    return state->raster.Result();
}

} // namespace stage
