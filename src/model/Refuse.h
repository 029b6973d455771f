#pragma once

#include "foundation/views/ToastManager.h"

// Says why something can't be done, unless nobody wants to hear it. Always false.
inline bool Refuse(const char* reason, bool showToast = true)
{
    if (showToast)
        ToastManager::ShowToast(reason);
    return false;
}
