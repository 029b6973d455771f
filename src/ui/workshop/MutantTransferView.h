#pragma once

#include "ui/workshop/WorkView.h"

// Moves a mutation to another piece of the same level, in place of any that it has.
class MutantTransferView : public WorkView
{
private:
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    bool CheckTargetItem(const GameItem& item, bool showToast) const;
    bool CheckMutantItem(const GameItem& item, bool showToast) const;
    bool ShowWork() override;
    void Work() override;
};
