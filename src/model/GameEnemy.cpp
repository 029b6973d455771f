#include "model/GameEnemy.h"

#include "Random.h"
#include "config/registries/EnemyConfig.h"
#include "foundation/ExpandMethod.h"
#include "state/GamePartyData.h"
#include "state/PartyRecord.h"

GameEnemy::GameEnemy(EnemyIndex index_) : GameBattler(&EnemyConfig::GetEnemyData(index_)), index(index_)
{
    currentAttribute = enemyData().GetRandomAttribute(GameParty::partyData->level);

    const EnemyExtraData& extra = enemyData().extraData;
    std::vector<SkillIndex> pool = extra.randomSkillList;
    for (int left = stage::Random::Int(extra.skillCountMin, extra.skillCountMax + 1);
         left > 0 && !pool.empty(); left--)
    {
        const auto drawn = pool.begin() + static_cast<std::ptrdiff_t>(ExpandMethod::RandomIndex(pool));
        extraSkillList.push_back(*drawn);
        pool.erase(drawn);
    }
    RecoverAll();
}

std::vector<GameSkillPtr> GameEnemy::MakeSkillList() const
{
    std::vector<GameSkillPtr> skills = GameBattler::MakeSkillList();
    for (const SkillIndex extra : extraSkillList)
    {
        const auto skill = std::make_shared<GameSkill>(extra);
        skills.insert(skill->skillData->isActive ? skills.begin() : skills.end(), skill);
    }
    return skills;
}

float GameEnemy::GetCap(AttributeType type) const
{
    switch (type)
    {
    case AttributeType::IgnoreDefPercent:
    case AttributeType::DmgReduce:
    case AttributeType::PhyDmgReduce:
    case AttributeType::MagDmgReduce:
    case AttributeType::PoisonDmgReduce:
    case AttributeType::AtkDmgReduce:
    case AttributeType::SkillDmgReduce:
        return 1;
    default:
        return GameBattler::GetCap(type);
    }
}
