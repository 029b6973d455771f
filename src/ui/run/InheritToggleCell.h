#pragma once

#include "ui/run/InheritCell.h"

// An offer that is taken once or not at all, by a click on its card.
class InheritToggleCell : public InheritCell
{
protected:
    void OnMade() override;
    void ShowCount(unsigned count) override;
    void Toggle() { Take(inheritData().count == 0 ? 1 : 0); }
};
