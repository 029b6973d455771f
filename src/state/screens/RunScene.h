#pragma once

#include "Component.h"
#include "foundation/Action.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "tasks/screens/TipsPlace.h"

#include <utility>

namespace stage
{
class Object;
}

// The base of the scenes in which a run is played: city, map and dungeon. While a story is told, the scene's
// buttons, menus and keys are off, so that the player can't leave, save, travel or take a step before it
// ends. The legal limit on playing time applies outside dungeons.
class RunScene : public stage::Component
{
protected:
    void OnMade() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

    // A story is being told, or the next scene is on its way.
    virtual bool IsBusy() const;
    // Once a frame while the player may do as they like.
    virtual void OnFreeInput() {}
    virtual TipsPlace PlaceOfTips() const { return {}; }

    // For what the place has to tell when the party comes: starts it once no other story is being told.
    // Replaces what still waits.
    void TellWhenFree(Action<> story) { untold = std::move(story); }

private:
    bool HearKeys();

    Action<> untold;
    InputHandler input;
    // Lies over the scene's buttons and under whatever a story shows.
    stage::Object* buttonCover = nullptr;
};
