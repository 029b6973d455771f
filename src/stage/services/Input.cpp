#include "Input.h"

#include "Guarded.h"
#include "Keys.h"
#include "Time.h"

#include <algorithm>
#include <array>
#include <set>

namespace stage
{

namespace
{

// Held now, and what changed since the last frame.
struct Switches
{
    std::set<int> held, down, up;

    void Feed(int which, bool pressed)
    {
        if (pressed && held.insert(which).second)
            down.insert(which);
        else if (!pressed && held.erase(which) > 0)
            up.insert(which);
    }
};

// The input of one frame. What happens between frames is gathered in `coming`, which becomes `now` when the
// next frame begins.
struct Hand
{
    Switches keys, buttons;
    Vec2 pointer;
    float wheel = 0;
    std::string typed;
};

struct State
{
    Hand coming, now;
    Vec2 latestPointer;
    std::string composition;
    std::function<void(int)> keyListener;
    bool textInput = false, frameBeganWriting = false;
    int textsEnded = 0;
    Rect textInputNear;
    std::set<int> downOrRepeated;
    int lastKey = 0;
    double repeatsAgain = 0; // in the game's time
};

State& TheState()
{
    static State state;
    return state;
}

struct Action
{
    std::string_view name;
    std::array<int, 3> keys;
};

constexpr Action actions[] = {
    {"RVSubmit", {keyReturn, keypadEnter, keySpace}},
    {"Cancel", {keyEscape}},
    {"Tab", {keyTab}},
    {"Up", {keyUp}},
    {"Down", {keyDown}},
    {"Left", {keyLeft}},
    {"Right", {keyRight}},
};

// Whether one of the action's keys is among these. Never while a text is typed, nor in the frame in which
// that ends: those keys belong to the text.
bool AnyKey(std::string_view name, const std::set<int>& keys)
{
    if (TheState().textInput || TheState().frameBeganWriting)
        return false;
    for (const Action& action : actions)
        if (action.name == name)
            return std::any_of(action.keys.begin(), action.keys.end(),
                               [&](int key) { return key != 0 && keys.contains(key); });
    Log::Error("there is no input action \"", name, "\"");
    return false;
}

// Finds the keys for KeyDownOrRepeated: those that have just gone down or, if there are none, the last one
// again and again while it is held.
void RepeatKeys(State& state)
{
    constexpr double patience = 0.4, pace = 0.06;
    const Switches& keys = state.now.keys;
    state.downOrRepeated = keys.down;
    if (!keys.down.empty())
    {
        state.lastKey = *keys.down.begin();
        state.repeatsAgain = Time::Now() + patience;
    }
    else if (keys.held.contains(state.lastKey) && Time::Now() >= state.repeatsAgain)
    {
        state.downOrRepeated = {state.lastKey};
        state.repeatsAgain = Time::Now() + pace;
    }
}

float Direction(std::initializer_list<int> back, std::initializer_list<int> forth)
{
    const auto held = [](int key)
    {
        return Input::KeyHeld(key) || Input::KeyDown(key);
    };
    return static_cast<float>(std::any_of(forth.begin(), forth.end(), held)) -
           static_cast<float>(std::any_of(back.begin(), back.end(), held));
}

} // namespace

bool Input::KeyDown(int key)
{
    return TheState().now.keys.down.contains(key);
}

bool Input::AnythingDown()
{
    const Hand& now = TheState().now;
    return !now.keys.down.empty() || !now.buttons.down.empty();
}

bool Input::AnythingHeld()
{
    const Hand& now = TheState().now;
    return !now.keys.held.empty() || !now.buttons.held.empty();
}

bool Input::KeyUp(int key)
{
    return TheState().now.keys.up.contains(key);
}

bool Input::KeyHeld(int key)
{
    return TheState().now.keys.held.contains(key);
}

bool Input::KeyDownOrRepeated(int key)
{
    return TheState().downOrRepeated.contains(key);
}

std::string Input::KeyName(int key)
{
    if (key >= 'a' && key <= 'z')
        return {static_cast<char>(key - 'a' + 'A')};
    if (key > ' ' && key < 127)
        return {static_cast<char>(key)};
    if (key >= 256 && key <= 265)
        return "Num" + std::to_string(key - 256);
    if (key >= 282 && key <= 293)
        return "F" + std::to_string(key - 281);
    // As short as on the keys, since they stand on small buttons.
    static const std::pair<int, const char*> names[] = {
        {8, "Back"},         {9, "Tab"},        {keyReturn, "Enter"}, {keyEscape, "Escape"},
        {keySpace, "Space"}, {127, "Del"},      {266, "Num."},        {267, "Num/"},
        {268, "Num*"},       {269, "Num-"},     {270, "Num+"},        {keypadEnter, "NumEnt"},
        {keyUp, "Up"},       {keyDown, "Down"}, {keyRight, "Right"},  {keyLeft, "Left"},
        {277, "Ins"},        {278, "Home"},     {279, "End"},         {280, "PgUp"},
        {281, "PgDn"},       {301, "Caps"},     {303, "RShift"},      {304, "Shift"},
        {305, "RCtrl"},      {306, "Ctrl"},     {307, "RAlt"},        {308, "Alt"},
    };
    for (const auto& [code, text] : names)
        if (code == key)
            return text;
    return key == 0 ? "" : "Key" + std::to_string(key);
}

Vec2 Input::Pointer()
{
    return TheState().now.pointer;
}

bool Input::PointerRestsAt(Vec2 place)
{
    constexpr float trembling = 8; // pixels
    return (Pointer() - place).Length() <= trembling;
}

bool Input::AnyButtonHeldOrTapped()
{
    const Switches& buttons = TheState().now.buttons;
    return !buttons.held.empty() || !buttons.down.empty();
}

bool Input::ButtonDown(int button)
{
    return TheState().now.buttons.down.contains(button);
}

bool Input::ButtonUp(int button)
{
    return TheState().now.buttons.up.contains(button);
}

bool Input::ButtonHeld(int button)
{
    return TheState().now.buttons.held.contains(button);
}

float Input::Wheel()
{
    return TheState().now.wheel;
}

float Input::Axis(std::string_view name)
{
    if (name == "Horizontal")
        return Direction({keyLeft, 'a'}, {keyRight, 'd'});
    if (name == "Vertical")
        return Direction({keyDown, 's'}, {keyUp, 'w'});
    if (name == "Mouse ScrollWheel")
        return Wheel() * 0.1f;
    Log::Error("there is no input axis \"", name, "\"");
    return 0;
}

bool Input::ActionDown(std::string_view name)
{
    return AnyKey(name, TheState().now.keys.down);
}

bool Input::ActionUp(std::string_view name)
{
    return AnyKey(name, TheState().now.keys.up);
}

bool Input::ActionHeld(std::string_view name)
{
    return AnyKey(name, TheState().now.keys.held) || ActionDown(name);
}

bool Input::ActionDownOrRepeated(std::string_view name)
{
    return AnyKey(name, TheState().downOrRepeated);
}

void Input::ListenToKeys(std::function<void(int)> listener)
{
    TheState().keyListener = std::move(listener);
}

const std::string& Input::Typed()
{
    return TheState().now.typed;
}

const std::string& Input::Composition()
{
    return TheState().composition;
}

void Input::SetTextInput(bool on, const Rect& near)
{
    TheState().textInput = on;
    TheState().textInputNear = near;
    if (on)
        return;
    TheState().composition.clear();
    ++TheState().textsEnded;
}

bool Input::TextInput()
{
    return TheState().textInput;
}

int Input::TextsEnded()
{
    return TheState().textsEnded;
}

const Rect& Input::TextInputNear()
{
    return TheState().textInputNear;
}

void Input::FeedKey(int key, bool down)
{
    TheState().coming.keys.Feed(key, down);
}

// Once a button has changed, the pointer of the coming frame stays: in a slow frame the player moves on
// after a click, which must still land where it was aimed.
void Input::FeedPointer(Vec2 pixels)
{
    State& state = TheState();
    state.latestPointer = pixels;
    if (state.coming.buttons.down.empty() && state.coming.buttons.up.empty())
        state.coming.pointer = pixels;
}

void Input::FeedButton(int button, bool down)
{
    TheState().coming.buttons.Feed(button, down);
}

void Input::FeedWheel(float steps)
{
    TheState().coming.wheel += steps;
}

void Input::FeedText(std::string_view text)
{
    if (TheState().textInput)
        TheState().coming.typed += text;
}

void Input::FeedComposition(std::string_view text)
{
    if (TheState().textInput)
        TheState().composition = text;
}

void Input::ReleaseAll()
{
    Hand& hand = TheState().coming;
    for (Switches* switches : {&hand.keys, &hand.buttons})
        while (!switches->held.empty())
            switches->Feed(*switches->held.begin(), false);
    TheState().composition.clear();
}

void Input::BeginFrame()
{
    State& state = TheState();
    state.now = state.coming;
    state.frameBeganWriting = state.textInput;
    RepeatKeys(state);
    Hand& coming = state.coming;
    for (Switches* switches : {&coming.keys, &coming.buttons})
    {
        switches->down.clear();
        switches->up.clear();
    }
    coming.pointer = state.latestPointer;
    coming.wheel = 0;
    coming.typed.clear();
}

void Input::EndFrame()
{
    State& state = TheState();
    for (const int key : state.now.keys.down)
        if (const auto listener = state.keyListener)
            Guarded("a key listener", KeyName(key), [&] { listener(key); });
}

} // namespace stage
