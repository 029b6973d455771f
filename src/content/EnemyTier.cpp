#include "content/EnemyTier.h"

#include "config/Table.h"

const EnemyTier& EnemyTier::Of(EnemyIndex index)
{
    static const auto tiers =
        ReadTable<EnemyTier>("enemy_tiers", {{Key("last"), &EnemyTier::last},
                                             {"level", &EnemyTier::level},
                                             {"poisonDmgReduce", &EnemyTier::poisonDmgReduce},
                                             {"drops", &EnemyTier::drops},
                                             {"lastSkill", &EnemyTier::lastSkill},
                                             {"worth", &EnemyTier::worth},
                                             {"atlas", &EnemyTier::atlas}});
    static const EnemyTier none;
    const auto tier = std::ranges::lower_bound(tiers, index, {}, &EnemyTier::last);
    return tier == tiers.end() ? none : *tier;
}
