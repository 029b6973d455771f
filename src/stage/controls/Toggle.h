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
    // Tells of it if that is a change; quietly, nobody hears of it.
    void Set(bool to, bool quietly = false);
    Event<bool> changed;

    // Of the toggles of one group on a canvas, switching one on switches the others off,
    // and a click leaves it on.
    std::string group;

    // `face` is the empty box.
    ControlFace tick;

    void OnClick(int) override;
    void Draw(Painter& painter, const Affine& place) override;

private:
    bool on = false;
};

} // namespace stage
