#pragma once

#include "ui/workshop/WorkView.h"

// Binds a piece to its wearer, or else to the person on the screen.
class ClaspMasterView : public WorkView
{
private:
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    bool ShowWork() override;
    void Work() override;
};
