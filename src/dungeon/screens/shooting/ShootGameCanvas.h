#pragma once

#include "PointerTarget.h"

class ShootGameManager;
struct GameRewards;

// The panel of the shooting game: the time and the arrows that are left, and what each hit has brought. A
// press beside its controls shoots an arrow.
class ShootGameCanvas : public stage::PointerTarget
{
public:
    explicit ShootGameCanvas(ShootGameManager& manager) : gameManager(manager) {}

    // What the start button does. Also calls GameStart of the manager.
    void StartGame();
    void UpdateArrowCount(int count);
    void UpdateTime(float seconds);
    void ShowRewards(const GameRewards& rewards);

private:
    void OnMade() override;
    bool OnPress(int button) override;

    ShootGameManager& gameManager;
    int time = 0; // the whole seconds that show
};
