#pragma once

#include "Component.h"
#include "config/Names.h"
#include "foundation/telling/GameRewards.h"
#include "foundation/views/GainPanel.h"

#include <vector>

class ArrowPad;
class BlessBag;
class ShootGameCanvas;

// The shooting game, a scene of its own: lucky bags run along three cords, and every bag that is hit pays. It
// is over when the time or the arrows are spent; then the total is handed out and the party goes back to
// where it was.
class ShootGameManager : public stage::Component, public GainPanel
{
public:
    static constexpr int arrrowCount = 20;
    static constexpr float totalDruation = 50; // seconds

    // The game begins a moment later, so that the click that called for it shoots nothing.
    void GameStart();
    // Does nothing unless the game runs.
    void GameEnd();
    // Adds the bag's reward. To hit a bag, call its CallBack(true), which also takes it away.
    void HitBlessBag(const BlessBag& bag);
    // Ends the game with the rewards so far. False, and nothing happens, if it has none or isn't running.
    bool TakeAsRead() override;

    bool gameStart = false;                 // while it runs
    float currrentDruation = totalDruation; // seconds left
    GameRewards rewards;
    ArrowPad* arrowPad = nullptr;
    ShootGameCanvas* gameCanvas = nullptr;

private:
    void OnMade() override;
    void OnStart() override;
    void OnFrame() override;
    void GameInit();
    void InitBlessGradeList();
    void SendBag();

    SecretPlaceIndex secretPlaceIndex{};
    stage::Object* cords = nullptr;
    std::vector<int> gradeList; // of the bags still to come
    float interval = 0.1f;      // until the next
};
