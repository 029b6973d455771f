#include "foundation/views/ToastManager.h"
#include "state/GameParty.h"
#include "story/Deeds.h"
#include "story/screens/CitySceneManager.h"

// What happens at the gates that do more than let the party in.

using namespace Story;

// Whoever loses the fight inside comes to in the street.
Script EnterAfterCheckpoint()
{
    Checkpoint();
    CitySceneManager::EnterMainRegion();
    co_return;
}

Script EnterForbiddenGround()
{
    auto ground = std::make_unique<SecretPlaceData>();
    ground->index = SecretPlaceIndex::灵汐派_禁地;
    GameParty::SetSecretPlaceData(std::move(ground));
    GameParty::GotoScene(SceneIndex::SecretPlaceScene);
    co_return;
}

// The forge of 落霞山庄.
Script ShowEquipmentOptimize()
{
    std::vector<Option> works{"强化装备", "装备认主", "装备重铸", "魔化转移", "神话赋予"};
    if (Get(VariableIndex::落霞山庄运货) > 4)
        works.push_back("神话打造");
    works.push_back("取消");
    const int chosen = co_await Choose(works);
    if (chosen + 1 < static_cast<int>(works.size()))
        ToastManager::ShowToast("炉子还没生火，改日再来吧。");
}
