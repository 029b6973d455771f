#pragma once

#include "config/ItemIndex.h"
#include "config/ItemPool.h"

#include <vector>

// The members of a pool. One that is named twice comes twice as often.
const std::vector<ItemIndex>& PoolItems(ItemPool pool);
