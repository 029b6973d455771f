#pragma once

#include "config/Names.h"

// Bonds between companions who fight side by side.
enum class FetterIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/FetterIndex.inc"
#undef X
};
