#pragma once

#include "Pixels.h"

#include <functional>
#include <string>

namespace stage
{

struct StageSettings
{
    std::string title;
    int width = 1280, height = 720;
    // Without one the game plays in memory.
    bool withWindow = true;
    // Over the whole screen; width and height hold once it is left.
    bool fullScreen = false;
};

class Painter;

// The game's main loop. Opens the window, if there is to be one, and runs frame after frame.
class Stage
{
public:
    // False when the machine can't show the game; why is in the log.
    static bool Open(const StageSettings& settings);
    // Frames until the player or the game quits.
    static void Run();
    // One frame that covers so many seconds, though the game's time moves by 0.1 at most. Run calls it again
    // and again; tests call it themselves.
    static void Frame(float seconds);
    static void Quit();
    static bool Quitting();
    // What happens when the player closes the window, or the system wants the program to end.
    static inline std::function<void()> whenClosed = Quit;
    static void Close();

    // Paints the current state, whether or not there is a window.
    static Pixels Paint();
    // The same for another painter than the window's.
    static void Paint(Painter& painter);
};

} // namespace stage
