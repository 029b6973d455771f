#pragma once

#include "dungeon/SecretPlace.h"

// The script for each start of the dungeon's scene. Once in a run it explains how dungeons work; in two of
// them it plays a scene of the story.
Script TellOnArrival(SecretPlace place);
