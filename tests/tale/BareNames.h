#pragma once

#include "config/Names.h"
#include "config/names/CharacterIndex.h"
#include "config/names/CityIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "config/names/SpecialEventIndex.h"

// Lets a walkthrough call places, dungeons, people and things by their names alone.
namespace bare
{
// Each in a namespace of its own, so that a name which two of them share is an error only where it is used.
inline namespace places
{
using enum CityIndex;
}
inline namespace dungeons
{
using enum SecretPlaceIndex;
}
inline namespace people
{
using enum CharacterIndex;
}
inline namespace things
{
using enum ItemIndex;
}
using Event = SpecialEventIndex;
} // namespace bare
