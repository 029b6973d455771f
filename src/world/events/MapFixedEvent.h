#pragma once

#include <map>
#include <string>

// A chest, a foe or a vortex that has its place on the world map.
class MapFixedEvent
{
public:
    // What has happened to each, by tile.
    static inline std::map<std::string, int> mapEventDatas;
};
