#pragma once

#include "PointerTarget.h"
#include "dungeon/SecretPlaceLayout.h"
#include "foundation/Action.h"

class DragMoveObject;

// Mouse and keys in a dungeon. It lies under all other controls. Dragging moves the view, and a click
// chooses a lot; so do the arrow keys with submit.
class LotPointer : public stage::PointerTarget
{
public:
    LotPointer(const SecretPlaceLayout& layout_, DragMoveObject& view_, Action<GridPos> chosen_)
        : layout(layout_), view(view_), chosen(std::move(chosen_))
    {
    }

    // The lot that a click or submit would choose.
    std::optional<GridPos> Pointed() const;
    bool FollowsKeys() const { return underKeys.has_value(); }
    // Once a frame while the player is free. The arrows set out from where the party stands.
    void HearKeys(GridPos party);

private:
    void OnFrame() override;
    bool OnPress(int button) override { return button == 0; }
    void OnClick(int button) override;
    bool OnDragBegin() override { return true; }
    void OnDrag(stage::Vec2 moved) override;
    std::optional<GridPos> UnderPointer() const;

    const SecretPlaceLayout& layout;
    DragMoveObject& view;
    const Action<GridPos> chosen;
    std::optional<GridPos> underKeys; // until the mouse takes over
    stage::Vec2 pointerThen, pointerBefore;
    std::optional<GridPos> underBefore;
};
