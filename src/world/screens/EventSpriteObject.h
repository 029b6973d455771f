#pragma once

#include "Routine.h"
#include "world/events/EventLook.h"
#include "world/events/EventSprite.h"

#include <array>

namespace stage
{
class Figure;
class Sprite;
} // namespace stage

class EventTitle;

// An event as it is seen on the world map: a picture or a puppet, with its shadow or its light, its title and
// the mark of a task. One object serves many events in turn.
class EventSpriteObject : public EventSprite
{
public:
    static constexpr const char* layout = "Prefab/Event/随机事件";

    void Show(const EventLook& shown) override;
    void Retitle(const std::string& title) override;
    bool IsPlaying() const override { return playing.Running(); }

    // The part of the land that is covered by its tile and what rises above that.
    stage::Rect Place() const;
    // The middle of what is shown, on the land.
    stage::Vec2 Middle() const;
    // Where on the land its title lies unless it is shifted; empty without a title.
    stage::Rect TitlePlace() const;
    // Where the title hangs now, shifted or not.
    stage::Rect ShownTitle() const;
    // Moves the title so many tiles from TitlePlace(). The mark of a task stays above the foe.
    void ShiftTitle(stage::Vec2 by);
    const std::string& Title() const { return look.title; }
    // The puppet that it shows, if any.
    const std::string& Actor() const { return look.figure; }
    // Call once a frame. Hides it while its puppet acts on the stage of a story, and while it stands in the
    // dark. When it comes out of the dark, it fades in.
    void Hide(bool acts, bool inTheDark);

private:
    void OnMade() override;
    void OnFrame() override;
    void PlayOpen(Action<> done) override;
    void PlayVanish(Action<> done) override;

    // Each answers how high it reaches.
    float ShowPicture();
    float ShowFog();
    float ShowFigure();
    // Bobs, gleams, whirls or throbs as its manner is.
    void Pose();
    // Sets the brightness of the picture alone.
    void Dim(float light);
    // How far the banks of fog are drawn to both sides.
    void Part(float apart);
    void Fade(float alpha);
    // How far above the ground it hangs at rest.
    float Hover() const;
    stage::Routine Opening(Action<> done);
    stage::Routine Vanishing(Action<> done);
    stage::Routine Lifting(Action<> done);

    EventLook look;
    float top = 0; // of what is shown
    float outOfTheDark = 1;
    bool vanishes = false;
    stage::RoutineRun playing;
    stage::Sprite *eventSprite = nullptr, *shadow = nullptr, *glow = nullptr, *aura = nullptr,
                  *glint = nullptr, *rays = nullptr, *gleam = nullptr, *taskFlag = nullptr;
    std::array<stage::Sprite*, 3> banks{}; // of fog
    stage::Figure* figure = nullptr;
    EventTitle* titleText = nullptr;
};
