#pragma once

#include "Control.h"
#include "Event.h"

#include <string>

namespace stage
{

// A box with a tick; what it stands for is written beside it.
class Toggle : public Control
{
public:
    bool On() const { return on; }
    // Tells `changed` if the toggle changes, unless `quietly` is set.
    void Set(bool to, bool quietly = false);
    Event<bool> changed;

    // Switching a toggle on switches off all others of its group on the same canvas. A click on a toggle that
    // has a group never switches it off.
    std::string group;

    // The whole box with its tick, drawn in place of `face`, the empty one.
    ControlFace tick;

    void OnClick(int) override;
    void Draw(Painter& painter, const Affine& place) override;

private:
    bool on = false;
};

} // namespace stage
