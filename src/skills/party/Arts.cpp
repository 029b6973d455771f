#include "skills/party/Arts.h"

#include "Random.h"
#include "config/names/StateIndex.h"
#include "foundation/CommonTools.h"
#include "foundation/Numbers.h"
#include "model/GameEnemy.h"

int HitCount(const GameSkill& skill, const GameBattler& caster)
{
    return std::max(CommonTools::GetRandomInt(skill.Value1() + skill.Value2() * caster.GetAtkSpd()), 1);
}

int HitCount(const Cast& cast)
{
    return HitCount(*cast.skill, cast.Caster());
}

float OfLife(const Cast& cast, float share)
{
    return share * static_cast<float>(cast.Caster().GetMaxHp());
}

bool AimsUp(const Cast& cast)
{
    return cast.AimPlace().y > cast.Home().y;
}

void FreezeTargets(const Cast& cast, float chance, float perWetness)
{
    for (GameBattler* target : cast.Targets())
    {
        const auto* enemy = dynamic_cast<const GameEnemy*>(target);
        const bool boss = enemy && enemy->enemyData().grade == EnemyGrade::BOSS;
        const auto wetness = static_cast<float>(target->GetStateCount(StateIndex::潮湿));
        if (stage::Random::Float() < (chance + perWetness * wetness) * (boss ? 0.5f : 1))
            target->AddState(StateIndex::冰冻);
    }
}

void PoisonTargets(const Cast& cast, float base, float attack, float attackPerCount)
{
    cast.Afflict(StateIndex::中毒, Truncate(base + attack / attackPerCount));
}
