#pragma once

#include "content/EnemyData.h"
#include "model/GameBattler.h"

// One enemy in one battle. No two of a kind are quite alike.
class GameEnemy : public GameBattler
{
public:
    explicit GameEnemy(EnemyIndex index_);

    EnemyIndex index;
    std::vector<SkillIndex> extraSkillList; // that it knows besides those of its kind

    bool IsActor() const override { return false; }
    const EnemyData& enemyData() const { return static_cast<const EnemyData&>(*templateData); }

private:
    const BattlerAttribute& GetBattlerAttribute() const override { return currentAttribute; }
    float GetCap(AttributeType type) const override;
    std::vector<GameSkillPtr> MakeSkillList() const override;

    BattlerAttribute currentAttribute;
};
