#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class EventTriggerResult : int
{
#include "config/names/EventTriggerResult.inc"
};
#undef X
