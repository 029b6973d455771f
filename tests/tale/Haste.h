#pragma once

#include "PictureCache.h"

#include <malloc.h>

// The game forgets pictures soon and hands their memory back. Hours of it in a minute would spend most of
// their time on making them anew.
inline void SpendMemoryToSaveTime()
{
    stage::idleRoom = 48;
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
}
