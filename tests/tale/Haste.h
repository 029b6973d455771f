#pragma once

#include "PictureCache.h"

#include <malloc.h>

// Lets the game keep more pictures and memory than usual. Tests play hours in a minute, and would spend most
// of that on making dropped pictures anew.
inline void SpendMemoryToSaveTime()
{
    stage::idleRoomFactor = 48;
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
}
