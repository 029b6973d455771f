#include "Component.h"

#include "Object.h"

namespace stage
{

void Component::Enable(bool on)
{
    if (enabled == on)
        return;
    enabled = on;
    if (Alive() && owner)
        owner->Refresh();
}

bool Component::Showing() const
{
    return Alive() && enabled && owner && owner->Showing();
}

} // namespace stage
