#pragma once

#include "config/Names.h"
#include "content/EnemyDropItem.h"
#include "content/EnemyWorth.h"

// What all enemies of a region share, or of a stretch of trials. The tiers follow one another in
// the numbers of the kinds. Lists go by grade and stand above those of the families.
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
