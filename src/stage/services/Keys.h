#pragma once

namespace stage
{

// Keys that are asked for by name. Letters and digits are their own characters.
inline constexpr int keyBackspace = 8, keyTab = 9, keyReturn = 13, keyEscape = 27, keySpace = 32,
                     keyDelete = 127, keypadEnter = 271;
inline constexpr int keyUp = 273, keyDown = 274, keyRight = 275, keyLeft = 276, keyHome = 278, keyEnd = 279;
inline constexpr int keyRightShift = 303, keyLeftShift = 304, keyRightControl = 305, keyLeftControl = 306;

} // namespace stage
