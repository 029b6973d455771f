#pragma once

#include "Control.h"
#include "Event.h"

namespace stage
{

class Button : public Control
{
public:
    Event<> clicked;
    // Does what a click does, so nothing while it isn't interactable.
    void Click();

    // The look of the one among several that counts: a tab, a line of a list.
    bool selected = false;

    void OnClick(int) override { Click(); }
    void Draw(Painter& painter, const Affine& place) override;
};

} // namespace stage
