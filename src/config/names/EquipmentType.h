#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class EquipmentType : int
{
#include "config/names/EquipmentType.inc"
};
#undef X
