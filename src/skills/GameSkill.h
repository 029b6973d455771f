#pragma once

#include "foundation/Action.h"
#include "foundation/Saved.h"
#include "skills/SkillData.h"

#include <memory>
#include <vector>

class GameItem;
class SquareManager;

// A skill that somebody, or something they wear, has learned.
class GameSkill
{
public:
    explicit GameSkill(SkillIndex index_ = SkillIndex::Null, int level_ = 1);

    int level;
    float exp = 0;
    SkillIndex index;
    int currentCD = 0;   // rounds until it is ready
    float tempValue = 0; // what its hooks remember
    // The piece that it comes from.
    GameItem* belongItem = nullptr;
    const SkillData* skillData;

    // The cast under way, or the last one.
    GameBattler* caster = nullptr;
    std::vector<GameBattler*> targetList;
    SquareManager* targetSquare = nullptr;
    Action<> callback;

    bool IsAttack() const { return skillData->isAttack; }
    int CD() const { return SkillData::AtLevel(skillData->coolDownList, level); }
    int WU() const { return SkillData::AtLevel(skillData->warnUpList, level); }
    int RP() const { return SkillData::AtLevel(skillData->rpCostList, level); }
    float Value1() const { return SkillData::AtLevel(skillData->valueLists[0], level); }
    float Value2() const { return SkillData::AtLevel(skillData->valueLists[1], level); }
    float Value3() const { return SkillData::AtLevel(skillData->valueLists[2], level); }
    float Value4() const { return SkillData::AtLevel(skillData->valueLists[3], level); }
    float Value5() const { return SkillData::AtLevel(skillData->valueLists[4], level); }
    float Value6() const { return SkillData::AtLevel(skillData->valueLists[5], level); }
    int GetMpCost(const GameBattler& battler) const;
    float GetExtraAttr(AttributeType type, const GameBattler& owner) const
    {
        return skillData->hooks.GetExtraAttr ? skillData->hooks.GetExtraAttr(*this, owner, type) : 0;
    }

    void SkillStart(GameBattler& caster_, std::vector<GameBattler*> targets, SquareManager* square,
                    Action<> finished);

    // Only companions' own skills are saved, and these come from no piece.
    static constexpr auto SavedFields()
    {
        return std::tuple{Saved{"level", &GameSkill::level}, Saved{"exp", &GameSkill::exp},
                          Saved{"index", &GameSkill::index}, Saved{"currentCD", &GameSkill::currentCD},
                          Saved{"belongItem", nullptr},      Saved{"tempValue", &GameSkill::tempValue}};
    }
    void Loaded();
};

using GameSkillPtr = std::shared_ptr<GameSkill>;
