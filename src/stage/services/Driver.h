#pragma once

#include "Geometry.h"
#include "Object.h"

#include <functional>
#include <string>
#include <string_view>

namespace stage
{

// Plays the real game for tests and screenshots, without a window and as fast as the machine can: it points
// and presses, waits and reads what stands on the screen. Controls are given by name or path
// ("AlertCanvas/确定"); the topmost one that shows is meant.
class Driver
{
public:
    // Opens the stage in memory; `pixels` is the size of its pictures.
    explicit Driver(Vec2 pixels = {1280, 720});
    ~Driver();

    // Seconds of the game in each frame, at most 0.1. With longer frames, as on a slow machine, a long game
    // is played through faster.
    float frame = 1 / 60.f;

    void Frames(int count);
    void Wait(float seconds);
    // False if it hasn't come true after so much game time.
    bool WaitFor(const std::function<bool()>& condition, float seconds = 30);

    // Down, a frame, up, a frame.
    void Press(int key);
    void Hold(int key, float seconds);
    void Type(std::string_view text);

    // Where the control's middle is. False if it doesn't show.
    bool PointAt(std::string_view control);
    void PointAt(Vec2 windowPixels);
    // Points there, waits until a press counts (Pointer::HasSeen), like a player who looks first, and clicks.
    bool Click(std::string_view control, int button = 0);
    void Click(Vec2 windowPixels, int button = 0);
    // Clicks on the same spot without waiting: the second half of a double click.
    void ClickAgain(int button = 0);
    // The topmost label that says exactly this, tags left out.
    bool ClickText(std::string_view text);
    // From the control's middle, by so much to the right and up.
    bool Drag(std::string_view control, Vec2 canvasUnits);
    void Wheel(float steps);

    // Showing, and it or something in it takes the clicks at its middle.
    bool Reachable(std::string_view control) const;
    bool Shows(std::string_view control) const;
    // What a label says, or the first label below the control, without tags.
    std::string Text(std::string_view control) const;
    Object* Find(std::string_view control) const;

    bool TakePicture(const std::string& file) const;
};

} // namespace stage
