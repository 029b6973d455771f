#include "config/names/SkillIndex.h"
#include "config/names/StateIndex.h"
#include "skills/Families.h"
#include "skills/Formulas.h"

// What the computer player expects of the companions' arts, and what these add to a blow. Their
// performances stand beside this file, by weapon.

using namespace formulas;

// Wind arts deal extra fire damage to targets that burn.
static float FannedFlames(const GameSkill& skill, const Blow& blow)
{
    const int flames = blow.target.GetStateCount(StateIndex::灼烧);
    if (&skill != &blow.currentSkill || flames < 1)
        return 0;
    const GameSkillPtr fan = blow.attacker.GetSkill(SkillIndex::顾梦瑶一);
    const float rate = fan ? fan->Value1() * skill.Value2() * static_cast<float>(flames) : skill.Value2();
    return rate * static_cast<float>(blow.attacker.GetAtk());
}

SkillFamily PartySkills()
{
    using enum SkillIndex;
    using enum DamageType;
    const SkillHooks axeOfFire{.GetDamageRate = Expect({{V1 * Attack}, {V2 * Attack, Fire}})};
    const Formula flames = If(Other(Stacks(State::灼烧)), V2 * Attack);
    const SkillHooks windOnFire{.GetDamageRate = Expect({{V1 * Attack, Wind}, {flames, Fire}}),
                                .MakeDamageNotifyStep1 = Add(Fire, FannedFlames)};
    return {
        {迅灵斩, {.GetDamageRate = Expect({{V1 * Attack}}, 2 * Speed + 1)}},
        {五灵剑阵, {.GetDamageRate = Expect({{V1 * Attack}}, 2 * Speed + 2 * V2 + 1)}},
        {狂风术, windOnFire},
        {风卷残云, windOnFire},
        {孤月斩,
         {.GetDamageRate = Expect({{V1 * Attack}, {V1 * Attack * (V2 + 1)}}),
          .MakeDamageNotifyStep2 = Raise(If(Other(Stacks(State::月痕)), V2))}},
        {月舞, {.GetDamageRate = Expect({{V1 * Attack}}, 2 * Speed + 2)}},
        {烈斧斩, axeOfFire},
        {天崩地裂, axeOfFire},
        {苍龙坠, {.GetDamageRate = Expect({{V1 * Attack}, {V2 * Attack, Thunder}})}},
        {箭雨, {.GetDamageRate = Expect({{V1 * Attack}}, 2 * Speed + 1)}},
        {天羽疾风矢, {.GetDamageRate = Expect({{V1 * Attack}}, 2 * Speed + 1)}},
        {狮吼功, {.GetDamageRate = Expect({{V1 * Attack + V2 * MaxLife}})}},
        {天雷咒, {.GetDamageRate = Expect({{V1 * Attack, Thunder}})}},
        {血斧斩, {.GetDamageRate = Expect({{V1 * Attack + V2 * MaxLife}})}},
        {轮回斩, {.GetDamageRate = Expect({{V1 * Attack + V2 * LostLife}})}},
        {烈斧斩_敌人, axeOfFire},
        {天崩地裂_敌人, axeOfFire},
    };
}
