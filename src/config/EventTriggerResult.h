#pragma once

#include "config/Names.h"

// How an event on the map, or the battle it led to, went.
enum class EventTriggerResult : int
{
#define X(value, name, ...) name = value,
#include "config/names/EventTriggerResult.inc"
#undef X
};
