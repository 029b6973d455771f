#pragma once

#include "ui/workshop/WorkView.h"

// Raises a piece by one level, for gold and stones. It never fails.
class EquipmentStrengthenView : public WorkView
{
private:
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    bool ShowWork() override;
    void Work() override;
};
