#include "foundation/views/Hover.h"

#include "Canvas.h"
#include "Control.h"
#include "Input.h"
#include "Object.h"
#include "Pointer.h"
#include "ScrollView.h"
#include "Time.h"
#include "foundation/views/HoverCard.h"

bool Hover::UnderKeys() const
{
    const stage::Control* lead = stage::Control::UnderKeys();
    if (!lead)
        return false;
    if (const Hover* own = lead->Owner().FindAbove<Hover>())
        return own == this;
    const HoverCard* above = lead->Owner().FindAbove<HoverCard>();
    return above && above == Owner().FindAbove<HoverCard>() && above->LookedAt() == this;
}

void Hover::Renew()
{
    if (const stage::Handle<Hover> before = std::exchange(current, nullptr))
        Run(before->left);
}

// Whether it passes under the pointer as its list scrolls, or one around that.
static bool RushesBy(const stage::Object& thing)
{
    for (const stage::Object* at = &thing; at; at = at->Parent())
        if (const auto* list = at->Find<stage::ScrollView>(); list && list->RushesBy())
            return true;
    return false;
}

// Whether the pointer has just left, and may be in the gap before a neighbour, where the tooltip would blink.
bool Hover::MayCrossAGap()
{
    constexpr double crossing = 0.05; // seconds
    return !stage::Control::UnderKeys() && stage::Time::Now() < lastLook + crossing;
}

static bool HandRestsAt(stage::Vec2 place)
{
    using stage::Input;
    return Input::PointerRestsAt(place) && Input::Wheel() == 0 && !Input::AnyButtonHeldOrTapped();
}

void Hover::OnShown()
{
    restingPlace = stage::Input::Pointer();
}

// Not if it has come under a resting hand, or if the hand holds something else and only passes it.
bool Hover::IsPointedAt() const
{
    using stage::Pointer;
    return Pointer::IsOver(*this) && !restingPlace && !Pointer::IsBusyElsewhere(*this) &&
           !Pointer::Carries() && !RushesBy(Owner());
}

void Hover::OnLateFrame()
{
    if (restingPlace && !HandRestsAt(*restingPlace))
        restingPlace.reset();
    const bool isCurrent = current.Get() == this;
    const bool reached = stage::Control::UnderKeys() ? UnderKeys() : IsPointedAt();
    // A screen that has just opened over it takes its tooltip away at once.
    const bool covered = (isCurrent || reached) && Owner().FindAbove<stage::Canvas>()->Covered();
    const bool lookedAt = reached && !covered;
    if (lookedAt)
        lastLook = stage::Time::Now();
    if (lookedAt == isCurrent || (isCurrent && !covered && MayCrossAGap()))
        return;
    Renew();
    if (!lookedAt)
        return;
    current = this;
    const HoverCard* above = stage::Control::UnderKeys() ? Owner().FindAbove<HoverCard>() : nullptr;
    card = above ? &above->Owner() : nullptr;
    Run(entered);
}

void Hover::OnHidden()
{
    if (current.Get() == this)
        Renew();
}
