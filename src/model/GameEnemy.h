#pragma once

#include "content/EnemyData.h"
#include "model/GameBattler.h"

// One enemy in one battle. It may differ a little from others of its kind.
class GameEnemy : public GameBattler
{
public:
    explicit GameEnemy(EnemyIndex index_);

    EnemyIndex index;
    std::vector<SkillIndex> extraSkillList; // that it knows besides those of its kind
    std::string ownLook;                    // in place of its kind's

    bool IsActor() const override { return false; }
    const std::string& Look() const override { return ownLook.empty() ? GameBattler::Look() : ownLook; }
    const EnemyData& enemyData() const { return static_cast<const EnemyData&>(*templateData); }

private:
    const BattlerAttribute& GetBattlerAttribute() const override { return currentAttribute; }
    float GetCap(AttributeType type) const override;
    std::vector<GameSkillPtr> MakeSkillList() const override;

    BattlerAttribute currentAttribute;
};
