#pragma once

#include "Control.h"
#include "Event.h"

#include <functional>
#include <string_view>

namespace stage
{

class Button : public Control
{
public:
    Event<> clicked;
    // Does what a click does, so nothing while it isn't interactable.
    void Click();

    // Draws the button as the chosen one of several: the open tab, the selected line of a list.
    bool selected = false;

    void OnClick(int) override { Click(); }
    void Draw(Painter& painter, const Affine& place) override;
};

// Adds an action for clicks on the button of this name, anywhere below the root. A missing button is logged,
// as by Bind.
void OnClick(Object& root, std::string_view name, std::function<void()> action);

} // namespace stage
