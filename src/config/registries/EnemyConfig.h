#pragma once

#include "content/EnemyData.h"
#include "foundation/InstanceBase.h"

#include <map>

// All kinds of enemies, read from the tables on first use.
class EnemyConfig : public InstanceBase<EnemyConfig>
{
public:
    EnemyConfig();

    // A kind that no table knows is logged, and something harmless stands in for it.
    static const EnemyData& GetEnemyData(EnemyIndex index);
    static const std::map<EnemyIndex, EnemyData>& GetEnemyDataDic() { return GetInstance().enemyDic; }

private:
    std::map<EnemyIndex, EnemyData> enemyDic;
};
