#pragma once

#include "Object.h"
#include "PointerTarget.h"
#include "foundation/Action.h"

#include <optional>

// Tells when the player comes to look at its control, with the pointer, a finger or the arrow keys, and when
// they look away or the control is hidden. Only one control counts as looked at: it is left before the next
// is entered. What passes under the pointer as a list scrolls doesn't count, nor what opens under it while
// the hand rests.
class Hover : public stage::PointerTarget
{
public:
    Action<> entered, left;

    // The arrow keys have come to it, to a control on it, or to a HoverCard that shows it.
    bool UnderKeys() const;
    // What its tooltip must leave uncovered: its own control, or the whole card around it if the arrow keys
    // came to it.
    stage::Object& Anchor() const { return card ? *card : Owner(); }
    // Call this when the control that is looked at shows something else: it is left and entered anew, and so
    // gets a new tooltip.
    static void Renew();

private:
    void OnShown() override;
    void OnLateFrame() override;
    void OnHidden() override;
    bool IsPointedAt() const;
    static bool MayCrossAGap();

    std::optional<stage::Vec2> restingPlace; // of the pointer since this was shown
    stage::Handle<stage::Object> card;
    static inline stage::Handle<Hover> current;
    static inline double lastLook = 0; // when `current` was last looked at
};
