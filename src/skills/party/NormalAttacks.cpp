#include "battle/BattleField.h"
#include "foundation/Numbers.h"
#include "model/GameBattler.h"
#include "skills/Families.h"

#include <algorithm>

// The blow that everybody has, by weapon or element.

using Damages = std::vector<GameDamage>;

// As many as the attack speed grants for sure.
static Damages Swings(const GameSkill&, const GameBattler& caster, const GameBattler&)
{
    const int count = std::max(Truncate(caster.GetAtkSpd()), 1);
    return Damages(static_cast<std::size_t>(count), {static_cast<float>(caster.GetAtk())});
}

// Who stands close is struck with the staff, or so the computer player believes.
static auto Bolt(DamageType element)
{
    return [element](const GameSkill&, const GameBattler& caster, const GameBattler& target)
    {
        const bool close = BattleField::GetBattlerAroundDistanceInTilemap(caster, target) <= 1;
        return Damages{{static_cast<float>(caster.GetAtk()), close ? DamageType::Physics : element}};
    };
}

SkillFamily NormalAttacks()
{
    using enum SkillIndex;
    SkillFamily attacks;
    for (const SkillIndex attack : {普攻剑, 普攻斧, 普攻匕首, 普攻枪, 普攻通用1, 普攻通用2, 普攻射箭})
        attacks[attack].GetDamageRate = Swings;
    attacks[普攻风].GetDamageRate = Bolt(DamageType::Wind);
    attacks[普攻火].GetDamageRate = Bolt(DamageType::Fire);
    attacks[普攻雷].GetDamageRate = Bolt(DamageType::Thunder);
    attacks[普攻冰].GetDamageRate = Bolt(DamageType::Ice);
    attacks[普攻水].GetDamageRate = Bolt(DamageType::Water);
    return attacks;
}
