#pragma once

#include "Component.h"

class ShootGameManager;

// A lucky bag of the shooting game. The higher its grade, from 0 to 3, the faster it crosses the view.
class BlessBag : public stage::Component
{
public:
    // Starts it on its way, from where it is.
    void Send(ShootGameManager& manager, int grade_, bool leftToRight);
    // Its way ends, by a hit or beyond the view, and it goes back to the pool. Only the first call counts.
    void CallBack(bool hit);

    int Grade() const { return grade; }
    // Units a second, to the right.
    float Velocity() const { return velocity; }

private:
    void OnMade() override;
    void OnFrame() override;

    stage::Handle<ShootGameManager> shootGameManager; // while it is on its way
    stage::Object* body = nullptr;
    int grade = 0;
    float velocity = 0;
};
