#include "battle/BattleManager.h"

#include "content/EnemyGroup.h"
#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"

void BattleManager::GotoBattleScene(GameEventType enemies, const Story::BattleMap&,
                                    Action<EventTriggerResult> endAction)
{
    if (EnemyGroup::GetEnemyGroup(enemies, 0).indexList.empty())
    {
        ToastManager::ShowToast("敌人数目为0！");
        return;
    }
    eventType = enemies;
    battleEndCallback = std::move(endAction);
    GameParty::GotoScene(SceneIndex::BattleScene);
}
