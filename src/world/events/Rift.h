#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "config/names/GameEventType.h"

// A tear in the world that leads into a dungeon of the possessed. Of each pair the second is the harder one;
// the last pair comes with the calamity.
struct Rift
{
    const char* name;
    const char* picture;
    stage::Color color;

    static constexpr Rift Of(GameEventType type)
    {
        constexpr auto violet = stage::Color::Hex(0xc080ff), red = stage::Color::Hex(0xd9140e);
        const bool harder = static_cast<int>(type) % 2 != 0;
        if (type < GameEventType::魔界裂缝7_1)
            return harder ? Rift{"混沌裂缝", "魔界裂缝3", red} : Rift{"混沌裂缝", "魔界裂缝4", violet};
        return harder ? Rift{"魔界裂缝", "魔界裂缝2", red} : Rift{"魔界裂缝", "魔界裂缝", violet};
    }
};
