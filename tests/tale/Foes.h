#pragma once

#include "config/Names.h"

// What a victory over them is worth to each fighter, and how strong they are, as their panels tell.
struct Prey
{
    double exp = 0, force = 0;
};

Prey Assess(GameEventType foes, int subType = 0);
// Every other try, by a party of this force. The farther the road, the more counts that no panel tells.
bool IsBeatable(GameEventType foes, int subType, double force);
// With less than this, medicine and boons don't help either.
double LeastAgainst(GameEventType foes);
// Of those who fight for the party.
double PartyForce();

// Neither they nor their possessed twins roam the land.
bool IsOfTheStory(GameEventType foes);
// The story goes on, however these end.
bool IsBorne(GameEventType foes);
