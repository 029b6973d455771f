#pragma once

#include "Component.h"
#include "foundation/views/ShortcutKeyManager.h"
#include "tasks/screens/TipsPlace.h"

namespace stage
{
class Object;
}

// A scene in which the party goes about its business: a place, the map, a dungeon. Its buttons, its menus and
// its keys are there for the player until a story is told; then nobody leaves, saves, travels or takes a step
// before the last word is said. The play-time rule holds outside dungeons.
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

private:
    bool HearKeys();

    InputHandler input;
    // Lies over the scene's buttons and under whatever a story shows.
    stage::Object* hush = nullptr;
};
