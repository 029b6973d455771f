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
// From the title to the first morning, which he saves.
void BeginTheTale(Player& you);
// He grows strong, plays it, saves, quits to the title and loads.
void PlayChapter(Player& you, const Chapter& chapter);
