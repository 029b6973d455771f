#pragma once

#include "PointerTarget.h"
#include "foundation/Action.h"

class GameActor;

// A companion in the formation list. One who isn't on the field yet is lifted out of it as soon as the
// pointer is a little higher than where it seized them, however far aside, or has left the list; until then
// the list scrolls with it.
class EmbattleManagerCell : public stage::PointerTarget
{
public:
    void ShowActor(const GameActor& actor);
    // Grey, still and marked while they are on the field.
    void SetEmbattle(bool embattle_);

    bool OnDragBegin() override { return !embattle; }
    void OnDrag(stage::Vec2 moved) override;
    void OnDragEnd() override;

    // Once when they have been pulled far enough, and when they are let go after that.
    Action<> lifted, dropped;

private:
    void SetSkeletonActive(bool active);

    bool embattle = false, carried = false;
};
