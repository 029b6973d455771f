#include "foundation/views/Hover.h"

#include "Control.h"
#include "Object.h"
#include "Pointer.h"

bool Hover::UnderKeys() const
{
    const stage::Control* lead = stage::Control::UnderKeys();
    return lead && lead->Owner().FindAbove<Hover>() == this;
}

void Hover::Renew()
{
    if (const stage::Handle<Hover> before = std::exchange(current, nullptr))
        Run(before->left);
}

void Hover::OnLateFrame()
{
    const bool lookedAt = stage::Control::UnderKeys() ? UnderKeys() : stage::Pointer::IsOver(*this);
    if (lookedAt == (current.Get() == this))
        return;
    Renew();
    if (!lookedAt)
        return;
    current = this;
    Run(entered);
}

void Hover::OnHidden()
{
    if (current.Get() == this)
        Renew();
}
