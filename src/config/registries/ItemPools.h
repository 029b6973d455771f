#pragma once

#include "config/Names.h"

#include <vector>

// The members of a pool. One that is named twice comes twice as often.
const std::vector<ItemIndex>& PoolItems(ItemPool pool);
