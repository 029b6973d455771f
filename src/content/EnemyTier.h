#pragma once

#include "config/Names.h"
#include "content/EnemyDropItem.h"
#include "content/EnemyWorth.h"

// What all enemies of a region share, or of a stretch of trials. A tier covers the kinds up to the number
// `last`, from where the tier before ends. `lastSkill` and `worth` go by grade and override those of the
// families; `drops` come on top of each kind's own.
struct EnemyTier
{
    EnemyIndex last{};
    int level = 0;
    float poisonDmgReduce = 0;
    std::vector<EnemyDropItem> drops;
    std::vector<SkillIndex> lastSkill;
    std::vector<EnemyWorth> worth;
    bool atlas = true;

    static const EnemyTier& Of(EnemyIndex index);
};
