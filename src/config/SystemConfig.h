#pragma once

#include "foundation/Listeners.h"

#include <array>
#include <utility>

// The player's settings, kept in the settings store and shared by all saves.
class SystemConfig
{
public:
    // The battle's speed: 1 or 2.
    static int BattleAccelerate();
    static void SetBattleAccelerate(int value);
    // Volumes from 0 to 1. SE_Value is also that of the background sounds.
    static float BGM_Value();
    static void SetBGM_Value(float value);
    static float SE_Value();
    static void SetSE_Value(float value);
    // 0 full screen, 1 to 4 a window of ScreenSizeList. Setting it resizes the window. If it is set to the
    // same value again, the window keeps the size that the player has given it.
    static int WindowType();
    static void SetWindowType(int value);
    // Whether the player arranges the party before every battle, even if everybody has a place already.
    static bool EmbattlePrepare();
    static void SetEmbattlePrepare(bool on);
    // Whether automatic fighting stays on for the next battle.
    static bool AutoBattleSave();
    static void SetAutoBattleSave(bool on);
    // The joystick that is drawn on the map of a mobile device; always off elsewhere.
    static bool EnableJoystick();
    static void SetEnableJoystick(bool on);
    // What battles bring on top: 0.5 is half as much again.
    static float Drop_Addtion();
    static void SetDrop_Addtion(float value);
    static float Gold_Addtion();
    static void SetGold_Addtion(float value);
    static float Exp_Addtion();
    static void SetExp_Addtion(float value);
    static bool StaminaNotCost();
    static void SetStaminaNotCost(bool on);
    // Whether saves of other accounts load without a warning.
    static bool CloseLoadTips();
    static void SetCloseLoadTips(bool on);

    // The units that screens are laid out in.
    static constexpr int canvansWidth = 3840, canvansHeight = 2160;
    static constexpr std::array<std::pair<int, int>, 4> ScreenSizeList{
        {{1280, 720}, {1920, 1080}, {2560, 1440}, {3840, 2160}}};

    static inline Listeners<> BattleAccelerateChangeActions, BGMVolumeChangeActions, SEVolumeChangeActions,
        enableJoystickActions;
};
