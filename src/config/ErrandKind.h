#pragma once

#include "config/Names.h"

// What an errand is about: bringing goods, taking something to somebody, the same and back to be
// paid, bringing something from somebody, equipment, a present of some sort, outlaws.
enum class ErrandKind : int
{
#define X(value, name, ...) name = value,
#include "config/names/ErrandKind.inc"
#undef X
};
