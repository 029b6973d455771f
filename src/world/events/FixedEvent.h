#pragma once

#include "Handle.h"
#include "foundation/GridPos.h"
#include "foundation/telling/Script.h"
#include "world/events/EventLook.h"

#include <memory>
#include <vector>

class EventSprite;

// Something that has its place on the world map: an entrance, a chest, a crop, a turn of the story. The
// object lasts as long as the program, so a story may go on with it after a battle. What has happened to the
// event is kept by the run.
class FixedEvent
{
public:
    // All that the map has: places, entrances, chests and their like, and last those of the story.
    static const std::vector<std::unique_ptr<FixedEvent>>& All();

    explicit FixedEvent(GridPos pos_) : pos(pos_) {}
    FixedEvent(const FixedEvent&) = delete;
    virtual ~FixedEvent() = default;

    GridPos pos;
    stage::Handle<EventSprite> spriteObj; // while it is in view; the event layer gives and takes it

    // Called before the event is registered under its tile. An event that moves with the story changes `pos`
    // here.
    virtual GridPos UpdatePos() { return pos; }
    // Called each time the map has started, when the events in view have their pictures.
    virtual void OnMapStarted() {}

    // An inactive event neither fires nor blocks the way, even if it is visible.
    virtual bool isActive() const { return true; }
    // If so it fires when the party stands on it, otherwise when the party bumps into it.
    virtual bool isPassable() const { return true; }
    // Whether the party halts when it fires.
    virtual bool Stops() const { return true; }
    // How it looks now. Towns and entrances have no look: they are part of the land.
    virtual EventLook Look() const { return {}; }
    // Whether it shows in the scene behind people who talk near it (see Nearby).
    virtual bool IsTalkedOf() const { return false; }
    // Brings its picture up to date.
    void ReloadEvent() const;

    // Plays it. The action hears 0 at its end, which may be in another scene.
    virtual void EventTigger(Action<int> action) { PlayAndTell(std::move(action)).Start(); }

protected:
    virtual Script Play() { co_return; }

private:
    Script PlayAndTell(Action<int> action);
};
