#pragma once

#include "config/SkillEffectType.h"
#include "config/SkillIndex.h"
#include "config/StateIndex.h"
#include "config/TargetSquareType.h"
#include "config/TargetType.h"
#include "skills/SkillHooks.h"

#include <string>
#include <vector>

// A kind of skill. Its lists hold a number for each level; the last holds for all levels above,
// and an empty list is 0 throughout.
struct SkillData
{
    SkillIndex index = SkillIndex::Null;
    std::string skillName;
    std::string description;

    int maxLevel = 1;
    std::vector<int> levelUpExpList;
    int expGainValue = 0;
    std::vector<int> mpCostList;
    std::vector<int> rpCostList;
    std::vector<int> coolDownList;
    std::vector<int> warnUpList; // rounds that it isn't ready when a battle begins
    std::vector<float> valueLists[6];

    SkillEffectType effectType = SkillEffectType::Attack;
    bool isActive = false;  // can be chosen as an action
    bool isPassive = false; // its hooks are told of blows and deaths
    bool isAttack = false;
    bool isStunt = false;
    TargetType targetType = TargetType::Enemy;
    bool targetCanEmpty = false;
    TargetSquareType targetSquareType = TargetSquareType::Defualt;
    // States that its owner can't get.
    std::vector<StateIndex> immuneList;
    bool ignoreZOC = false;

    SkillHooks hooks;

    std::string Name() const { return skillName.empty() ? std::string(NameOf(index)) : skillName; }

    template <class Number>
    static Number AtLevel(const std::vector<Number>& list, int level)
    {
        if (list.empty())
            return 0;
        const auto last = static_cast<int>(list.size()) - 1;
        return list[static_cast<std::size_t>(level <= 1 ? 0 : level - 1 < last ? level - 1 : last)];
    }
};
