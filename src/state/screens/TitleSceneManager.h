#pragma once

#include "Component.h"
#include "Routine.h"
#include "foundation/Action.h"
#include "foundation/views/ShortcutKeyManager.h"

namespace stage
{
class Object;
}

// The title: the lamp is lit, the puppets come out, and from here every run begins.
class TitleSceneManager : public stage::Component
{
private:
    void OnMade() override;
    void OnStart() override;
    void OnDestroyed() override;
    // Runs once in the process: while the player looks at the title, it makes what would hold up the first
    // click or the first step on the map.
    static stage::Routine CacheObjects();
    static inline bool cacheFlag = false;

    void ReloadView();
    // A callback for the sign-in: it calls ReloadView, if the title is still there.
    Action<> Reload();
    void OnClickStartGame();
    static void OnClickLoadGame();
    static void OnClickSetting();

    stage::Object *mainButtons = nullptr, *storeLoginButton = nullptr, *mobileStoreButton = nullptr;
    InputHandler input;
};
