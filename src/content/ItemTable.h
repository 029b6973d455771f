#pragma once

#include "content/ItemData.h"

#include <map>

// Every kind of item: what the tables "items" and "equipment" say of it, and what follows from its
// number, its level and its grade.
std::map<ItemIndex, ItemData> ItemKinds();
