#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class FetterIndex : int
{
#include "config/names/FetterIndex.inc"
};
#undef X
