#pragma once

#include "world/events/MapFixedEvent.h"

// What grows back on its tile after it was gathered.
class MapRefreshEvent : public MapFixedEvent
{
public:
    // How long each takes, by tile.
    static inline std::map<std::string, int> mapEventRefreshDatas;
};
