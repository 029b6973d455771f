#pragma once

#include "Geometry.h"
#include "config/Names.h"
#include "content/EnemyWorth.h"

#include <string>
#include <vector>

// What enemies of one sort share. Lists go by grade: ordinary, elite, boss.
struct EnemyFamily
{
    std::string name;
    std::vector<std::string> shownAs;  // the names that players read
    std::vector<SkillIndex> lastSkill; // comes after the skills of the kind itself
    std::vector<EnemyWorth> worth;
    bool human = false;
    // Closer to the ground than a man.
    bool low = false;
    stage::Vec2 shadow{1, 1};

    // nullptr if there is none of this name.
    static const EnemyFamily* Named(const std::string& name);
};
