#pragma once

#include "Geometry.h"

#include <functional>
#include <string>
#include <string_view>

namespace stage
{

// What the player holds, presses and points at in this frame. Keys have stable
// codes: 0 none, 8 backspace, 9 tab, 13 return, 27 escape, 32 space, 48 to 57 digits,
// 97 to 122 letters, 127 delete, 256 to 265 keypad digits, 271 keypad enter, 273 to 281
// up, down, right, left, insert, home, end, page up, page down, 282 to 293 F1 to F12,
// 303 to 308 the right and left shift, control and alt keys.
class Input
{
public:
    static bool KeyDown(int key); // went down in this frame
    static bool KeyUp(int key);   // went up in this frame
    static bool KeyHeld(int key);
    // True when the key goes down, and then again and again while it is held, until another key goes down.
    static bool KeyDownOrRepeated(int key);
    // Any key or button went down in this frame.
    static bool AnythingDown();
    static bool AnythingHeld();
    // "A", "Escape", "F1"; "" for 0.
    static std::string KeyName(int key);

    // In pixels of the window, y down. Buttons: 0 left, 1 right, 2 middle; a finger is
    // the left one. In a frame in which a button changes, the pointer is where that happened.
    static Vec2 Pointer();
    // Whether the pointer is still within a few pixels of `place`: a hand on the mouse trembles.
    static bool PointerRestsAt(Vec2 place);
    static bool ButtonDown(int button);
    static bool ButtonUp(int button);
    static bool ButtonHeld(int button);
    // Also after a tap so quick that it was over before this frame began.
    static bool ButtonHeldOrTapped(int button) { return ButtonHeld(button) || ButtonDown(button); }
    static bool AnyButtonHeldOrTapped();
    static float Wheel(); // up is positive

    // "Horizontal", "Vertical" (-1 to 1, by arrow keys or WASD, also while a text is typed),
    // "Mouse ScrollWheel" (a tenth of Wheel).
    static float Axis(std::string_view name);
    // "RVSubmit", "Cancel", "Tab", "Up", "Down", "Left", "Right". Not while a text is typed, nor in
    // the frame in which that ends.
    static bool ActionDown(std::string_view name);
    static bool ActionUp(std::string_view name);
    // Also after a tap so quick that it was over before this frame began.
    static bool ActionHeld(std::string_view name);
    static bool ActionDownOrRepeated(std::string_view name);

    // Every key that goes down, after the frame's handlers: for rebinding keys. An
    // empty function ends it.
    static void ListenToKeys(std::function<void(int key)> listener);

    // What was typed in this frame through the text-input method, and its unfinished
    // composition. Only while text input is on.
    static const std::string& Typed();
    static const std::string& Composition();
    static void SetTextInput(bool on, const Rect& near = {});
    static bool TextInput();
    // How often text input was turned off. The window ends the system's text input at each change, so that
    // what was being composed for one text doesn't go into the next.
    static int TextsEnded();
    // Where the text goes, in window pixels: the text-input method shows its suggestions there.
    static const Rect& TextInputNear();

    // Called with the window's events, or by tests. They count from the next frame on.
    static void FeedKey(int key, bool down);
    static void FeedPointer(Vec2 pixels);
    static void FeedButton(int button, bool down);
    static void FeedWheel(float steps);
    static void FeedText(std::string_view text);
    static void FeedComposition(std::string_view text);
    // Lets go of everything, as when the window loses the keyboard.
    static void ReleaseAll();

private:
    friend class Stage;
    static void BeginFrame();
    static void EndFrame();
};

} // namespace stage
