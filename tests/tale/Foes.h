#pragma once

#include "config/Names.h"

// What a victory over them is worth to each fighter, and how strong they are, as their panels tell.
struct Prey
{
    double exp = 0, force = 0;
};

Prey Assess(GameEventType foes, int subType = 0);
// True if a party of this force should beat them in every other try. Against stronger foes a smaller share of
// their force is enough, since other things count, too, that no panel shows.
bool IsBeatable(GameEventType foes, int subType, double force);
// The least force with which medicine and boons can win the fight.
double LeastAgainst(GameEventType foes);
// Of those who fight for the party.
double PartyForce();

// True for foes who are only met in the story: neither they nor possessed ones of their kind roam the land.
bool IsOfTheStory(GameEventType foes);
// True for fights of the story that may be lost.
bool MayBeLost(GameEventType foes);
