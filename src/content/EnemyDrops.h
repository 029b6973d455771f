#pragma once

#include "config/Names.h"
#include "content/EnemyDropItem.h"
#include "foundation/InstanceBase.h"

#include <map>

// What the enemies may leave behind, read from the tables on first use.
class EnemyDrops : public InstanceBase<EnemyDrops>
{
public:
    EnemyDrops();

    // First what everyone of its tier may leave, then its own. Takes the kind, not its possessed twin.
    std::vector<EnemyDropItem> Of(EnemyIndex originIndex) const;

private:
    std::map<EnemyIndex, std::vector<EnemyDropItem>> drops;
};
