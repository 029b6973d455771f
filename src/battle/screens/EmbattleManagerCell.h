#pragma once

#include "PointerTarget.h"
#include "foundation/Action.h"

class GameActor;

// A companion in the formation list, with what is left of their life if they are wounded. A drag lifts one
// who isn't on the field yet out of the list once the pointer is a little higher than where it began,
// however far aside; until then the list scrolls. A drag that began as scrolling has to go higher, since no
// hand moves quite straight.
class EmbattleManagerCell : public stage::PointerTarget
{
public:
    void ShowActor(const GameActor& actor);
    // Grey, still and marked while they are on the field.
    void SetEmbattle(bool embattle_);

    bool OnDragBegin() override;
    void OnDrag(stage::Vec2 moved) override;
    void OnDragEnd() override;

    // Once when they have been pulled far enough, and when they are let go after that.
    Action<> lifted, dropped;
    // They are let go without having been lifted.
    Action<> leftInList;

private:
    void SetSkeletonActive(bool active);

    bool embattle = false, carried = false, scrolls = false;
};
