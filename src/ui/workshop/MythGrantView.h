#pragma once

#include "ui/workshop/WorkView.h"

// Grants a myth to an ordinary piece of the same type. The source is a piece of myth, or a piece to which a
// myth was granted. If the wearer of the target can't wear it any more, it is taken off.
class MythGrantView : public WorkView
{
private:
    bool Accepts(Slot slot, const GameItemPtr& item, bool showToast) const override;
    bool CheckTargetItem(const GameItem& item, bool showToast) const;
    bool CheckMythItem(const GameItem& item, bool showToast) const;
    bool ShowWork() override;
    void Work() override;
    void OnGranted();
};
