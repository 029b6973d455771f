#pragma once

#include "config/Names.h"

#define X(value, name, ...) name = value,
enum class AttributeType : int
{
#include "config/names/AttributeType.inc"
    End // the size of an array with a place for each
};
#undef X
