#include "battle/BattleManager.h"

#include "content/EnemyGroup.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"

void BattleManager::GotoBattleScene(Story::Enemies enemies, const Story::BattleMap&,
                                    Action<EventTriggerResult> endAction)
{
    if (EnemyGroup::GetEnemyGroup(enemies.type, enemies.subType).indexList.empty())
    {
        ToastManager::ShowToast("敌人数目为0！");
        return;
    }
    eventType = enemies.type;
    subType = enemies.subType;
    battleEndCallback = std::move(endAction);
    GameParty::GotoScene(SceneIndex::BattleScene);
}
