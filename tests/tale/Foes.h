#pragma once

#include "config/Names.h"

// What a victory over them is worth to each fighter, and how strong they are, as their panels tell.
struct Prey
{
    double exp = 0, force = 0;
};

Prey Assess(GameEventType foes, int subType = 0);
// With less than this, medicine and boons don't help either.
double LeastAgainst(GameEventType foes);
// Of those who fight for the party.
double PartyForce();

// Neither they nor their possessed twins roam the land.
bool IsOfTheStory(GameEventType foes);
// The story goes on, however these end.
bool IsBorne(GameEventType foes);
