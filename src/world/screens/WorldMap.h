#pragma once

#include "foundation/Listeners.h"
#include "state/screens/RunScene.h"

class ActorController;
class EventLayer;
class PlaceStage;
class Roadside;

// The scene of the world map: the land and its events, the party on it, and the panels over it. It is made
// anew from the state of the run after every city, dungeon and battle.
class WorldMap : public RunScene
{
public:
    static void PlayBGM();

private:
    void OnMade() override;
    void OnStart() override;
    void OnFrame() override;
    bool IsBusy() const override;
    void OnFreeInput() override;

    void MakePanels();
    void MakeLand();
    void ResetMoveModel();

    ActorController* controller = nullptr;
    EventLayer* eventLayer = nullptr;
    PlaceStage* stories = nullptr;
    Roadside* roadside = nullptr;
    stage::Object *mapTouchPanel = nullptr, *joystick = nullptr, *arrows = nullptr;
    Listeners<>::Listening enableJoystickAction;
    bool moved = false; // the party, in the frame before
};
