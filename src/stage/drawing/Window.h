#pragma once

#include "Geometry.h"
#include "Picture.h"

#include <string>

namespace stage
{

class Painter;
struct StageSettings;

// The window, or without one a picture in memory. Accelerated where the machine has
// a graphics driver, drawn by the processor otherwise; the picture is the same.
class Window
{
public:
    // False (and logged) when the machine has no display, or no way to draw on it. If the settings ask for
    // no window, nothing is shown and no device is touched.
    static bool Open(const StageSettings& settings);
    static void Close();
    static bool Accelerated();

    // In pixels. The game keeps 16:9 in it: View is that part of the window. A painter
    // counts from the view's upper left corner, the pointer from the window's.
    static Vec2 Size();
    static Rect View();
    // A window too large for its screen is shrunk in proportion until it fits, here and in Open. Asking for
    // the same size again changes nothing if the player, or a tiling window manager, has resized the window
    // since. Full screen takes the whole screen, whatever the size.
    static void Resize(int width, int height, bool fullScreen);

    // The window's icon, and the mouse pointer. The pointer's picture is drawn for a window 1440 pixels
    // high; `tip` is the pixel that points.
    static void SetIcon(const PicturePtr& picture);
    static void SetCursor(const PicturePtr& picture, Vec2 tip);

    // Hands what the player did since the last frame to Input. False: the player wants to close the window.
    static bool ReadEvents();
    // Begin starts a new frame, and Show brings it to the screen unless that shows the same already.
    static Painter& Begin();
    static void Show();
    // The view as it was last drawn.
    static Pixels Snapshot();
};

} // namespace stage
