#include "foundation/views/HoverCard.h"

#include "Control.h"
#include "Input.h"
#include "Object.h"
#include "foundation/views/Hover.h"

#include <vector>

using namespace stage;

const Hover* HoverCard::LookedAt() const
{
    std::vector<const Hover*> things;
    Owner().ForEach(
        [&](Object& part)
        {
            if (const Hover* hover = part.Find<Hover>(); hover && hover->Showing())
                things.push_back(hover);
        });
    things.push_back(nullptr);
    return things[static_cast<std::size_t>(turn) % things.size()];
}

void HoverCard::OnFrame()
{
    const Control* lead = Control::UnderKeys();
    if (!lead || lead->Owner().FindAbove<HoverCard>() != this)
        turn = 0;
    else if (Input::ActionDown("Tab"))
        turn++;
}
