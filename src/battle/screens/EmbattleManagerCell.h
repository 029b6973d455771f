#pragma once

#include "PointerTarget.h"
#include "foundation/Action.h"

class GameActor;

// A companion in the formation list, with what is left of their life if they are wounded. A drag scrolls the
// list until the pointer is a little higher than where it began, however far aside. Then it lifts the
// companion out, unless they are on the field already. A drag that began as scrolling has to go higher, since
// no hand moves quite straight.
class EmbattleManagerCell : public stage::PointerTarget
{
public:
    void ShowActor(const GameActor& actor);
    // Grey, still and marked while they are on the field.
    void SetEmbattle(bool embattle_);

    bool OnDragBegin() override;
    void OnDrag(stage::Vec2 moved) override;
    void OnDragEnd() override;

    // Called when they have been pulled far enough, and when they are let go after that.
    Action<> lifted, dropped;
    // They are let go without having been lifted.
    Action<> leftInList;

private:
    void SetSkeletonActive(bool active);

    bool embattle = false, carried = false, scrolls = false;
};
