#pragma once

#include "config/Names.h"

// What a question mark in a dungeon can turn out to be.
enum class UnknowLotType : int
{
#define X(value, name, ...) name = value,
#include "config/names/UnknowLotType.inc"
#undef X
};
