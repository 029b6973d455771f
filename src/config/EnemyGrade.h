#pragma once

#include "config/Names.h"

// The rank of an enemy among its kind.
enum class EnemyGrade : int
{
#define X(value, name, ...) name = value,
#include "config/names/EnemyGrade.inc"
#undef X
};
