#pragma once

#include "config/Names.h"
#include "config/names/AttributeType.h"
#include "model/BattlerAttribute.h"

#include <limits>

// What a battle unit can do, in numbers. Nothing is stored: each question sums up the unit's own
// record, what its levels have added, and every bonus that holds at this moment.
class IGetAttribute
{
public:
    // Every bonus on one attribute from outside the record.
    virtual float GetExtraAttr(AttributeType type) const = 0;

    int GetHpBase() const { return Whole(AttributeType::HpBase); }
    int GetHpExtra() const { return Whole(AttributeType::HpExtra); }
    float GetHpAddition() const { return Share(AttributeType::HpAddition); }
    int GetMpBase() const { return Whole(AttributeType::MpBase); }
    int GetMpExtra() const { return Whole(AttributeType::MpExtra); }
    float GetMpAddition() const { return Share(AttributeType::MpAddition); }
    int GetRpExtra() const { return Whole(AttributeType::RpExtra); }
    int GetRpInitial() const { return Whole(AttributeType::RpInitial); }
    int GetHpRecoverBase() const { return Whole(AttributeType::HpRecoverBase); }
    float GetHpRecoverAddition() const { return Share(AttributeType::HpRecoverAddition); }
    int GetMpRecoverBase() const { return Whole(AttributeType::MpRecoverBase); }
    float GetMpRecoverAddition() const { return Share(AttributeType::MpRecoverAddition); }
    float GetMpCostAddition() const { return Share(AttributeType::MpCostAddition); }
    int GetRpRecover() const { return Whole(AttributeType::RpRecover); }
    int GetAtkBase() const { return Whole(AttributeType::AtkBase); }
    int GetAtkExtra() const { return Whole(AttributeType::AtkExtra); }
    float GetAtkAddition() const { return Share(AttributeType::AtkAddition); }
    int GetDefBase() const { return Whole(AttributeType::DefBase); }
    int GetDefExtra() const { return Whole(AttributeType::DefExtra); }
    float GetDefAddition() const { return Share(AttributeType::DefAddition); }
    float GetCriBase() const { return Share(AttributeType::CriBase); }
    float GetCriAddition() const { return Share(AttributeType::CriAddition); }
    float GetCriDmgBase() const { return Share(AttributeType::CriDmgBase); }
    float GetCriDmgAddition() const { return Share(AttributeType::CriDmgAddition); }
    float GetAtkSpd() const { return Share(AttributeType::AtkSpd); }
    int GetMovePointBase() const { return Whole(AttributeType::MovePointBase); }
    float GetMovePointAddition() const { return Share(AttributeType::MovePointAddition); }
    int GetDamageBlock() const { return Whole(AttributeType::DamageBlock); }
    float GetRecoverAddition() const { return Share(AttributeType::RecoverAddition); }
    int GetIgnoreDefBase() const { return Whole(AttributeType::IgnoreDefBase); }
    float GetIgnoreDefPercent() const { return Share(AttributeType::IgnoreDefPercent); }
    float GetDmgAddition() const { return Share(AttributeType::DmgAddition); }
    float GetDmgReduce() const { return Share(AttributeType::DmgReduce); }
    float GetPhyDmgAddition() const { return Share(AttributeType::PhyDmgAddition); }
    float GetPhyDmgReduce() const { return Share(AttributeType::PhyDmgReduce); }
    float GetMagDmgAddition() const { return Share(AttributeType::MagDmgAddition); }
    float GetMagDmgReduce() const { return Share(AttributeType::MagDmgReduce); }
    float GetPoisonDmgAddition() const { return Share(AttributeType::PoisonDmgAddition); }
    float GetPoisonDmgReduce() const { return Share(AttributeType::PoisonDmgReduce); }
    float GetAtkDmgAddition() const { return Share(AttributeType::AtkDmgAddition); }
    float GetAtkDmgReduce() const { return Share(AttributeType::AtkDmgReduce); }
    float GetSkillDmgAddition() const { return Share(AttributeType::SkillDmgAddition); }
    float GetSkillDmgReduce() const { return Share(AttributeType::SkillDmgReduce); }
    float GetBurnDmgReduce() const { return Share(AttributeType::BurnDamageReduce); }
    float GetExpAddition() const { return Share(AttributeType::ExpAddition); }
    float GetSkillExpAddition() const { return Share(AttributeType::SkillExpAddition); }
    // Points. Those of an element already contain the full ones.
    int GetFullStrengthen() const { return Whole(AttributeType::FullStrengthen); }
    int GetWindStrengthen() const { return Whole(AttributeType::WindStrengthen); }
    int GetFireStrengthen() const { return Whole(AttributeType::FireStrengthen); }
    int GetThunderStrengthen() const { return Whole(AttributeType::ThunderStrengthen); }
    int GetIceStrengthen() const { return Whole(AttributeType::IceStrengthen); }
    int GetWaterStrengthen() const { return Whole(AttributeType::WaterStrengthen); }
    int GetFullResist() const { return Whole(AttributeType::FullResist); }
    int GetWindResist() const { return Whole(AttributeType::WindResist); }
    int GetFireResist() const { return Whole(AttributeType::FireResist); }
    int GetThunderResist() const { return Whole(AttributeType::ThunderResist); }
    int GetIceResist() const { return Whole(AttributeType::IceResist); }
    int GetWaterResist() const { return Whole(AttributeType::WaterResist); }
    // For a blow against a target of this role: what the attacker adds, and what the target takes off.
    float GetRoleDmgWarrior() const { return Share(AttributeType::RoleDmgWarrior); }
    float GetRoleDmgAssassin() const { return Share(AttributeType::RoleDmgAssassin); }
    float GetRoleDmgTank() const { return Share(AttributeType::RoleDmgTank); }
    float GetRoleDmgShooter() const { return Share(AttributeType::RoleDmgShooter); }
    float GetRoleDmgMagician() const { return Share(AttributeType::RoleDmgMagician); }
    float GetRoleDmgReduceWarrior() const { return Share(AttributeType::RoleDmgReduceWarrior); }
    float GetRoleDmgReduceAssassin() const { return Share(AttributeType::RoleDmgReduceAssassin); }
    float GetRoleDmgReduceTank() const { return Share(AttributeType::RoleDmgReduceTank); }
    float GetRoleDmgReduceShooter() const { return Share(AttributeType::RoleDmgReduceShooter); }
    float GetRoleDmgReduceMagician() const { return Share(AttributeType::RoleDmgReduceMagician); }

    int GetMaxHp() const;
    int GetMaxMp() const;
    int GetMaxRp() const;
    int GetAtk() const;
    int GetDef() const;
    int GetMovePoint() const;
    float GetCri() const;
    // What a critical hit multiplies its damage by.
    float GetCriDmg() const;
    int GetHpRecover() const;
    int GetMpRecover() const;
    // The strongest element: 0 wind, 1 fire, 2 thunder, 3 ice, 4 water.
    int GetMaxStrengthenIndex() const;

protected:
    ~IGetAttribute() = default;

    virtual const BattlerAttribute& GetBattlerAttribute() const = 0;
    // What the unit's levels add.
    virtual float GetGrowth(AttributeType) const { return 0; }
    virtual float GetCap(AttributeType) const { return std::numeric_limits<float>::infinity(); }

private:
    int Whole(AttributeType type) const;
    float Share(AttributeType type) const;
};
