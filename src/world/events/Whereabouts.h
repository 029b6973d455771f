#pragma once

#include "config/Names.h"

#include <string>

// Where things are to be had, for whoever is sent for them.
namespace Whereabouts
{

// The place round which most of it lies about, grows or is carried by foes; Null for what is rare everywhere.
CityIndex Around(ItemIndex item);

// "泾阳城外、石妖窟"; else the town nearest to the party that sells it: "永安城有卖"; else who carries it.
// Empty for what only the story gives.
std::string Tell(ItemIndex item);

} // namespace Whereabouts
