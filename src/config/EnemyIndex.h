#pragma once

#include "config/Names.h"

// Every kind of enemy. A kind possessed by the demons follows its own kind, named like it with this ending.
inline constexpr std::string_view possessedEnding = "_魔";

enum class EnemyIndex : int
{
#define X(value, name, ...) name = value,
#include "config/names/EnemyIndex.inc"
#undef X
};
