#include "foundation/views/Hover.h"

#include "Canvas.h"
#include "Control.h"
#include "Object.h"
#include "Pointer.h"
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

void Hover::OnLateFrame()
{
    const bool lookedAt = stage::Control::UnderKeys()
                              ? UnderKeys() && !Owner().FindAbove<stage::Canvas>()->Covered()
                              : stage::Pointer::IsOver(*this);
    if (lookedAt == (current.Get() == this))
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
