#pragma once

#include "Handle.h"
#include "foundation/Saved.h"
#include "skills/SkillData.h"

#include <memory>
#include <string>
#include <vector>

class GameItem;
class SquareManager;

// A skill that somebody, or something they wear, has learned.
class GameSkill : public std::enable_shared_from_this<GameSkill>
{
public:
    explicit GameSkill(SkillIndex index_ = none<SkillIndex>, int level_ = 1);

    int level;
    float exp = 0; // within the level
    SkillIndex index;
    int currentCD = 0;   // rounds until it is ready
    float tempValue = 0; // what its hooks remember
    // The item that it comes from, or nullptr.
    GameItem* belongItem = nullptr;
    const SkillData* skillData;

    // The cast of it that is under way, if any.
    stage::Handle<Cast> cast;

    const std::string& Name() const { return skillData->skillName; }
    // The description for its level, or for so many levels higher.
    std::string GetDescription(int extraLevel = 0) const;
    bool IsAttack() const { return skillData->isAttack; }
    TargetType GetTargetType(const GameBattler* battler) const;
    float GetExtraAttr(AttributeType type, const GameBattler& owner) const;

    int CD() const { return At(skillData->coolDownList); }
    int WU() const { return At(skillData->warnUpList); }
    int RP() const { return At(skillData->rpCostList); }
    int GetMpCost(const GameBattler& battler) const;
    float Value1() const { return skillData->valueLists[0].At(level); }
    float Value2() const { return skillData->valueLists[1].At(level); }
    float Value3() const { return skillData->valueLists[2].At(level); }
    float Value4() const { return skillData->valueLists[3].At(level); }
    float Value5() const { return skillData->valueLists[4].At(level); }
    float Value6() const { return skillData->valueLists[5].At(level); }

    bool IsMaxLevel() const { return level >= skillData->maxLevel; }
    // The experience needed to leave its present level; the largest int from the last level of its list on.
    int LevelUpExp() const;
    // The experience needed to leave a level; beyond the list, its last value.
    int GetLevelUpExp(int currentLevel) const;
    // What it can still take in.
    int GetMaxAvailableExp() const;
    // The levels that so much would bring.
    int GetLevelUpValue(int expValue) const;
    // What is left over at the highest level is lost.
    void GainSkillExp(float value, bool showText);

    // What one use would do to a target, without critical hits and without what passive skills and states
    // add to a hit.
    float EstimateAttackDamage(const GameBattler& attacker, const GameBattler& target) const;
    // The caller has paid for it and holds it in a GameSkillPtr. `finished` comes exactly once, shortly
    // after the performance, unless the battle is decided or left before. If `square` is null, the caster
    // aims at its own cell.
    void SkillStart(GameBattler& caster, const std::vector<GameBattler*>& targets,
                    const SquareManager* square, Action<> finished);

    // Only companions' own skills are saved, and these belong to no item.
    static constexpr auto SavedFields()
    {
        return Fields(Saved{"level", &GameSkill::level}, Saved{"exp", &GameSkill::exp},
                      Saved{"index", &GameSkill::index}, Saved{"currentCD", &GameSkill::currentCD},
                      Saved{"belongItem", nullptr}, Saved{"tempValue", &GameSkill::tempValue});
    }
    void Loaded();

private:
    int At(const LevelList& list) const { return static_cast<int>(list.At(level)); }
    void EndCast(const GameBattler* caster, const Action<>& finished);
};

using GameSkillPtr = std::shared_ptr<GameSkill>;
