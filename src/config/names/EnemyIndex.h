#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class EnemyIndex : int
{
#include "config/names/EnemyIndex.inc"
};
#undef X
