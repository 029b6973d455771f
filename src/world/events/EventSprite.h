#pragma once

#include "Component.h"
#include "foundation/telling/Script.h"

#include <string>

struct EventLook;

// The picture of an event on the world map, as far as the game's rules need it. An event has one only while
// it is in or near the view; without one, Open and Vanish are over at once.
class EventSprite : public stage::Component
{
public:
    virtual void Show(const EventLook& look) = 0;
    virtual void Retitle(const std::string& title) = 0;
    // It is opening or vanishing, and somebody may be waiting for that.
    virtual bool IsPlaying() const = 0;

    // A chest springs open.
    static Reply<bool> Open(stage::Handle<EventSprite> sprite);
    // A foe dies, anything else fades. The party is free meanwhile; if it leaves the map, `gone` is never
    // called.
    static void Vanish(stage::Handle<EventSprite> sprite, Action<> gone = {});

protected:
    virtual void PlayOpen(Action<> done) = 0;
    virtual void PlayVanish(Action<> done) = 0;
};
