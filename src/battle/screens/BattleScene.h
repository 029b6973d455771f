#pragma once

#include "Component.h"
#include "foundation/views/ToastManager.h"

#include <memory>
#include <vector>

class BattleCamera;
class BattleCrtl;

// The battle that BattleManager has been asked for, as it is seen and played: it puts the rules, the ground,
// the camera and the controls together.
class BattleScene : public stage::Component
{
private:
    void OnMade() override;
    void OnStart() override;
    void OnShown() override { ToastManager::higher = true; }
    void OnHidden() override { ToastManager::higher = false; }
    void AddRules();
    void AddControls();
    void ShowFighters();

    BattleCrtl* battle = nullptr;
    BattleCamera* camera = nullptr;
    stage::Object* canvas = nullptr;
    std::vector<std::shared_ptr<void>> listening;
};
