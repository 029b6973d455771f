#pragma once

#include "config/Names.h"

#include <string>

// Where things are to be had, for whoever is sent for them.
namespace Whereabouts
{

// The nearest place round which plenty of it lies about, grows or is carried by foes, if possible one where
// the party has been; Null for what is rare everywhere.
CityIndex Around(ItemIndex item);

// Where to find it: "泾阳城外、石妖窟"; else the nearest town that sells it: "永安城有卖"; else who carries
// it. Else it is empty.
std::string Tell(ItemIndex item);

} // namespace Whereabouts
