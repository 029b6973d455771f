#pragma once

#include "config/Names.h"
#include "config/names/SkillEffectType.h"
#include "config/names/TargetSquareType.h"
#include "config/names/TargetType.h"
#include "foundation/GridPos.h"
#include "skills/LevelList.h"
#include "skills/SkillHooks.h"
#include "skills/SkillScopes.h"

#include <string>
#include <vector>

// A kind of skill: its numbers and texts out of the tables, and what it does. Nothing changes it
// while the game runs.
struct SkillData
{

    SkillIndex index = none<SkillIndex>;
    std::string skillName;
    // With marks for its numbers: "[V1]", as a share "[PV1]", "[WU]" for the warm-up.
    std::string description;

    int maxLevel = 1;
    std::vector<int> levelUpExpList; // to leave each level
    int expGainValue = 0;            // for each cast
    LevelList mpCostList;
    LevelList rpCostList;
    LevelList coolDownList;
    LevelList warnUpList; // rounds that it isn't ready when a battle begins
    LevelList valueLists[6];

    SkillEffectType effectType = SkillEffectType::Attack;
    bool isActive = false; // can be chosen as an action
    bool isAttack = false; // the normal attack, which everybody has
    bool isStunt = false;  // an ultimate, 绝招
    // Takes the bonuses of normal attacks, though it isn't one.
    bool asAttack = false;
    TargetType targetType = TargetType::Enemy;
    // It may be cast where it hits nobody.
    bool targetCanEmpty = false;
    TargetSquareType targetSquareType = TargetSquareType::Defualt;
    CastingScope castingScope;
    TargetScope targetScope;
    // States that its owner can't get.
    std::vector<StateIndex> immuneList;
    // Its owner walks past enemies who bar the way.
    bool ignoreZOC = false;
    // How much farther its owner's normal attacks reach.
    int changeMaxDistance = 0;

    SkillHooks hooks;

    SkillType skillType() const;
    // Its seal.
    std::string iconSprite() const;
    bool AtkDmgAdditionEnable() const { return isAttack || asAttack; }
    bool SkillDmgAdditionEnable() const { return !isAttack; }

    // More than the aimed cell.
    bool IsScopeSkill() const;
    int GetMaxCastingDistance(const GameBattler* battler = nullptr) const;
    // How far away somebody can be and still be hit.
    int GetMaxEffectDistance(const GameBattler* battler) const;
    // The cells that it can be aimed at from a place, also those off the grid.
    std::vector<GridPos> GetCastingScope(GridPos battlerPos, const GameBattler* battler) const;
    // The cells that it hits. With `targetSquareFlag`, none if the aimed cell doesn't hold what
    // `targetSquareType` needs.
    std::vector<GridPos> GetTargetScope(const GameBattler* caster, GridPos battlerPos, GridPos targetPos,
                                        bool targetSquareFlag = true) const;

private:
    bool CanAimAt(GridPos targetPos, const GameBattler* caster) const;
    std::vector<GridPos> GetLine(const GameBattler* caster, GridPos battlerPos, GridPos targetPos) const;
};
