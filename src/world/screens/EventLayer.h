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

// The events of the world map in its scene; its object stands at the origin. It gives a picture to each
// event that comes into the camera's view, and takes it back when the event has left the view or the map. It
// notices all that by itself.
class EventLayer : public stage::Component
{
public:
    // Once, when the camera is over the party: files the fixed events, lets the areas fill, shows what is in
    // view, and lets die what was beaten meanwhile.
    void StartLoadEvent();
    // Call once a frame. Hides events that the fog covers, and those whose puppets act on this stage; it is
    // nullptr while it is shut.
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
    // Keeps the odds up to date in the titles of foes whom a task hunts.
    stage::Routine KeepOddsTrue();
    // Moves titles aside from the names of places. Of two that would overlap, it lifts the higher one clear
    // of the other.
    void StackTitles();
    stage::Rect View();

    bool loaded = false;
    stage::Handle<stage::Camera> camera;
    stage::Rect view;
    GameEventList events; // as they were at the last look
};
