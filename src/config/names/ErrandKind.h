#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class ErrandKind : int
{
#include "config/names/ErrandKind.inc"
};
#undef X
