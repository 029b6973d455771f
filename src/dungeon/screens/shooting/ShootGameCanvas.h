#pragma once

#include "Component.h"

class ShootGameManager;
struct GameRewards;

// What the shooting game tells: the time and the arrows that are left, and what each hit has brought.
class ShootGameCanvas : public stage::Component
{
public:
    explicit ShootGameCanvas(ShootGameManager& manager) : gameManager(manager) {}

    void StartGame();
    void UpdateArrowCount(int count);
    void UpdateTime(float seconds);
    void ShowRewards(const GameRewards& rewards);

private:
    void OnMade() override;

    ShootGameManager& gameManager;
    int time = 0; // the whole seconds that show
};
