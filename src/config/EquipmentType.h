#pragma once

#include "config/Names.h"

// The slot of a piece of equipment, in the order of the slots.
enum class EquipmentType : int
{
#define X(value, name, ...) name = value,
#include "config/names/EquipmentType.inc"
#undef X
};
