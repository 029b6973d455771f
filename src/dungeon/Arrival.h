#pragma once

#include "dungeon/SecretPlace.h"

// What is told whenever the dungeon's scene has started: once in a run how dungeons work, and in two of them
// a scene of the story.
Script TellOnArrival(SecretPlace place);
