#pragma once

#include "foundation/views/View.h"

class BattleSkillIcon;
struct EnemyData;

// The skills that a kind of enemy may have.
class EnemyAtlasSkillView : public stage::Component
{
public:
    void ShowEnemy(const EnemyData& kind);

private:
    void OnMade() override;

    CellList<BattleSkillIcon> battleSkillIcons;
};
