#pragma once

#include "Component.h"
#include "Geometry.h"
#include "Routine.h"
#include "world/events/GameEvent.h"

class PuppetStage;

namespace stage
{
class Camera;
}

// The events of the world map in its scene; its object stands at the origin. It gives a picture to each event
// that comes into the camera's view, and takes it back when the event has left the view or the map. No rule
// has to tell it anything.
class EventLayer : public stage::Component
{
public:
    // Once, when the camera is over the party: files the fixed events, lets the areas fill, shows what is in
    // view, and lets die what was beaten meanwhile.
    void StartLoadEvent();
    // Once a frame: whoever acts on this stage isn't seen on the road as well, and nothing reaches out of the
    // unexplored. Nullptr while the stage is shut.
    void ShowOrHide(const PuppetStage* puppets);
    // Something opens, dies or fades.
    bool IsPlaying() const;

private:
    void OnLateFrame() override;
    void ShowWhatIsInView();
    // Gives it a picture, or takes that back.
    template <class Event>
    void Stream(Event& event);
    void Take(stage::Handle<EventSprite>& sprite);
    // Over those whom a task hunts.
    stage::Routine KeepOddsTrue();
    // No title lies over the name of a place, and of two that would overlap, the higher one is lifted clear
    // of the other.
    void StackTitles();
    stage::Rect View();

    bool loaded = false;
    stage::Handle<stage::Camera> camera;
    stage::Rect view;
    GameEventList events; // as they were at the last look
};
