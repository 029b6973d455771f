#pragma once

#include "Component.h"
#include "foundation/Action.h"

// Sits on a one-shot effect and tells of its start, of the moment at which it strikes and
// of its end; then the effect removes itself. It plays at the battle's speed of the moment
// it was made. The object must have its Spectacle already, whose callbacks this takes over.
class AnimationCallback : public stage::Component
{
public:
    Action<> startCallback;
    Action<int> effectCallback; // gets the value of the stage::Show::Event
    Action<> endCallback;
    bool endRemove = true;

    void AnimationStart();
    void AnimationEffect(int value);
    void AnimationEnd();

private:
    void OnMade() override;
};
