#pragma once

#include <span>

class Player;

// A stretch of the walkthrough. It begins and ends with a party that is free, outside any dungeon.
struct Chapter
{
    const char* name;
    void (*play)(Player& you);
};

// From the first morning to the settlement.
std::span<const Chapter> Chapters();
