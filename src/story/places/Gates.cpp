#include "config/names/SceneIndex.h"
#include "config/names/SecretPlaceIndex.h"
#include "dungeon/SecretPlaceData.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "story/Deeds.h"
#include "story/screens/CitySceneManager.h"

// What happens at the gates that do more than let the party in.

using namespace Story;

// After a lost fight inside, the run goes back to this checkpoint in the street.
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
