#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class EnemyGrade : int
{
#include "config/names/EnemyGrade.inc"
};
#undef X
