#pragma once

#include "foundation/views/ToastManager.h"

// Tells the player why something can't be done, unless `showToast` is off. Always returns false.
inline bool Refuse(const char* reason, bool showToast = true)
{
    if (showToast)
        ToastManager::ShowToast(reason);
    return false;
}
