#pragma once

#include "Box.h"
#include "Event.h"
#include "Object.h"

// Tells when the rectangle of its control has changed its size.
class ListenerRectChange : public stage::Component
{
public:
    stage::Event<> RectTransformChangeEvent;

private:
    void OnMade() override
    {
        Owner().Get<stage::Box>().resized = [this]
        {
            RectTransformChangeEvent.Tell(Owner().name);
        };
    }
};
