#pragma once

#include "config/Names.h"
#include "foundation/Listeners.h"

namespace GameParty
{

// Scenes. They load between frames, so the caller's code runs to its end in the old one.
void GotoScene(SceneIndex placeIndex);
// Shows the loading screen and loads the party's dungeon, else its city, else the map.
void GotoCurrentScence();
// GotoScene and GotoCurrentScence do this by themselves.
void SendSceneWillChangeAction(SceneIndex placeIndex);
// These two also load the scene where the party then is. Leaving a dungeon heals all members.
void LeaveCity();
void LeaveSecretPlace(SecretPlaceIndex placeIndex);
extern Listeners<SceneIndex> sceneWillChangeActions;

} // namespace GameParty
