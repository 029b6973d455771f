#include "PlayerEvents.h"

#include "Input.h"

#include <SDL.h>

#include <array>

namespace stage
{

namespace
{

struct KeyRange
{
    int from, count, to;
};

// Turns SDL's key codes into Input's: `count` codes from `from` on become those from `to` on.
constexpr KeyRange ranges[] = {
    {SDLK_KP_1, 9, 257},       {SDLK_KP_0, 1, 256},         {SDLK_KP_PERIOD, 1, 266},
    {SDLK_KP_DIVIDE, 1, 267},  {SDLK_KP_MULTIPLY, 1, 268},  {SDLK_KP_MINUS, 1, 269},
    {SDLK_KP_PLUS, 1, 270},    {SDLK_KP_ENTER, 1, 271},     {SDLK_KP_EQUALS, 1, 272},
    {SDLK_UP, 1, 273},         {SDLK_DOWN, 1, 274},         {SDLK_RIGHT, 1, 275},
    {SDLK_LEFT, 1, 276},       {SDLK_INSERT, 1, 277},       {SDLK_HOME, 1, 278},
    {SDLK_END, 1, 279},        {SDLK_PAGEUP, 1, 280},       {SDLK_PAGEDOWN, 1, 281},
    {SDLK_F1, 12, 282},        {SDLK_NUMLOCKCLEAR, 1, 300}, {SDLK_CAPSLOCK, 1, 301},
    {SDLK_SCROLLLOCK, 1, 302}, {SDLK_RSHIFT, 1, 303},       {SDLK_LSHIFT, 1, 304},
    {SDLK_RCTRL, 1, 305},      {SDLK_LCTRL, 1, 306},        {SDLK_RALT, 1, 307},
    {SDLK_LALT, 1, 308},
};

int KeyOf(const SDL_Keysym& pressed)
{
    const int key = pressed.sym;
    // On keyboards for other alphabets a letter key counts by its position, whatever is printed on it.
    const bool isForeign = key > 127 || SDL_GetScancodeFromKey(SDLK_a) == SDL_SCANCODE_UNKNOWN;
    if (isForeign && !(key & SDLK_SCANCODE_MASK) && pressed.scancode >= SDL_SCANCODE_A &&
        pressed.scancode <= SDL_SCANCODE_Z)
        return 'a' + pressed.scancode - SDL_SCANCODE_A;
    for (const KeyRange& range : ranges)
        if (key >= range.from && key < range.from + range.count)
            return range.to + key - range.from;
    return key > 0 && key <= 127 ? key : 1000 + pressed.scancode;
}

// A key that comes up gets the code that it went down with, even if the keyboard layout has changed in
// between.
int KeyOf(const SDL_KeyboardEvent& event)
{
    static std::array<int, SDL_NUM_SCANCODES> pressed{};
    int& key = pressed[event.keysym.scancode];
    if (event.type == SDL_KEYDOWN && !event.repeat)
        key = KeyOf(event.keysym);
    return key;
}

int ButtonOf(int button)
{
    switch (button)
    {
    case SDL_BUTTON_LEFT:
        return 0;
    case SDL_BUTTON_RIGHT:
        return 1;
    case SDL_BUTTON_MIDDLE:
        return 2;
    default:
        return button - 1;
    }
}

void FeedPointer(int x, int y, float pixelsPerPoint)
{
    Input::FeedPointer(Vec2{static_cast<float>(x), static_cast<float>(y)} * pixelsPerPoint);
}

} // namespace

void PlayerEvents::Feed(const SDL_Event& event, float pixelsPerPoint)
{
    switch (event.type)
    {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        Input::FeedKey(KeyOf(event.key), event.type == SDL_KEYDOWN);
        break;
    case SDL_MOUSEMOTION:
        FeedPointer(event.motion.x, event.motion.y, pixelsPerPoint);
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        FeedPointer(event.button.x, event.button.y, pixelsPerPoint);
        Input::FeedButton(ButtonOf(event.button.button), event.type == SDL_MOUSEBUTTONDOWN);
        break;
    case SDL_MOUSEWHEEL:
        Input::FeedWheel(event.wheel.preciseY);
        break;
    case SDL_TEXTINPUT:
        Input::FeedText(event.text.text);
        break;
    case SDL_TEXTEDITING:
        Input::FeedComposition(event.edit.text);
        break;
    default:
        break;
    }
}

} // namespace stage
